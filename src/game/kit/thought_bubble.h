// When a venue has given its star: the next button springs up, and a thought bubble suggests where to go next.
#pragma once

#include "game/core/game_data.h"
#include "game/kit/main_controller.h"

namespace game {

struct CloseBubbleTipSignal : Signal<> {};

class GameBubbleView : public GameView {
public:
    Ref<Object> next, bubbleTip;
    Ref<Object> bubbleShowTip;  // in its place while the player has not seen the show
    static void Describe(auto& type) { FIELDS(type, next, bubbleTip, bubbleShowTip); }
    void OnStart() override;

protected:
    void AddListeners() override;

private:
    void FirstAppearTips();
    void CloseBubbleTip();
    void HideBubble();
    void reshowBubble();
    Routine Cycle();

    Inject<CloseBubbleTipSignal> closeBubbleTipSignal{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameData> gameData{this};
    Inject<GameMainController> mainController{this};
    bool isShowAnim_ = false;  // it comes and goes
};

}  // namespace game
