// A window on a larger content that follows the finger, glides on and springs back at its ends.
#pragma once

#include "engine/canvas.h"
#include "engine/signal.h"

namespace engine {

// Put a `Mask` beside it. Drags that begin on things in the content are its own, unless those things want them.
class ScrollView : public Component, public Touchable {
public:
    enum class Movement { Elastic, Clamped, Free };

    Ref<Object> content;  // may be taken out and given back
    bool horizontal = false, vertical = true;
    Movement movement = Movement::Elastic;
    bool glides = true;
    float brake = 0.135f;  // what is left of its speed after a second
    float spring = 0.1f;   // seconds, about, until it is back
    float wheelStep = 60;  // units for a step of the mouse's wheel
    Vector2 velocity{0};   // in units a second
    Signal<> moved;

    static void Describe(auto& type) { FIELDS(type, content, horizontal, vertical, movement, glides, brake, spring, touches); }

    // 0 is the left or lower end of the content, 1 the right or upper one. What lies beyond springs back to the end.
    Vector2 Position() const { return {PositionOf(0), PositionOf(1)}; }
    void SetPosition(Vector2 position);
    float HorizontalPosition() const { return PositionOf(0); }
    void SetHorizontalPosition(float position) { SetPositionOf(0, position); }
    float VerticalPosition() const { return PositionOf(1); }
    void SetVerticalPosition(float position) { SetPositionOf(1, position); }
    bool IsDragged() const { return dragged_; }
    void Stop() { velocity = Vector2(0); }

    void OnDisabled() override;
    void OnLateUpdate() override;
    void OnDragReady(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;
    void OnScroll(PointerEvent& event) override;

private:
    bool Moves(int axis) const { return axis == 0 ? horizontal : vertical; }
    // The content's edges, seen from this object's pivot.
    Rect Content() const;
    float PositionOf(int axis) const;
    void SetPositionOf(int axis, float position);
    // How far the content would have to move so that no gap is left.
    float Gap(int axis, float moved) const;
    void Shift(Vector2 by);

    bool dragged_ = false;
    Vector2 fingerFrom_{0}, contentFrom_{0}, last_{0};
};

template <>
struct Names<ScrollView::Movement> {
    static constexpr std::pair<std::string_view, ScrollView::Movement> list[] = {
        {"elastic", ScrollView::Movement::Elastic}, {"clamped", ScrollView::Movement::Clamped}, {"free", ScrollView::Movement::Free}};
};

}  // namespace engine
