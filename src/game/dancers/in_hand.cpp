#include "game/dancers/in_hand.h"

namespace game {

static const Registered<InHand> registered;

void InHand::Take(const Object& body, std::string_view side) { hand_ = body.FindBelow("Bip001 " + std::string(side) + " Fingers"); }

void InHand::OnLateUpdate() {
    if (hand_) object->SetWorldPosition(hand_->WorldPosition() + object->Rotation() * stem);
}

}  // namespace game
