// A line of text that the player types. A tap begins it; Enter or a tap elsewhere ends it.
#pragma once

#include "engine/calls.h"
#include "engine/signal.h"
#include "engine/text.h"

namespace engine {

class InputField : public Component, public Paintable, public Touchable {
public:
    Ref<Text> label;          // shows what is typed; none: the first one here or below
    Ref<Object> placeholder;  // shown while nothing is there
    int limit = 0;            // letters; 0: as many as one likes
    bool interactable = true;
    Calls onChange, onEnd;
    Signal<std::string> changed, ended;

    static void Describe(auto& type) { FIELDS(type, label, placeholder, limit, interactable, onChange, onEnd, touches); }
    const std::string& Value() const;
    void SetValue(std::string_view value);  // tells nobody

    void OnCreated() override;
    void OnDisabled() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent&) override {}
    void OnSelected(PointerEvent& event) override;
    void OnSelectedUpdate(PointerEvent& event) override;
    void OnDeselected(PointerEvent& event) override;
    void Paint(Painter& painter, float alpha) override;

private:
    void Show();
    bool Edit(std::u32string& letters);

    int caret_ = 0;
    bool typing_ = false;
    double blink_ = 0;
};

}  // namespace engine
