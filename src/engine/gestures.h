// Recognises what fingers draw on the screen: taps, drags with one and two fingers, pinches, swipes, long presses.
//
// Gestures come after the pointer events of the frame, and also when the fingers are on interface elements: whoever
// cares asks `Events::IsOverInterface`. Each fires only while exactly its number of fingers touches.
#pragma once

#include "engine/object.h"
#include "engine/signal.h"

namespace engine {

enum class GesturePhase { Started = 1, Updated = 2, Ended = 3 };

enum class SwipeDirection { None = 0, Right = 1, Left = 2, Up = 4, Down = 8, UpperLeft = 16, UpperRight = 32, LowerRight = 64, LowerLeft = 128 };

// Positions and movements are pixels from the lower left.
struct TapGesture {
    Vector2 position{0};
};
struct FingerGesture {  // down, up
    int finger = 0;
    Vector2 position{0};
};
struct DragGesture {  // with two fingers: of the point between them
    GesturePhase phase = GesturePhase::Started;
    Vector2 position{0};
    Vector2 deltaMove{0};  // since the last event
    Vector2 totalMove{0};
};
struct PinchGesture {
    GesturePhase phase = GesturePhase::Started;
    Vector2 position{0};
    float delta = 0;  // change of the distance between the fingers since the last event
    float gap = 0;
};
struct SwipeGesture {
    SwipeDirection direction = SwipeDirection::None;
    Vector2 position{0};  // where it began
    Vector2 move{0};
    float speed = 0;  // in pixels a second
};

class Gestures : public Component {
public:
    Signal<TapGesture> tapped, longPressed;
    Signal<FingerGesture> fingerDown, fingerUp;
    Signal<DragGesture> dragged, draggedByTwo;
    Signal<PinchGesture> pinched;
    Signal<SwipeGesture> swiped;  // besides the drag

    static void Describe(auto&) {}
    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Engine;
    static void Step();

    // A movement under way of one finger, or of two.
    struct Moving {
        bool on = false;
        Vector2 start{0}, last{0};
    };
    void Look();
    void Tap();
    void Drag(Moving& moving, bool fits, Vector2 position, Signal<DragGesture>& signal);
    void Pinch(bool fits, Vector2 position, float gap);

    int fingers_ = 0;
    Moving one_, two_;
    bool pinching_ = false, mayTap_ = false, mayPress_ = false;
    float firstGap_ = 0, lastGap_ = 0;
};

}  // namespace engine
