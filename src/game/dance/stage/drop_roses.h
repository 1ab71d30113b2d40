// Roses fly onto the stage while the team takes its bow.
#pragma once

#include "engine/template.h"
#include "game/core/game_data.h"
#include "presentation/views/game_view.h"

namespace game {

class ShowDropRoseView : public GameView {
public:
    std::vector<std::shared_ptr<Template>> roseTemplates;
    float factor = 100;  // units of the interface in a metre
    static void Describe(auto& type) { FIELDS(type, roseTemplates, factor); }

protected:
    void AddListeners() override { gameData->showEffectRoseSingal.Add<&ShowDropRoseView::ProcessEffectRose>(this); }

private:
    // 0 when the bow begins, 1 when it is over, 2 when the player goes on.
    void ProcessEffectRose(int moment);
    Routine DropRoses();

    Inject<GameData> gameData{this};
    RoutineHandle dropping_;
};

}  // namespace game
