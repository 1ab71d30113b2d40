#include "engine/events.h"

#include <algorithm>
#include <deque>

#include "engine/canvas.h"
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/touch.h"

namespace engine {

constexpr int HoveringMouse = -1;

struct Events::Pointer {
    PointerEvent event;
    Ref<Object> clicked;  // who will get the click
    bool overInterface = false, seen = false;
};

struct Events::State {
    std::deque<Pointer> pointers;  // events may begin others: none may move
    Ref<Object> selected;
    float dragThreshold = 10;
    bool enabled = true;
};

Events::State& Events::Now() {
    static PerRun<State> state;
    return *state;
}

bool Events::Enabled() { return Now().enabled; }

void Events::SetEnabled(bool enabled) {
    State& state = Now();
    if (state.enabled == enabled) return;
    state.enabled = enabled;
    for (Pointer& pointer : state.pointers) {
        pointer.event.over = pointer.event.pressed = pointer.event.dragged = pointer.clicked = nullptr;
        pointer.event.dragging = false;
    }
}

float Events::DragThreshold() { return Now().dragThreshold; }
void Events::SetDragThreshold(float pixels) { Now().dragThreshold = pixels; }

bool Events::IsOverInterface(int finger) {
    const Pointer* found = nullptr;
    for (const Pointer& pointer : Now().pointers)
        if (pointer.event.finger == finger || (finger == 0 && pointer.event.finger == HoveringMouse && !found)) found = &pointer;
    return found && found->overInterface;
}

Ref<Object> Events::Selected() { return Now().selected; }

void Events::Select(Object* object) {
    State& state = Now();
    if (state.selected == object) return;
    PointerEvent event;
    const Ref<Object> former = std::exchange(state.selected, Ref<Object>(object));
    if (former) Tell(former, HookDeselected, event);
    if (state.selected == object && object) Tell(object, HookSelected, event);
}

bool Events::Hears(const Object& object, Hook hook) {
    for (const Component* component : object.Components())
        if (component->hooks_ & hook && component->Working()) return true;
    return false;
}

Ref<Object> Events::Nearest(Ref<Object> from, Hook hook) {
    if (from && !CanvasGroup::AllowsInput(*from)) return nullptr;
    for (Object* object = from.Get(); object; object = object->Parent())
        if (Hears(*object, hook)) return object;
    return nullptr;
}

void Events::Tell(const Ref<Object>& object, Hook hook, PointerEvent& event) {
    using Call = void (Component::*)(PointerEvent&);
    static constexpr std::pair<Hook, Call> calls[] = {{HookPointerDown, &Component::OnPointerDown},
                                                      {HookPointerUp, &Component::OnPointerUp},
                                                      {HookPointerClick, &Component::OnPointerClick},
                                                      {HookPointerEnter, &Component::OnPointerEnter},
                                                      {HookPointerExit, &Component::OnPointerExit},
                                                      {HookDragReady, &Component::OnDragReady},
                                                      {HookDragBegin, &Component::OnDragBegin},
                                                      {HookDrag, &Component::OnDrag},
                                                      {HookDragEnd, &Component::OnDragEnd},
                                                      {HookDrop, &Component::OnDrop},
                                                      {HookScroll, &Component::OnScroll},
                                                      {HookSelected, &Component::OnSelected},
                                                      {HookDeselected, &Component::OnDeselected},
                                                      {HookSelectedUpdate, &Component::OnSelectedUpdate},
                                                      {HookMove, &Component::OnMove}};
    if (!object) return;
    const Ref<Object> receiver = object;
    const Call call = std::ranges::find(calls, hook, &std::pair<Hook, Call>::first)->second;
    for (size_t i = 0; receiver && i < receiver->Components().size(); ++i) {
        Component* const component = receiver->Components()[i];
        if (!(component->hooks_ & hook) || !component->Working()) continue;
        try {
            (component->*call)(event);
        } catch (...) { Log::Exception(fmt::format("a pointer event of {}", component->GetType().name)); }
    }
}

// Whoever stands above what the finger comes to or leaves is entered and left with it.
void Events::Enter(Pointer& pointer, Ref<Object> next) {
    const Ref<Object> last = pointer.event.over;
    if (last == next) return;
    for (Ref<Object> object = last; object && !(next && next->IsBelow(object.Get())); object = object->Parent())
        Tell(object, HookPointerExit, pointer.event);
    pointer.event.over = next;
    for (Ref<Object> object = next; object && !(last && last->IsBelow(object.Get())); object = object->Parent())
        Tell(object, HookPointerEnter, pointer.event);
}

void Events::Move(Pointer& pointer) {
    const Ref<Object> hit = Canvas::TopmostAt(pointer.event.position);
    pointer.overInterface = static_cast<bool>(hit);
    Enter(pointer, hit);
}

void Events::Press(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    event.pressedAt = event.position;
    event.dragging = false;
    const Ref<Object> over = event.over;
    if (const Ref<Canvas> canvas = over ? Canvas::Above(*over) : nullptr) event.camera = canvas->Drawer();
    const Ref<Object> selected = Nearest(over, HookSelected);
    if (Selected() && !(Selected() == selected)) Select(nullptr);

    event.pressed = Nearest(over, HookPointerDown);
    if (!event.pressed) event.pressed = Nearest(over, HookPointerUp);
    pointer.clicked = Nearest(over, HookPointerClick);
    event.dragged = Nearest(over, HookDrag);
    Tell(event.dragged, HookDragReady, event);
    Tell(event.pressed, HookPointerDown, event);
    if (selected && Enabled()) Select(selected.Get());
}

void Events::Drag(Pointer& pointer) {
    PointerEvent& event = pointer.event;
    if (!event.dragged || event.delta == Vector2(0)) return;
    if (!event.dragging) {
        if (glm::distance(event.position, event.pressedAt) < DragThreshold()) return;
        event.dragging = true;
        Tell(event.dragged, HookDragBegin, event);
        if (!(event.pressed == event.dragged)) {
            const Ref<Object> pressed = std::exchange(event.pressed, nullptr);
            Tell(pressed, HookPointerUp, event);
        }
        if (!(pointer.clicked == event.dragged)) pointer.clicked = nullptr;
    }
    if (event.dragging) Tell(event.dragged, HookDrag, event);
}

void Events::Lift(Pointer& pointer, bool cancelled) {
    PointerEvent& event = pointer.event;
    Tell(event.pressed, HookPointerUp, event);
    const Ref<Object> clicked = std::exchange(pointer.clicked, nullptr);
    if (clicked && !cancelled && Nearest(event.over, HookPointerClick) == clicked) Tell(clicked, HookPointerClick, event);
    if (event.dragging && !cancelled) Tell(Nearest(event.over, HookDrop), HookDrop, event);
    if (event.dragging) Tell(event.dragged, HookDragEnd, event);
    event.dragging = false;
    event.pressed = event.dragged = nullptr;
}

void Events::Step() {
    State& state = Now();
    std::erase_if(state.pointers, [](const Pointer& pointer) { return !pointer.seen; });
    for (Pointer& pointer : state.pointers) pointer.seen = false;
    const auto find = [&](int finger) -> Pointer& {
        for (Pointer& pointer : state.pointers)
            if (pointer.event.finger == finger) return pointer;
        Pointer& made = state.pointers.emplace_back();
        made.event.finger = finger;
        return made;
    };

    const std::vector<Touch> touches(Touches::Now().begin(), Touches::Now().end());
    const bool mousePressed = std::ranges::any_of(touches, &Touch::mouse);
    if (mousePressed)  // it is a finger now
        for (Pointer& pointer : state.pointers)
            if (pointer.event.finger == HoveringMouse) Enter(pointer, nullptr);
    for (const Touch& touch : touches) {
        Pointer& pointer = find(touch.finger);
        pointer.seen = !touch.Over();
        pointer.event.position = touch.position;
        pointer.event.delta = touch.delta;
        if (!state.enabled) {
            pointer.overInterface = static_cast<bool>(Canvas::TopmostAt(touch.position));
            continue;
        }
        Move(pointer);
        if (touch.phase == Touch::Phase::Began) Press(pointer);
        else Drag(pointer);
        if (!touch.Over()) continue;
        Lift(pointer, touch.phase == Touch::Phase::Cancelled);
        Enter(pointer, nullptr);
    }
    if (!state.enabled) return;
    if (Touches::HasMouse() && !mousePressed) {
        Pointer& mouse = find(HoveringMouse);
        mouse.seen = true;
        mouse.event.delta = Touches::Pointer() - mouse.event.position;
        mouse.event.position = Touches::Pointer();
        Move(mouse);
        mouse.event.scroll = Touches::Wheel();
        if (mouse.event.scroll != Vector2(0)) Tell(Nearest(mouse.event.over, HookScroll), HookScroll, mouse.event);
    }
    ServeSelected();
}

void Events::ServeSelected() {
    if (!Selected()) return;
    if (!Selected()->Active()) {
        Select(nullptr);
        return;
    }
    PointerEvent event;
    Tell(Selected(), HookSelectedUpdate, event);
    event.move = {(Keys::Pressed(Keys::Right) ? 1 : 0) - (Keys::Pressed(Keys::Left) ? 1 : 0),
                  (Keys::Pressed(Keys::Up) ? 1 : 0) - (Keys::Pressed(Keys::Down) ? 1 : 0)};
    if (event.move != Vector2(0)) Tell(Selected(), HookMove, event);
}

}  // namespace engine
