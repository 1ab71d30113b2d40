// The dance of the studio, as the player has put it together so far. The round over a slot fills while its move is danced.
#pragma once

#include "game/dance/stage/stage_performance.h"

namespace game {

class DancePreview : public StagePerformance {
public:
    Ref<Object> animPlayProcessUI;  // the rounds, with a mark inside each
    static void Describe(auto& type) {
        type.template Base<StagePerformance>();
        FIELDS(type, animPlayProcessUI);
    }
    Routine Play();
    void EmptyRounds();

protected:
    void ShowMoveProgress(float part) override { Fill(slot_, part); }

private:
    void Fill(int slot, float part);
    int slot_ = 0;  // that is danced
};

}  // namespace game
