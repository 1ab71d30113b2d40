// What fingers and the mouse do to interface elements. Components hear it by their hooks (`OnPointerDown`, `OnDrag` ...).
//
// The topmost touchable thing under the finger is hit, and each kind of event goes to the nearest object at or above it
// that has a component for this kind; all such components there get it. Per finger: down, begin of a drag, at most one
// drag a frame and only when it moved, up, click, end of the drag. Who was pressed keeps the finger until it lifts,
// whatever becomes of its picture, place or parent; but when a drag begins that belongs to somebody else (a list around
// a button), the pressed one gets its up at once and no click.
#pragma once

#include "engine/camera.h"
#include "engine/object.h"

namespace engine {

struct PointerEvent {
    int finger = 0;
    Vector2 position{0};  // in pixels from the lower left
    Vector2 delta{0};     // since the last frame
    Vector2 pressedAt{0};
    Ref<Object> over;     // the thing under the finger
    Ref<Object> pressed;  // who got the press
    Ref<Object> dragged;  // who gets the drag
    Ref<Camera> camera;   // that draws what was pressed
    bool dragging = false;
    Vector2 scroll{0};  // of the wheel
    Vector2 move{0};    // of an arrow key: one step
};

class Events {
public:
    // Switched off, all presses and drags are forgotten without a word and nothing is heard until it is on again.
    static bool Enabled();
    static void SetEnabled(bool enabled);

    // How far a finger moves, in pixels, before it drags.
    static float DragThreshold();
    static void SetDragThreshold(float pixels);

    // Whether a finger, or the mouse, is over something touchable: also in the frame in which it lifts, and although
    // the thing may have gone by its click.
    static bool IsOverInterface(int finger = 0);

    static Ref<Object> Selected();
    static void Select(Object* object);

private:
    friend class Engine;
    static void Step();
    static bool Hears(const Object& object, Hook hook);
    static Ref<Object> Nearest(Ref<Object> from, Hook hook);
    static void Tell(const Ref<Object>& object, Hook hook, PointerEvent& event);
    struct Pointer;
    static void Move(Pointer& pointer);
    static void Press(Pointer& pointer);
    static void Drag(Pointer& pointer);
    static void Lift(Pointer& pointer, bool cancelled);
    static void Enter(Pointer& pointer, Ref<Object> next);
    static void ServeSelected();
    struct State;
    static State& Now();
};

}  // namespace engine
