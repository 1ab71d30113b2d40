#include "presentation/kit/id_buttons.h"

#include "engine/events.h"
#include "engine/scroll_view.h"
#include "engine/tween.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

static const Registered<GameUIButtonView, GameCommonIdButtonView, GameSwitchCommonIdButtonView, GameButtonTouchDownUpView, GameButtonLockView>
    registered;

// In a list it is the list that follows the finger.
void GameUIButtonView::OnDragBegin(PointerEvent& event) {
    const Ref<ScrollView> list = object->GetAbove<ScrollView>();
    if (!list) return ProcessButtonDrag(event, ButtonDragState::DragStart);
    event.dragged = list->object;
    list->OnDragBegin(event);
}

void GameCommonIdButtonView::OnButtonClick() {
    idButtonSignal->Dispatch(selfButtonId);
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    if (handleEvents) targetEvent.Run();
}

void GameSwitchCommonIdButtonView::changeButtonStatus(bool pIsOn, GameButtonID pButtonId) {
    if (pButtonId != selfButtonId) return;
    isOn_ = pIsOn;
    if (const Ref<Image> image = object->Get<Image>()) image->sprite = isOn_ ? OnNormalImageSpr : OffNormalImageSpr;
}

void GameUITouchDownAnimationCommand::Execute() {
    if (*target) Tween::Scale(*target, 1.1f, 0.1f);
}

void GameUITouchUpAnimationCommand::Execute() {
    if (!*target) return;
    (*target)->SetScale(1);
    Tween::Scale(*target, 1, 0);  // a quick tap: it still grows
}

void GameButtonLockView::OnRegister() {
    GameView::OnRegister();
    KiwaSignals::refreshButtonRvSignal.Add<&GameButtonLockView::InitLoackStatus>(this);
    InitLoackStatus();
}

void GameButtonLockView::InitLoackStatus() {
    if (isNeverLock) return;
    for (const Ref<Object>& mark : {mLockedObj, mGetFreeObj})
        if (mark) mark->SetActive(false);
}

}  // namespace framework
