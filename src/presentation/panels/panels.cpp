/*
 * Drives panels by animator triggers and holds a debug panel with a field for a player id. The
 * modal opens its panel after `AppModalView` has opened, and closes that view after the closing
 * clip.
 */
#include "presentation/panels/panels.h"

#include "core/context/main_context.h"

namespace framework {

namespace {
const Registered<GameModalView> gameModalView;
const Registered<InnerPopUpOpenClose> innerPopUpOpenClose;
const Registered<DebugCanvas> debugCanvas;
const BindingGroup signals{[](MainContext& context) { context.Share<InnerPopUpHideHudElementsSignal>(); }};
}  // namespace

void GameModalView::OnCreated() {
    // Set before the base class runs, as `AddListeners` depends on `modalView_`.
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

void DebugCanvas::OnStart() {
    if (debugPanel) debugPanel->SetActive(false);
}

void DebugCanvas::ToggleDebugPanel() {
    if (debugPanel) debugPanel->SetActive(!debugPanel->ActiveSelf());
}

void DebugCanvas::SelectPlayerId() {
    if (!playerIdInput) return;
    const std::string typed = playerIdInput->Value();
    // Cuts spaces off both ends: " 42 " gives begin 1 and end 3, hence "42". With nothing but
    // spaces, as in "  ", begin is capped at the size 2 and `npos + 1` wraps to 0, so the length
    // is 0 and the field becomes empty.
    const size_t begin = std::min(typed.find_first_not_of(' '), typed.size()), end = typed.find_last_not_of(' ') + 1;
    playerIdInput->SetValue(typed.substr(begin, end - std::min(begin, end)));
    Log::Info("Debug - set player ID to {}", playerIdInput->Value());
}

}  // namespace framework
