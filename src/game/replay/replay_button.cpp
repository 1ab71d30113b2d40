#include "game/replay/replay_button.h"

namespace game {

static const Registered<ShowReplayButtonView> showReplayButtonView;

void ShowReplayButtonView::OnRegister() {
    recordScale = object->Scale();
    InitLoackStatus();
    GameView::OnRegister();
}

void ShowReplayButtonView::InitLoackStatus() {
    for (const Ref<Object>& mark : {mLockekObj, mGetFreeObj})
        if (mark) mark->SetActive(false);
}

void ShowReplayButtonView::OnPointerClick(PointerEvent&) {
    soundManager->PlaySound({"1.01"});
    KiwaSignals::kiwaUIButtonNameSignal.Dispatch("ShowFinalScoreReplay");
    targetEvent.Run();
}

}  // namespace game
