/*
 * Sends an animator the triggers that open and close panels. A modal plays its opening once
 * `AppModalView` reports that it is open, and closes that view only when the closing clip calls
 * back. An inner panel sets its trigger, mask and signal in one go.
 */
#include "presentation/offered/panels.h"

#include "core/context/main_context.h"

namespace framework {

namespace {
const Registered<GameModalView, InnerPopUpOpenClose> registered;
const BindingGroup signals{[](MainContext& context) { context.Share<InnerPopUpHideHudElementsSignal>(); }};
}  // namespace

void GameModalView::OnCreated() {
    // `AddListeners` and `Play` read both members, so they are set before the base class gets its
    // turn.
    modalView_ = object->Get<AppModalView>();
    animator_ = object->Get<Animator>();
    MainView::OnCreated();
}

void GameModalView::AddListeners() {
    if (modalView_) modalView_->OpenCompleteEvent.Add([self = Ref<GameModalView>(this)] { self->Play("openPanel"); });
}

void GameModalView::Play(std::string_view trigger) {
    if (animator_) animator_->SetTrigger(trigger);
}

void GameModalView::OnCloseAnimationComplete() {
    if (modalView_) modalView_->Close();
}

void InnerPopUpOpenClose::Move(bool open) {
    if (const Ref<Animator> animator = object->Get<Animator>()) animator->SetTrigger(open ? "openPanel" : "closePanel");
    if (maskSceneObject) maskSceneObject->SetActive(open);
    if (hideHudElements) hideHudElementsSignal->Dispatch(open);
}

}  // namespace framework
