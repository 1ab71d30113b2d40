// Functions in place of a component of one's own.
#pragma once

#include <any>

#include "core/framework.h"

namespace framework {

// Hands pointer events to whoever wrote a function here, which takes the event, or the object that it happened to.
class UIEventListener : public Component {
public:
    // Brings both kinds of function to one signature, so that the handlers below can call either
    // without knowing which it is. One made by default holds nothing.
    class Callback {
    public:
        Callback() = default;
        // Not explicit, so a lambda can be assigned straight to a field such as `onClick`.
        template <class Function>
        Callback(Function call) {
            // The event is tried first: a function that could take either gets the event.
            // `mutable` lets a stored function change what it has captured.
            if constexpr (std::is_invocable_v<Function, PointerEvent&>) call_ = [call](Object&, PointerEvent& event) mutable { call(event); };
            else call_ = [call](Object& object, PointerEvent&) mutable { call(object); };
        }
        void operator()(Object& object, PointerEvent& event) const {
            // Calling an empty `std::function` throws, so events that nobody asked for end here.
            if (call_) call_(object, event);
        }

    private:
        std::function<void(Object&, PointerEvent&)> call_;
    };
    Callback onClick, onDown, onUp, onEnter, onExit, onSelect, onUpdateSelect, onDeSelect, onDragStart, onDrag, onDragEnd, onDrop, onScroll, onMove;
    // Hears both halves of a press: true when the pointer goes down, false when it comes up.
    std::function<void(PointerEvent&, bool)> onPress;
    std::any parameter;

    // Whoever asks for the same object shares its listener, so assigning a callback replaces the
    // one set before.
    static Ref<UIEventListener> Get(Object& object) { return object.GetOrAdd<UIEventListener>(); }

    void OnPointerClick(PointerEvent& event) override { onClick(*object, event); }
    void OnPointerDown(PointerEvent& event) override { Press(onDown, event, true); }
    void OnPointerUp(PointerEvent& event) override { Press(onUp, event, false); }
    void OnPointerEnter(PointerEvent& event) override { onEnter(*object, event); }
    void OnPointerExit(PointerEvent& event) override { onExit(*object, event); }
    void OnSelected(PointerEvent& event) override { onSelect(*object, event); }
    void OnSelectedUpdate(PointerEvent& event) override { onUpdateSelect(*object, event); }
    void OnDeselected(PointerEvent& event) override { onDeSelect(*object, event); }
    void OnDragBegin(PointerEvent& event) override { onDragStart(*object, event); }
    void OnDrag(PointerEvent& event) override { onDrag(*object, event); }
    void OnDragEnd(PointerEvent& event) override { onDragEnd(*object, event); }
    void OnDrop(PointerEvent& event) override { onDrop(*object, event); }
    void OnScroll(PointerEvent& event) override { onScroll(*object, event); }
    void OnMove(PointerEvent& event) override { onMove(*object, event); }

private:
    // The callback for the one direction runs first, then `onPress`, which gets the event without
    // the object.
    void Press(const Callback& callback, PointerEvent& event, bool down) {
        callback(*object, event);
        if (onPress) onPress(event, down);
    }
};
using EventTriggerListener = UIEventListener;

}  // namespace framework
