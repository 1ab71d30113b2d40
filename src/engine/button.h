// Buttons and switches.
#pragma once

#include "engine/calls.h"
#include "engine/object.h"
#include "engine/signal.h"

namespace engine {

class Button : public Component {
public:
    bool interactable = true;
    Calls onClick;     // said in files
    Signal<> clicked;  // for code

    static void Describe(auto& type) {
        FIELDS(type, interactable, onClick);
        METHODS(type, Click);
    }
    // As if it had been tapped, whether it is interactable or not.
    void Click();
    void OnPointerClick(PointerEvent& event) override;
};

class ToggleGroup;

// On or off. In a group at most one is on.
class Toggle : public Component {
public:
    bool interactable = true;
    Ref<Object> mark;  // shown while it is on
    Calls onChange;
    Signal<bool> changed;

    static void Describe(auto& type) {
        FIELDS(type, interactable, mark);
        type.Field("on", &Toggle::on_).Field("group", &Toggle::group_);
        FIELDS(type, onChange);
        METHODS(type, Set);
    }
    bool IsOn() const { return on_; }
    void Set(bool on) { Change(on, true); }
    void SetQuietly(bool on) { Change(on, false); }
    Ref<ToggleGroup> Group() const { return group_; }
    void Join(Ref<ToggleGroup> group);

    void OnCreated() override;
    void OnDestroyed() override;
    void OnPointerClick(PointerEvent& event) override;

private:
    friend class ToggleGroup;
    void Change(bool on, bool tell);

    bool on_ = false;
    Ref<ToggleGroup> group_;
};

class ToggleGroup : public Component {
public:
    bool allowsNone = false;  // a tap on the one that is on switches it off

    static void Describe(auto& type) { FIELDS(type, allowsNone); }
    Ref<Toggle> FirstOn() const;
    void SetAllOff(bool tell = true);

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles_;
};

}  // namespace engine
