#include "presentation/modals/app_modal_view.h"

#include "core/context/main_context.h"
#include "engine/animator.h"
#include "engine/canvas.h"

namespace framework {

namespace {
const Registered<AppModalView, AnimatorModalView, BaseModalView> registered;
const BindingGroup signals{[](MainContext& context) { context.Share<ModalOpenedSignal, ModalClosedSignal>(); }};
}  // namespace

void AppModalView::Open() {
    if (state_ == States::Opening || state_ == States::Open) return;
    object->SetActive(true);
    TakeTaps(*object, true);
    state_ = States::Opening;
    OpenEvent.Raise();
    OnOpen();
}

void AppModalView::TakeTaps(Object& popup, bool take) {
    if (const Ref<CanvasGroup> group = take ? popup.Get<CanvasGroup>() : popup.GetOrAdd<CanvasGroup>()) group->interactable = take;
}

void AppModalView::OnOpenComplete() {
    state_ = States::Open;
    OpenCompleteEvent.Raise();
}

void AppModalView::Close() {
    if (state_ == States::Closing) return;
    TakeTaps(*object, false);
    const bool atOnce = state_ == States::Opening || isInBackground_;
    if (state_ != States::Opening) state_ = States::Closing;
    atOnce ? OnCloseComplete() : OnClose();
}

void AppModalView::OnCloseComplete() {
    state_ = States::Closed;
    object->SetActive(false);
    CloseCompleteEvent.Raise();
}

void AppModalView::MoveToBackground() {
    if (state_ == States::Closing) {
        OnCloseComplete();
        return;
    }
    isInBackground_ = true;
    object->SetActive(false);
}

void AppModalView::RetunToForeground() {
    if (state_ == States::Closing) return;
    isInBackground_ = false;
    object->SetActive(true);
}

void AnimatorModalView::Open(const std::string& trigger) {
    openTrigger_ = trigger;
    Open();
}

void AnimatorModalView::Close(const std::string& trigger) {
    closeTrigger_ = trigger;
    Close();
}

void AnimatorModalView::Play(const std::string& trigger) {
    if (const Ref<Animator> animator = object->Get<Animator>()) animator->SetTrigger(trigger);
}

// Back from behind another pop-up in the middle of its opening
void AnimatorModalView::OnEnabled() {
    if (state_ == States::Opening) OnOpen();
}

void BaseModalView::OnCreated() {
    appModalView_ = object->Get<AppModalView>();
    GameView::OnCreated();
}

void BaseModalView::AddListeners() {
    GameView::AddListeners();
    openListener_ = appModalView_->OpenCompleteEvent.Add([self = Ref<BaseModalView>(this)] {
        self->SubscribeToBackButtonEvent();
        self->OnModalOpenComplete();
    });
    closeListener_ = appModalView_->CloseCompleteEvent.Add([self = Ref<BaseModalView>(this)] {
        self->UnSubscribeFromBackButtonEvent();
        self->OnModalCloseComplete();
    });
}

void BaseModalView::RemoveListeners() {
    GameView::RemoveListeners();
    if (!appModalView_) return;
    appModalView_->OpenCompleteEvent.Remove(openListener_);
    appModalView_->CloseCompleteEvent.Remove(closeListener_);
}

bool BaseModalView::HandleBackButtonPress() {
    CloseModalView();
    return true;
}

void BaseModalView::CloseModalView() {
    if (appModalView_) appModalView_->Close();
}

}  // namespace framework
