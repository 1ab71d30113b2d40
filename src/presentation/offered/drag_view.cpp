#include "presentation/offered/drag_view.h"

#include "engine/tween.h"

namespace framework {

static const Registered<KiwaUIDragView> registered;

void KiwaUIDragView::OnRegister() {
    GameView::OnRegister();
    if (finishedImage) finishedImage->SetScale(0);
}

void KiwaUIDragView::LetTouches(bool touches) {
    if (const Ref<Image> image = object->Get<Image>()) image->touches = touches;
}

void KiwaUIDragView::Note(PointerEvent& event, ButtonStatus status) {
    buttonStatus_ = status;
    lastEvent_ = event;
}

void KiwaUIDragView::OnPointerDown(PointerEvent& event) {
    Note(event, ButtonStatus::Press);
    LetTouches(false);
}

void KiwaUIDragView::OnPointerUp(PointerEvent& event) {
    Note(event, ButtonStatus::None);
    LetTouches(true);
}

void KiwaUIDragView::StopButtonWork() {
    if (buttonStatus_ == ButtonStatus::None) return;
    // Off and on again: what the finger does until it touches anew is nobody's business.
    Events::SetEnabled(false);
    Events::SetEnabled(true);
    if (buttonStatus_ != ButtonStatus::Press) OnDragEnd(lastEvent_);
    OnPointerUp(lastEvent_);
}

void KiwaUIDragView::ShowFinishedEffect() {
    if (finishedParticle) {
        soundManager->PlaySound({"1.20"});
        const Ref<Object> particle = finishedParticle->Make(object->Parent());
        particle->SetPosition(Vector3(0));
        particle->SetScale({100, 100, 1});
        particle->SetLayerBelow(object->Layer());
    }
    if (finishedImage) Tween::Scale(finishedImage, 1, 0.4f).With(Ease::OutBack);
}

}  // namespace framework
