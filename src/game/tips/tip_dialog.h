// A short tip that slides in from the side, stays for a while or until a finger taps anywhere, and takes itself down.
#pragma once

#include "engine/gestures.h"
#include "game/core/main_controller.h"
#include "platform/services/back_button.h"

namespace game {

// The game-wide controller makes it and says what to say, from the left (0) or the right (1); no words close it.
class GameTipDialogUIView : public GameView, public IBackButtonListener {
public:
    Ref<Object> dialogUiParentLeft, dialogUiParentRight;
    static void Describe(auto& type) {
        type.Field("dialogUiParentLeft", &GameTipDialogUIView::dialogUiParentLeft);
        type.Field("dialogUiParentRight", &GameTipDialogUIView::dialogUiParentRight);
    }
    void SubscribeToBackButtonEvent() override { backButtonService->AddListener(this); }
    void UnSubscribeFromBackButtonEvent() override { backButtonService->RemoveListener(this); }
    bool HandleBackButtonPress() override;

protected:
    void OnRegister() override;

private:
    void ShowTipDialogUI(const std::string& pText, int pIndex);
    Routine Show(Ref<Object> side, float hidden, std::string text);
    void OnTap(FingerGesture finger);

    Inject<GameMainController> mainController{this};
    Inject<IBackButtonService> backButtonService{this};
    Inject<SoundManager> soundManager{this};
    Ref<Object> dialogUiParent_;
    float hidePosX_ = 0, timeCount_ = 0;
};

}  // namespace game
