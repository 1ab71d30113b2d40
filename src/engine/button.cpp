#include "engine/button.h"

#include <algorithm>

#include "engine/canvas.h"

namespace engine {

namespace {
const Registered<Button, Toggle, ToggleGroup> registered;
}  // namespace

void Button::OnPointerClick(PointerEvent&) {
    if (interactable) Click();
}

void Button::Click() {
    onClick.Run();
    clicked.Dispatch();
}

void Toggle::OnCreated() {
    Join(group_);
    if (mark) mark->SetActive(on_);
}

void Toggle::OnDestroyed() { Join(nullptr); }

void Toggle::Join(Ref<ToggleGroup> group) {
    if (group_) std::erase_if(group_->toggles_, [this](const Ref<Toggle>& one) { return !one || one == this; });
    group_ = group;
    if (!group) return;
    group->toggles_.push_back(this);
    if (on_) Change(true, false);
}

void Toggle::OnPointerClick(PointerEvent&) {
    if (!interactable) return;
    if (!on_ || !group_ || group_->allowsNone) Set(!on_);
}

// Those that go off are heard before the one that comes on.
void Toggle::Change(bool on, bool tell) {
    const bool news = on_ != on;
    on_ = on;
    if (mark) mark->SetActive(on);
    if (on && group_) {
        const std::vector<Ref<Toggle>> others = group_->toggles_;
        for (const Ref<Toggle>& one : others)
            if (one && !(one == this) && one->on_) one->Change(false, tell);
    }
    if (!news || !tell || Expired()) return;
    onChange.Run();
    changed.Dispatch(on);
}

Ref<Toggle> ToggleGroup::FirstOn() const {
    for (const Ref<Toggle>& one : toggles_)
        if (one && one->on_) return one;
    return nullptr;
}

void ToggleGroup::SetAllOff(bool tell) {
    const std::vector<Ref<Toggle>> all = toggles_;
    for (const Ref<Toggle>& one : all)
        if (one) one->Change(false, tell);
}

}  // namespace engine
