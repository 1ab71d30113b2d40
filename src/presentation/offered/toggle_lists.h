// Lists of which one row at a time is chosen.
#pragma once

#include "core/logging/core_logger.h"
#include "engine/button.h"
#include "presentation/offered/view_list.h"

namespace framework {

// On or off, with something to see for each; a click changes it.
class GoToggle : public Component {
public:
    Ref<Object> selected, unSelected;  // shown while it is on, and while it is off
    Signal<GoToggle&> ToggleEvent;     // after a click

    static void Describe(auto& type) {
        FIELDS(type, selected, unSelected);
        // The member is private, so it is described by hand under its public name.
        type.Field("isOn", &GoToggle::isOn_);
    }
    bool IsOn() const { return isOn_; }
    // Dispatches nothing, so a list can switch its rows without hearing itself.
    void SetOn(bool on);
    void OnCreated() override;

private:
    bool isOn_ = false;
};

// Holds the chosen index and the event; how rows are switched on and off is left to the
// subclasses.
template <class TItem, class TData, class TDataId>
class ChoosingListOf : public ViewListOf<TItem, TData, TDataId> {
public:
    Event<const Ref<TItem>&> ToggleSelectedEvent;

    int SelectedIndex() const { return selectedIndex_; }
    // Empty while nothing is chosen, as `ItemAt` turns down -1.
    Ref<TItem> SelectedItem() const { return this->ItemAt(selectedIndex_); }
    virtual void SelectItemByIndex(int value, bool allowEventDispatch = true) = 0;
    // An unknown id leaves the choice as it is.
    void SelectItemById(const TDataId& id, bool allowEventDispatch = true) {
        if (const int index = this->GetItemIndexById(id); index >= 0) SelectItemByIndex(index, allowEventDispatch);
    }

protected:
    // Null for an index outside the list, an empty row or a row without a `Switch`, so callers may
    // pass -1 or any other value unchecked.
    template <class Switch>
    Ref<Switch> SwitchAt(int index) const {
        const Ref<Object> item = index >= 0 && index < this->Count() ? this->sceneObjectList[index] : nullptr;
        return item ? item->template Get<Switch>() : nullptr;
    }
    int selectedIndex_ = -1;  // removals do not change it
};

// Of rows with a `GoToggle`. A tap on the chosen one chooses it again.
template <class TItem, class TData = std::any, class TDataId = std::string>
class GoToggleViewListOf : public ChoosingListOf<TItem, TData, TDataId> {
public:
    void SelectItemByIndex(int value, bool allowEventDispatch = true) override {
        // Off comes before on, so that a row chosen again ends up on. A value without a row, such
        // as -1, turns the old row off and raises the event with an empty `Ref`.
        Set(this->selectedIndex_, false);
        this->selectedIndex_ = value;
        Set(value, true);
        if (allowEventDispatch) this->ToggleSelectedEvent.Raise(this->SelectedItem());
    }
    // Goes through all rows, not just the chosen one, and raises no event.
    void ResetSelected() {
        this->selectedIndex_ = -1;
        for (int i = 0; i < this->Count(); ++i) Set(i, false);
    }

protected:
    void OnItemAdded(const Ref<TItem>& view, const Ref<Object>& item) override {
        ViewListOf<TItem, TData, TDataId>::OnItemAdded(view, item);
        // A click has already flipped the row by the time this runs; a chosen row that was just
        // switched off is switched on again by the selection. The index is looked up at the click,
        // because removals shift the rows.
        if (const auto toggle = item->Get<GoToggle>())
            toggle->ToggleEvent.Add(this, [this](GoToggle& clicked) { SelectItemByIndex(this->IndexOf(clicked.object)); });
    }
    void OnItemRemoved(const Ref<TItem>& view, const Ref<Object>& item) override {
        ViewListOf<TItem, TData, TDataId>::OnItemRemoved(view, item);
        // The listener holds `this`, so it has to go when the row leaves the list.
        if (const auto toggle = item ? item->Get<GoToggle>() : nullptr) toggle->ToggleEvent.RemoveAll(this);
    }

private:
    void Set(int index, bool on) {
        if (const auto toggle = this->template SwitchAt<GoToggle>(index)) toggle->SetOn(on);
    }
};

// Of rows with a `Toggle`; the list's own object has their group.
template <class TItem, class TData = std::any, class TDataId = std::string>
class ToggleViewListOf : public ChoosingListOf<TItem, TData, TDataId> {
public:
    Event<const Ref<TItem>&> ToggleUnSelectedEvent;  // only in a group that allows none to be on

