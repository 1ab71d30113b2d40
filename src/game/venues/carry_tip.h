// Shows that the tools of a venue are carried: a hand takes a picture of the first one to where it belongs, when nobody
// has touched anything for a while, and again soon after a finger that has brought nothing there. Who has done it once
// knows it.
#pragma once

#include "game/core/game_data.h"
#include "presentation/views/game_view.h"

namespace game {

class CarryTip : public GameView {
public:
    Ref<Object> tool, goal;
    float below = 0;     // so far under the goal its way ends: a bowl would hide her mouth
    bool lifts = false;  // it carries the tool itself from where that stands, and from the first moment
    static void Describe(auto& type) { FIELDS(type, tool, goal, below, lifts); }
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

private:
    bool IsAtGoal(Vector2 finger) const;

    Inject<GameData> gameData{this};
    float next_ = 0;  // when the hand goes
};

}  // namespace game
