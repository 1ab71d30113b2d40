/*
 * Enlarges held meshes without scaling the hand: the constructor puts a scaled bone below each
 * hand, and Update exchanges it for the hand in the meshes' bone lists.
 */
#include "game/dancers/larger_in_hand.h"

namespace game {

void LargerInHand::Replace(const Ref<Object>& bone, const Ref<Object>& by) const {
    if (const AssetPointer held = lent_ ? lent_ : she_->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms))
        for (const Ref<SkinnedRenderer>& part : held->targetSMRs)
            if (part) std::ranges::replace(part->bones, bone, by);
}

LargerInHand::LargerInHand(const Ref<GameCharacterController>& she, Vector2 times, AssetPointer lent) : she_(she), lent_(std::move(lent)) {
    for (const auto& [side, wide] : {std::pair<std::string, float>("Bip001 L ", times.x), {"Bip001 R ", times.y}}) {
        const Ref<Object> hand = she->object->FindBelow(side + "Hand"), fingers = she->object->FindBelow(side + "Fingers");
        if (!hand || !fingers) continue;
        const Ref<Object> larger = Object::Create(side + "Larger", hand.Get());
        // A point p ends at f * (1 - wide) + p * wide, which is f again for p = f: with 1.5, -0.5f
        // + 1.5f.
        larger->SetPosition(fingers->Position() * (1 - wide));  // her fist stays in its middle
        larger->SetScale(wide);
        fists_.push_back({hand, larger});
    }
}

LargerInHand::~LargerInHand() {
    for (const Fist& fist : fists_) {
        // The hand goes back into the lists first, so that these meshes do not refer to a
        // destroyed bone.
        if (she_) Replace(fist.larger, fist.hand);
        if (fist.larger) fist.larger->Destroy();
    }
}

void LargerInHand::Update() {
    for (const Fist& fist : fists_) Replace(fist.hand, fist.larger);
}

}  // namespace game
