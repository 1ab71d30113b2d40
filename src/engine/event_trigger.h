// Passes pointer events of an object on: to calls that a file names, and to functions that code adds.
//
// It hears only the kinds that somebody asked for; all others go on to whoever stands above.
#pragma once

#include <functional>
#include <vector>

#include "engine/calls.h"
#include "engine/events.h"

namespace engine {

class EventTrigger : public Component {
public:
    Calls onDown, onUp, onClick, onEnter, onExit, onDragBegin, onDrag, onDragEnd;

    static void Describe(auto& type) { FIELDS(type, onDown, onUp, onClick, onEnter, onExit, onDragBegin, onDrag, onDragEnd); }
    using Listener = std::function<void(PointerEvent&)>;
    // Several for one kind are called in the order in which they were added.
    void Add(Hook kind, Listener listener);
    void RemoveAll(Hook kind);

    void OnCreated() override;
    void OnPointerDown(PointerEvent& event) override { Pass(HookPointerDown, event); }
    void OnPointerUp(PointerEvent& event) override { Pass(HookPointerUp, event); }
    void OnPointerClick(PointerEvent& event) override { Pass(HookPointerClick, event); }
    void OnPointerEnter(PointerEvent& event) override { Pass(HookPointerEnter, event); }
    void OnPointerExit(PointerEvent& event) override { Pass(HookPointerExit, event); }
    void OnDragReady(PointerEvent& event) override { Pass(HookDragReady, event); }
    void OnDragBegin(PointerEvent& event) override { Pass(HookDragBegin, event); }
    void OnDrag(PointerEvent& event) override { Pass(HookDrag, event); }
    void OnDragEnd(PointerEvent& event) override { Pass(HookDragEnd, event); }
    void OnDrop(PointerEvent& event) override { Pass(HookDrop, event); }
    void OnScroll(PointerEvent& event) override { Pass(HookScroll, event); }
    void OnSelected(PointerEvent& event) override { Pass(HookSelected, event); }
    void OnDeselected(PointerEvent& event) override { Pass(HookDeselected, event); }
    void OnSelectedUpdate(PointerEvent& event) override { Pass(HookSelectedUpdate, event); }
    void OnMove(PointerEvent& event) override { Pass(HookMove, event); }

private:
    const Calls* CallsOf(Hook kind) const;
    void Pass(Hook kind, PointerEvent& event);
    void Listen();

    struct Entry {
        Hook kind;
        Listener listener;
    };
    std::vector<Entry> entries_;
};

}  // namespace engine
