/*
 * Looks up the finger bones of both hands once, with a closed rotation for each, and sets these in
 * every late update while at least one part of the held pom-poms is active.
 */
#include "game/dancers/grip.h"

namespace game {

void Grip::OnStart() {
    dancer_ = object->Get<GameCharacterController>();
    for (const float side : {1.f, -1.f}) {
        const std::string name = side > 0 ? "Bip001 L " : "Bip001 R ";
        const auto add = [&](const char* bone, Vector3 axis, float bent) {  // in degrees, from the bone before it
            // The sign of side mirrors the bend: Fingers turn by 58 degrees on the left and by -58
            // on the right.
            joints_.push_back({object->FindBelow(name + bone), glm::angleAxis(glm::radians(side * bent), axis)});
        };
        add("Fingers", {0, 1, 0}, 58);
        add("Tips", {0, 1, 0}, 60);
        add("Pointer", {0, 1, 0}, 62);
        add("Thumb", {1, 0, 0}, 75);
    }
}

void Grip::OnLateUpdate() {
    const AssetPointer held = dancer_ ? dancer_->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms) : nullptr;
    if (!held || std::ranges::none_of(held->targetGameObjs, [](const Ref<Object>& part) { return part && part->Active(); })) return;
    for (const Joint& joint : joints_)
        if (joint.bone) joint.bone->SetRotation(joint.closed);
}

}  // namespace game
