/*
 * Follows a finger on a draggable view, shows its finishing effect, and eases a scroll view
 * sideways to a requested position. Pointer events store a status and the latest event, which
 * StopButtonWork replays to end a gesture early. The spring waits for SetSpringData and then moves
 * a little each frame until it arrives.
 */
#include "presentation/kit/kiwa_drag.h"

#include "engine/tween.h"

namespace framework {

namespace {
const Registered<KiwaUIDragView> kiwaUIDragView;
const Registered<KiwaUIGrideSpring> kiwaUIGrideSpring;
const Registered<KiwaUIAnchor> kiwaUIAnchor;
const Registered<UIEventListener> uiEventListener;
}  // namespace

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
    // A drag is ended before the lift, while a mere press gets only the lift. Both replay the
    // stored event, and the lift also makes the picture touchable again.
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

void KiwaUIGrideSpring::OnStart() {
    if (object->All<KiwaUIGrideSpring>().size() > 1) Object::Destroy(this);
    else scroll_ = object->GetAbove<ScrollView>();
}

void KiwaUIGrideSpring::SetSpringData(float delta) {
    if (!scroll_) return;
    targetDir_ = scroll_->HorizontalPosition() - delta;
    isSpring_ = true;
}

void KiwaUIGrideSpring::OnUpdate() {
    if (!isSpring_ || !scroll_) return;
    const float way = targetDir_ - scroll_->HorizontalPosition();
    // Each frame covers a share of the remaining way, so the motion slows near the goal: at 0.1
    // seconds per frame a gap of 0.5 shrinks by 0.1. The clamp keeps a frame longer than half a
    // second from overshooting.
    if (std::abs(way) < 0.01f) isSpring_ = false;
    else scroll_->SetHorizontalPosition(scroll_->HorizontalPosition() + way * Clamp01(2 * Time::Delta()));
}

}  // namespace framework
