#include "engine/scroll_view.h"

#include <algorithm>

#include "engine/events.h"
#include "engine/time.h"

namespace engine {

namespace {
const Registered<ScrollView> scrollView;

// The further it is pulled over its end, the less it follows.
float Stretched(float over, float size) { return (1 - 1 / (std::abs(over) * 0.55f / std::max(size, 1.f) + 1)) * size * (over < 0 ? -1.f : 1.f); }

// Towards `to` as a damped spring goes: no jump in speed, no swing beyond.
float Sprung(float from, float to, float& speed, float time, float delta) {
    const float rate = 2 / std::max(time, 0.0001f), x = rate * delta;
    const float left = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    const float away = from - to, step = (speed + rate * away) * delta;
    speed = (speed - rate * step) * left;
    const float next = to + (away + step) * left;
    if ((to > from) != (next > to)) return next;
    speed = 0;
    return to;
}
}  // namespace

Rect ScrollView::Content() const {
    const Rect rect = content->LocalRect();
    const Vector2 scale(content->Scale());
    const Vector2 at = content->Parent() == object ? Vector2(content->Position()) : Vector2(object->FromWorld(content->WorldPosition()));
    return {at + rect.position * scale, rect.size * scale};
}

float ScrollView::Gap(int axis, float moved) const {
    const Rect view = object->LocalRect(), shown = Content();
    const float low = shown.Min()[axis] + moved, high = shown.Max()[axis] + moved;
    const float viewLow = view.Min()[axis], viewHigh = view.Max()[axis];
    // A content that is smaller than the view stays at the upper left.
    if (shown.size[axis] <= view.size[axis]) return axis == 0 ? viewLow - low : viewHigh - high;
    if (low > viewLow) return viewLow - low;
    if (high < viewHigh) return viewHigh - high;
    return 0;
}

void ScrollView::Shift(Vector2 by) {
    if (by == Vector2(0)) return;
    content->SetPosition(content->Position() + Vector3(by, 0));
    moved.Dispatch();
}

float ScrollView::PositionOf(int axis) const {
    if (!content) return 0;
    const Rect view = object->LocalRect(), shown = Content();
    const float hidden = shown.size[axis] - view.size[axis], before = view.Min()[axis] - shown.Min()[axis];
    if (hidden <= 0.001f) return before > 0.001f ? 1.f : 0.f;
    return before / hidden;
}

void ScrollView::SetPositionOf(int axis, float position) {
    if (!content) return;
    const Rect view = object->LocalRect(), shown = Content();
    const float hidden = std::max(shown.size[axis] - view.size[axis], 0.f);
    Vector2 by(0);
    by[axis] = view.Min()[axis] - position * hidden - shown.Min()[axis];
    if (hidden <= 0) by[axis] = Gap(axis, 0);
    Shift(by);
}

void ScrollView::SetPosition(Vector2 position) {
    SetPositionOf(0, position.x);
    SetPositionOf(1, position.y);
}

void ScrollView::OnDisabled() {
    dragged_ = false;
    Stop();
}

void ScrollView::OnDragReady(PointerEvent&) { Stop(); }

void ScrollView::OnDragBegin(PointerEvent& event) {
    const auto finger = Canvas::PointOn(*object, event.position - event.delta);
    if (!content || !finger) return;
    dragged_ = true;
    fingerFrom_ = *finger;
    contentFrom_ = last_ = Vector2(content->Position());
}

void ScrollView::OnDrag(PointerEvent& event) {
    const auto finger = Canvas::PointOn(*object, event.position);
    if (!dragged_ || !content || !finger) return;
    Vector2 by = contentFrom_ + *finger - fingerFrom_ - Vector2(content->Position());
    for (int axis = 0; axis < 2; ++axis) {
        if (!Moves(axis)) by[axis] = 0;
        else if (movement != Movement::Free) {
            const float gap = Gap(axis, by[axis]);
            by[axis] += gap;
            if (movement == Movement::Elastic) by[axis] -= Stretched(gap, object->Size()[axis]);
        }
    }
    Shift(by);
}

void ScrollView::OnDragEnd(PointerEvent&) { dragged_ = false; }

void ScrollView::OnScroll(PointerEvent& event) {
    if (!content) return;
    Vector2 by = -event.scroll * wheelStep;
    if (!vertical) by = {by.x + event.scroll.y * wheelStep, 0};
    if (!horizontal) by.x = 0;
    for (int axis = 0; axis < 2; ++axis)
        if (Moves(axis)) by[axis] += Gap(axis, by[axis]);
    Shift(by);
}

// Real time: lists also move while the game is paused.
void ScrollView::OnLateUpdate() {
    const float delta = Time::UnscaledDelta();
    if (!content || delta <= 0) return;
    const Vector2 at(content->Position());
    if (dragged_) {
        velocity = glm::mix(velocity, (at - last_) / delta, std::min(delta * 10, 1.f));
        last_ = at;
        return;
    }
    Vector2 by(0);
    for (int axis = 0; axis < 2; ++axis) {
        const float gap = movement == Movement::Free || !Moves(axis) ? 0 : Gap(axis, 0);
        if (std::abs(gap) > 0.01f) {
            if (movement == Movement::Clamped) {
                by[axis] = gap;
                velocity[axis] = 0;
                continue;
            }
            // From very far away it comes in from just outside.
            const float far = std::max(std::abs(gap) - object->Size()[axis], 0.f) * (gap < 0 ? -1.f : 1.f);
            by[axis] = far + Sprung(0, gap - far, velocity[axis], spring, delta);
            if (std::abs(gap - by[axis]) < 0.1f) by[axis] = gap, velocity[axis] = 0;
        } else if (glides && Moves(axis) && velocity[axis] != 0) {
            velocity[axis] *= std::pow(brake, delta);
            if (std::abs(velocity[axis]) < 1) velocity[axis] = 0;
            by[axis] = velocity[axis] * delta;
            if (movement == Movement::Clamped) by[axis] += Gap(axis, by[axis]);
        } else velocity[axis] = 0;
    }
    Shift(by);
}

}  // namespace engine
