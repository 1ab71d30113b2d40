#include "game/kit/pointing_hand.h"

#include "engine/canvas.h"

namespace game {

static const Registered<PointingHand> registered;

static constexpr float lean = 28;  // as it is drawn

// From what it points at to its wrist.
static Vector2 Along(float side) {
    const float angle = glm::radians(side + lean - 90);
    return {std::cos(angle), std::sin(angle)};
}

void PointingHand::OnLateUpdate() {
    if (object->Parent()->WorldScale().x == 0) return side_.reset();  // hidden: next time it comes anew
    const Vector2 place(Canvas::Above(*object)->Root()->object->FromWorld(object->Parent()->WorldPosition()));
    if (glm::distance(place, std::exchange(place_, place)) > 100) side_.reset();  // back at the beginning of its way
    // On its way it swings round to where there is room.
    const float best = BestSide(), most = 500 * Time::Delta();
    side_ = side_ ? *side_ + std::clamp(std::remainder(best - *side_, 360.f), -most, most) : best;
    object->SetAngles({0, 0, *side_});
    object->SetAnchoredPosition(Along(*side_) * reach);
}

// Near the one that it likes, else near the same from the other side, else wherever there is room.
float PointingHand::BestSide() const {
    const float mirrored = besideWords ? -lean : 180 - 2 * (lean - 90) - turn;
    for (const auto& [liked, far] : {std::pair(turn, 50.f), {mirrored, 50.f}, {turn, 180.f}})
        for (float away = 0; away < far; away += 6)
            for (const float side : {liked - away, liked + away})
                if (HasRoom(side)) return side;
    return turn;
}

bool PointingHand::HasRoom(float side) const {
    constexpr float length = 66, around = 78;  // from the tip to the middle of the hand, and from there to its outline
    const Ref<Canvas> canvas = Canvas::Above(*object)->Root();
    const Vector2 hand = Along(side) * (reach + length);
    const auto onScreen = [&](Vector2 point) { return Vector2(canvas->object->FromWorld(object->Parent()->ToWorld({point.x, point.y, 0}))); };
    const Vector2 place = onScreen(hand), room = canvas->Size() / 2.f - glm::distance(place, onScreen(hand + Vector2(around, 0)));
    return std::abs(place.x) <= room.x && std::abs(place.y) <= room.y;
}

}  // namespace game
