// A short tip that slides in from the side, stays for a while or until a finger taps anywhere, and takes itself down.
#pragma once

#include "engine/gestures.h"
#include "game/kit/main_controller.h"
#include "presentation/views/back_key_view.h"

namespace game {

// The game-wide controller makes it and says what to say, from the left (0) or the right (1); no words close it.
class GameTipDialogUIView : public BackKeyView {
public:
    Ref<Object> dialogUiParentLeft, dialogUiParentRight;
    static void Describe(auto& type) { FIELDS(type, dialogUiParentLeft, dialogUiParentRight); }
    bool HandleBackButtonPress() override;

protected:
    void OnRegister() override;

private:
    void ShowTipDialogUI(const std::string& pText, int pIndex);
    Routine Show(Ref<Object> side, float hidden, std::string text);
    void OnTap(FingerGesture finger);

    Inject<GameMainController> mainController{this};
    Inject<SoundManager> soundManager{this};
    Ref<Object> dialogUiParent_;
    float hidePosX_ = 0, timeCount_ = 0;
};

}  // namespace game
