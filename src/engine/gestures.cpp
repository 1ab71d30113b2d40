/*
 * Reads the touches once a frame and turns them into signals. Step hands them to each enabled
 * Gestures that is working, and Look sends fingerDown first, then taps, drags and pinches, and
 * fingerUp last. Each object keeps its own state between frames: how many fingers there were,
 * where they started, and which movements are under way. A change in the number of fingers sets
 * new starting points, from which all thresholds are measured.
 */
#include "engine/gestures.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/time.h"
#include "engine/touch.h"

namespace engine {

namespace {
const Registered<Gestures> gestures;
PerRun<std::vector<Ref<Gestures>>> all;

constexpr double LongPress = 1, LongestSwipe = 0.5;
constexpr float ShortestSwipe = 4;  // drag thresholds
}  // namespace

void Gestures::OnEnabled() { all->push_back(this); }

// A movement under way is dropped without an Ended.
void Gestures::OnDisabled() {
    std::erase_if(*all, [this](const Ref<Gestures>& one) { return !one || one == this; });
    fingers_ = 0;
    one_.on = two_.on = pinching_ = mayTap_ = mayPress_ = false;
}

void Gestures::Step() {
    if (!all.Made() || Touches::Now().empty()) return;
    // A copy, since a handler may enable or disable others and so change the list during the loop.
    // For the same reason each one is checked just before its turn.
    const std::vector<Ref<Gestures>> now = *all;
    for (const Ref<Gestures>& one : now)
        if (one && one->Working()) one->Look();
}

void Gestures::Look() {
    const std::vector<Touch> touches(Touches::Now().begin(), Touches::Now().end());
    for (const Touch& touch : touches)
        if (touch.phase == Touch::Phase::Began) fingerDown.Dispatch({touch.finger, touch.position});

    // A finger that lifts still counts in its last frame.
    const int count = static_cast<int>(touches.size());
    const int ended = static_cast<int>(std::ranges::count_if(touches, &Touch::Over));
    if (count != fingers_) {
        // Only a finger that comes down alone may tap. One left over from two cannot, as the flags
        // fell when the second came.
        mayTap_ = mayPress_ = count == 1 && touches[0].phase == Touch::Phase::Began;
        one_.start = touches[0].position;
        if (count > 1) {
            two_.start = (touches[0].position + touches[1].position) * 0.5f;
            firstGap_ = glm::distance(touches[0].position, touches[1].position);
        }
        fingers_ = count;
    }
    if (count == 1 && mayTap_) Tap();
    // In the frame of lifting this no longer fits, so the drag ends there with its last movement.
    // A second finger ends it as well.
    Drag(one_, count == 1 && !ended, touches[0].position, dragged);
    if (count > 1) {
        const Vector2 a = touches[0].position, b = touches[1].position;
        Drag(two_, count == 2 && !ended, (a + b) * 0.5f, draggedByTwo);
        Pinch(count == 2 && !ended, (a + b) * 0.5f, glm::distance(a, b));
    } else {
        Drag(two_, false, two_.last, draggedByTwo);
        Pinch(false, two_.last, lastGap_);
    }
    for (const Touch& touch : touches)
        if (touch.Over()) fingerUp.Dispatch({touch.finger, touch.position});
    // If one of two fingers lifts, this becomes 1, and the single touch of the next frame is no
    // change. The drag of the remaining finger then starts from where it is now, not from where
    // the first one began.
    if (ended) fingers_ = count - ended;
    if (ended && fingers_ > 0) one_.start = std::ranges::find_if_not(touches, &Touch::Over)->position;
}

static SwipeDirection DirectionOf(Vector2 move) {
    using enum SwipeDirection;
    static constexpr SwipeDirection around[] = {Right, UpperRight, Up, UpperLeft, Left, LowerLeft, Down, LowerRight};
    // The angle runs from -4 to 4 eighths. Adding 8 keeps it positive and the half centres each
    // direction on its eighth: straight up is 2, so 10.5 becomes 10, and 10 % 8 is Up.
    const float eighths = std::atan2(move.y, move.x) / 6.2831853f * 8;
    return around[static_cast<int>(std::floor(eighths + 8.5f)) % 8];
}

// What one finger does from its beginning to its end.
void Gestures::Tap() {
    const Touch touch = Touches::Now()[0];
    const Vector2 move = touch.position - touch.start;
    const double lasted = Time::Real() - touch.since;
    const bool moved = glm::length(move) >= Events::DragThreshold();
    // Coming back to the start does not bring the press back.
    if (moved) mayPress_ = false;
    // Fires while the finger is still down, and clears both flags so that lifting it brings no tap
    // as well.
    if (mayPress_ && lasted >= LongPress) {
        mayTap_ = mayPress_ = false;
        longPressed.Dispatch({touch.position});
        return;
    }
    if (touch.phase != Touch::Phase::Ended) return;
    mayTap_ = false;
    if (mayPress_) tapped.Dispatch({touch.position});
    else if (lasted <= LongestSwipe && glm::length(move) >= ShortestSwipe * Events::DragThreshold())
        swiped.Dispatch({DirectionOf(move), touch.start, move, glm::length(move) / std::max(static_cast<float>(lasted), 0.01f)});
}

void Gestures::Drag(Moving& moving, bool fits, Vector2 position, Signal<DragGesture>& signal) {
    if (!moving.on) {
        // The first event carries the whole way so far, so that the deltas add up to totalMove.
        // With a threshold of 10, a finger going from 100 to 112 and 115 sends Started with 12,
        // then Updated with 3 and a total of 15.
        if (!fits || glm::distance(position, moving.start) < Events::DragThreshold()) return;
        moving.on = true;
        moving.last = position;
        signal.Dispatch({GesturePhase::Started, position, position - moving.start, position - moving.start});
        return;
    }
    const Vector2 delta = position - moving.last;
    moving.last = position;
    // Ended is sent even without movement; a resting finger sends nothing.
    if (!fits) moving.on = false;
    else if (delta == Vector2(0)) return;
    signal.Dispatch({fits ? GesturePhase::Updated : GesturePhase::Ended, position, delta, position - moving.start});
}

// Works as Drag does, on the distance between the fingers: delta is positive when they part.
void Gestures::Pinch(bool fits, Vector2 position, float gap) {
    if (!pinching_) {
        if (!fits || std::abs(gap - firstGap_) < Events::DragThreshold()) return;
        pinching_ = true;
        lastGap_ = gap;
        pinched.Dispatch({GesturePhase::Started, position, gap - firstGap_, gap});
        return;
    }
    const float delta = gap - std::exchange(lastGap_, gap);
    if (!fits) pinching_ = false;
    else if (delta == 0) return;
    pinched.Dispatch({fits ? GesturePhase::Updated : GesturePhase::Ended, position, delta, gap});
}

}  // namespace engine
