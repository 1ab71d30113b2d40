#include "game/dancers/larger_in_hand.h"

namespace game {

namespace {

void Replace(const GameCharacterController& she, const Ref<Object>& bone, const Ref<Object>& by) {
    if (const AssetPointer held = she.GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms))
        for (const Ref<SkinnedRenderer>& part : held->targetSMRs)
            if (part) std::ranges::replace(part->bones, bone, by);
}

}  // namespace

LargerInHand::LargerInHand(const Ref<GameCharacterController>& she, float times) : she_(she) {
    for (const std::string side : {"Bip001 L ", "Bip001 R "}) {
        const Ref<Object> hand = she->object->FindBelow(side + "Hand"), fingers = she->object->FindBelow(side + "Fingers");
        if (!hand || !fingers) continue;
        const Ref<Object> larger = Object::Create(side + "Larger", hand.Get());
        larger->SetPosition(fingers->Position() * (1 - times));  // her fist stays in its middle
        larger->SetScale(times);
        fists_.push_back({hand, larger});
    }
}

LargerInHand::~LargerInHand() {
    for (const Fist& fist : fists_) {
        if (she_) Replace(*she_, fist.larger, fist.hand);
        if (fist.larger) fist.larger->Destroy();
    }
}

void LargerInHand::Update() {
    for (const Fist& fist : fists_) Replace(*she_, fist.hand, fist.larger);
}

}  // namespace game
