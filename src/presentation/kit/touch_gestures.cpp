/*
 * Passes the gestures recognised on an object to the shared signals, and separately raises
 * OnSwipeEvent when a finger or the mouse has moved far enough. The first controller subscribes in
 * OnRegister and checks its switch at each gesture; the second polls the touches every frame.
 */
#include "presentation/kit/touch_gestures.h"

#include "engine/touch.h"
#include "presentation/kit/kiwa_signals.h"

namespace framework {

static const Registered<KiwaTouchGestureController, GestureController> registered;

template <auto& Shared, class Gesture>
void KiwaTouchGestureController::Forward(Signal<Gesture>& recognised) {
    recognised.Add(this, [self = Ref<KiwaTouchGestureController>(this)](Gesture gesture) {
        // Read at the moment of the gesture, so EnableTouchGestureSignal works at once and the
        // subscriptions stay in place.
        if (self->enableGestures) Shared.Dispatch(gesture);
    });
}

void KiwaTouchGestureController::OnRegister() {
    GameView::OnRegister();
    KiwaSignals::EnableTouchGestureSignal.Add<&KiwaTouchGestureController::EnableGestureSignalEvent>(this);
    Gestures& gestures = *object->GetOrAdd<Gestures>();
    Forward<KiwaSignals::TapGestureSignal>(gestures.tapped);
    Forward<KiwaSignals::DragGestureSignal>(gestures.dragged);
    Forward<KiwaSignals::PinchGestureSignal>(gestures.pinched);
    Forward<KiwaSignals::SwipeGestureSignal>(gestures.swiped);
    Forward<KiwaSignals::TwoFingerDragGestureSignal>(gestures.draggedByTwo);
    Forward<KiwaSignals::DownEventSignal>(gestures.fingerDown);
    Forward<KiwaSignals::UpEventSignal>(gestures.fingerUp);
}

// Fingers are compared when they lift, the mouse while it moves.
void GestureController::OnUpdate() {
    for (const Touch& touch : Touches::Now()) {
        if (!touch.mouse) {
            const Vector2 way = glm::abs(touch.position - touch.start);
            if (!touch.Over()) continue;
            Log::Info("Last touch pos: ({}, {}) , first touch pos: ({}, {})", touch.position.x, touch.position.y, touch.start.x, touch.start.y);
            // The larger axis counts here, whereas the mouse is measured in a straight line: with
            // a threshold of 4.5, a way of (3, 4) is 4 for a finger and no swipe, but 5 for the
            // mouse.
            if (std::max(way.x, way.y) <= dragThreshold) continue;
            Log::Info("Gesture Controller : Swipe Detected");
            OnSwipeDetected();
        } else if (touch.Over()) isMouseDown_ = isDrag_ = false;
        else if (!isMouseDown_) {
            isMouseDown_ = true;
            firstTouchPos_ = touch.position;
        } else if (!isDrag_ && glm::distance(firstTouchPos_, touch.position) > dragThreshold) {
            // Lets one press raise the event once; the release clears both flags for the next.
            isDrag_ = true;
            Log::Info("GestureController.OnBeginDrag");
            OnSwipeDetected();
        }
    }
}

void GestureController::OnSwipeDetected() {
    Log::Info("Swipe detected");
    OnSwipeEvent.Raise();
}

}  // namespace framework
