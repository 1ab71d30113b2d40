/*
 * Moves the object in each late update to the hand given by Take, or midway between two, plus the
 * stem turned by the object's own rotation.
 */
#include "game/dancers/in_hand.h"

namespace game {

static const Registered<InHand> registered;

void InHand::Take(const Object& body, std::string_view side) {
    (side == "L" ? left_ : right_) = body.FindBelow("Bip001 " + std::string(side) + " Fingers");
}

void InHand::OnLateUpdate() {
    if (!left_ && !right_) return;
    const Vector3 one = (left_ ? left_ : right_)->WorldPosition(), other = (right_ ? right_ : left_)->WorldPosition();
    if (left_ && right_) {  // it turns and tilts with them
        // Since ahead is perpendicular to the world's up, it stays level while across tilts with
        // the hands.
        const Vector3 across = glm::normalize(one - other), ahead = glm::normalize(glm::cross(across, Vector3(0, 1, 0)));
        object->SetWorldRotation(glm::quat_cast(glm::mat3(across, glm::cross(ahead, across), ahead)));
    }
    object->SetWorldPosition((one + other) / 2.f + object->WorldRotation() * stem);
}

}  // namespace game