    void SelectItemByIndex(int value, bool allowEventDispatch = true) override {
        const auto toggle = this->template SwitchAt<Toggle>(value);
        // The event comes from `OnChanged`, while `Set` runs. A toggle that is already on is not
        // set, so choosing it again raises nothing, even with `allowEventDispatch`.
        if (toggle && !toggle->IsOn()) {
            quiet_ = !allowEventDispatch;
            toggle->Set(true);
            quiet_ = false;
        }
        // Needed for a toggle that was already on and for a value without a toggle, where
        // `OnChanged` does not set it.
        this->selectedIndex_ = value;
    }
    void ResetSelected() {
        // Cleared before the group goes off: no row matches -1 in `OnChanged`, so no
        // `ToggleUnSelectedEvent` is raised.
        this->selectedIndex_ = -1;
        if (const auto group = Group()) group->SetAllOff();
    }

protected:
    void OnItemAdded(const Ref<TItem>& view, const Ref<Object>& item) override {
        ViewListOf<TItem, TData, TDataId>::OnItemAdded(view, item);
        const auto toggle = item->Get<Toggle>();
        // The row stays in the list all the same, but without a listener.
        if (!toggle) return CoreLogger::LogError("ToggleViewList", "ImplementToggle missing Toggle component");
        toggle->Join(Group());
        // Switched off before the listener is added, so that a new row cannot change the choice by
        // its starting state.
        toggle->SetQuietly(false);
        toggle->changed.Add(this, [this, item](bool on) { OnChanged(this->IndexOf(item), on); });
    }
    void OnItemRemoved(const Ref<TItem>& view, const Ref<Object>& item) override {
        ViewListOf<TItem, TData, TDataId>::OnItemRemoved(view, item);
        if (const auto toggle = item ? item->Get<Toggle>() : nullptr) toggle->changed.RemoveAll(this);
    }

private:
    Ref<ToggleGroup> Group() const { return this->object->template Get<ToggleGroup>(); }
    // Of two rows, the one that goes off is heard first.
    void OnChanged(int index, bool on) {
        // With row 0 chosen, a tap on row 2 in a group that allows none first reports 0 as off:
        // the index becomes -1 and `ToggleUnSelectedEvent` is raised. Then 2 is reported as on and
        // chosen. In any other group the first report is ignored and the index goes straight from
        // 0 to 2.
        if (on) {
            this->selectedIndex_ = index;
            if (!quiet_) this->ToggleSelectedEvent.Raise(this->SelectedItem());
        } else if (const auto group = Group(); group && group->allowsNone && index >= 0 && index == this->selectedIndex_) {
            this->selectedIndex_ = -1;
            ToggleUnSelectedEvent.Raise(this->ItemAt(index));
        }
    }
    // True only during a `Set` that shall raise no event; it holds back `ToggleSelectedEvent`, not
    // `ToggleUnSelectedEvent`.
    bool quiet_ = false;
};

// For rows of any component; what matters is the `GoToggle` on them.
class GoToggleViewList : public GoToggleViewListOf<Component> {
public:
    // The templates in between describe nothing of their own, so this names `ViewList` directly.
    static void Describe(auto& type) { type.template Base<ViewList>(); }
};
class ToggleViewList : public ToggleViewListOf<Component> {
public:
    static void Describe(auto& type) { type.template Base<ViewList>(); }
};

}  // namespace framework
