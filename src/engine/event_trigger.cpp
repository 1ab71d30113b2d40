#include "engine/event_trigger.h"

#include "engine/log.h"

namespace engine {

namespace {
const Registered<EventTrigger> eventTrigger;
}

void EventTrigger::OnCreated() { Listen(); }

void EventTrigger::Listen() {
    uint32_t wanted = 0;
    for (const Entry& entry : entries_) wanted |= entry.kind;
    for (uint32_t kind = HookPointerDown; kind <= HookMove; kind <<= 1)
        if (const Calls* calls = CallsOf(static_cast<Hook>(kind)); calls && calls->Count()) wanted |= kind;
    if (wanted & (HookDragBegin | HookDragEnd)) wanted |= HookDrag;  // a drag belongs to who hears its movement
    Hear(HooksOfPointers, false);
    Hear(wanted, true);
}

void EventTrigger::Add(Hook kind, Listener listener) {
    entries_.push_back({kind, std::move(listener)});
    Listen();
}

void EventTrigger::RemoveAll(Hook kind) {
    std::erase_if(entries_, [kind](const Entry& entry) { return entry.kind == kind; });
    Listen();
}

const Calls* EventTrigger::CallsOf(Hook kind) const {
    switch (kind) {
        case HookPointerDown: return &onDown;
        case HookPointerUp: return &onUp;
        case HookPointerClick: return &onClick;
        case HookPointerEnter: return &onEnter;
        case HookPointerExit: return &onExit;
        case HookDragBegin: return &onDragBegin;
        case HookDrag: return &onDrag;
        case HookDragEnd: return &onDragEnd;
        default: return nullptr;
    }
}

void EventTrigger::Pass(Hook kind, PointerEvent& event) {
    const std::vector<Entry> entries = entries_;
    if (const Calls* calls = CallsOf(kind)) calls->Run();
    for (const Entry& entry : entries) {
        if (entry.kind != kind) continue;
        try {
            entry.listener(event);
        } catch (...) { Log::Exception("an event trigger"); }
    }
}

}  // namespace engine
