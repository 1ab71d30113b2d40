#include "game/venues/tip_dialog.h"

#include "engine/text.h"
#include "engine/tween.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameTipDialogUIView> registered;
static constexpr float Stays = 8, HandComes = 4;  // seconds

void GameTipDialogUIView::OnRegister() {
    GameView::OnRegister();
    dialogUiParentLeft->SetPosition({-1100, 0, 0});
    dialogUiParentRight->SetPosition({1100, 0, 0});
    mainController->showOrHideTipDialogSignal.Add<&GameTipDialogUIView::ShowTipDialogUI>(this);
    SubscribeToBackButtonEvent();
}

void GameTipDialogUIView::ShowTipDialogUI(const std::string& pText, int pIndex) {
    if (pText.empty()) {
        timeCount_ = 0;
        return;
    }
    if (pIndex == 0 || pIndex == 1) {
        dialogUiParent_ = pIndex == 1 ? dialogUiParentRight : dialogUiParentLeft;
        hidePosX_ = pIndex == 1 ? 1000 : -1000;
    }
    if (dialogUiParent_) StartRoutine(Show(dialogUiParent_, hidePosX_, pText), "a tip");
}

void GameTipDialogUIView::OnTap(FingerGesture) {
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    timeCount_ = 0;
}

bool GameTipDialogUIView::HandleBackButtonPress() {
    timeCount_ = 0;
    return true;
}

Routine GameTipDialogUIView::Show(Ref<Object> side, float hidden, std::string words) {
    side->SetPosition({hidden, 0, 0});
    const Ref<Text> text = side->GetBelow<Text>();
    const Ref<Object> textUi = text->object->Parent();
    textUi->SetScale(0);
    text->text = words;
    Tween::MoveLocalX(side, 0, 0.3f);
    co_await Seconds{0.3f};
    soundManager->PlaySound(CustomSoundMapping::Map().OpenNextButton);
    Tween::Scale(textUi, 1, 0.3f).With(Ease::OutBack);
    co_await Seconds{0.3f};

    KiwaSignals::DownEventSignal.AddOnce<&GameTipDialogUIView::OnTap>(this);
    timeCount_ = Time::Now() + Stays;
    const Ref<Object> handParent = side->FindBelow("TipHandParent");
    const Ref<Object> hand = handParent && handParent->ChildCount() ? handParent->Child(0) : Ref<Object>();
    while (timeCount_ > Time::Now()) {
        if (hand && timeCount_ - Time::Now() < HandComes) hand->SetActive(true);
        co_await EndOfFrame{};
    }

    KiwaSignals::DownEventSignal.Remove<&GameTipDialogUIView::OnTap>(this);
    if (hand) hand->SetActive(false);
    Tween::Scale(textUi, 0, 0.3f).With(Ease::InBack);
    co_await Seconds{0.3f};
    Tween::MoveLocalX(side, hidden, 0.3f);
    co_await Seconds{0.3f};
    object->Destroy();
}

}  // namespace game
