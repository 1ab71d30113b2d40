// Brings the gestures of a scene to everybody who listens to the shared signals; and a simple detector of swipes.
#pragma once

#include "core/event.h"
#include "engine/gestures.h"
#include "presentation/views/game_view.h"

namespace framework {

class KiwaTouchGestureController : public GameView {
public:
    bool enableGestures = true;
    static void Describe(auto& type) { FIELDS(type, enableGestures); }

protected:
    void OnRegister() override;

private:
    template <auto& Shared, class Gesture>
    void Forward(Signal<Gesture>& recognised);
    void EnableGestureSignalEvent(bool enable) { enableGestures = enable; }
};

class GestureController : public Component {
public:
    Event<> OnSwipeEvent;
    float dragThreshold = 0.05f;  // in pixels
    static void Describe(auto& type) { FIELDS(type, dragThreshold); }
    void OnUpdate() override;

private:
    void OnSwipeDetected();
    Vector2 firstTouchPos_{0};
    bool isDrag_ = false, isMouseDown_ = false;
};

}  // namespace framework
