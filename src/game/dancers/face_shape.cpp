/*
 * Turns the choices made for a dancer's design into weights of mesh shapes and colours of
 * materials. Three signals of the game data lead to ShapeAll, ShapeOne and ShapeNewItem, which
 * ignore bodies other than their own object and end in SetMorphValue. There the step decides the
 * way: a feature goes to OneOfSix, the figure to SetFat, and a skin colour straight to materials.
 * Items are looked up through Worn at each call, so a change reaches what she has on at that
 * moment.
 */
#include "game/dancers/face_shape.h"

#include "game/dancers/cloth_body.h"

namespace game {

using enum AssetCategoryType;

static const Registered<GameMorphController> registered;

void GameMorphController::AddListeners() {
    gameData->setTargetMorphValueSignal.Add<&GameMorphController::ShapeAll>(this);
    gameData->setTargetMorphValueByIndexSignal.Add<&GameMorphController::ShapeOne>(this);
    gameData->setTargetMorphValueByTypeSignal.Add<&GameMorphController::ShapeNewItem>(this);
}

void GameMorphController::ShapeAll(Ref<Object> body) {
    if (body != object) return;
    for (const auto& [step, index] : roles->designFaceDataDic) SetMorphValue(step, index);
}

void GameMorphController::ShapeOne(Ref<Object> body, DesignFaceStep step, int index) {
    if (body == object) SetMorphValue(step, index);
}

// Lids and lashes lie on the eye that she has.
void GameMorphController::ShapeNewItem(Ref<Object> body, AssetCategoryType category) {
    const bool eyes = category == Basic_Eye || category == Basic_Eyelash || category == Makeup_Eyecolor || category == Makeup_Eyelash;
    // The stored choice is applied again, because a mesh that was just put on has to match the eye
    // shape of the head.
    if (body == object && eyes) SetMorphValue(DesignFaceStep::Eye, roles->DesignFace(DesignFaceStep::Eye));
}

void GameMorphController::SetMorphValue(DesignFaceStep step, int index) {
    // Here index is read as a colour, which only the two skin steps use; for the others it picks a
    // shape or a level.
    const auto paint = [color = RoleData::GetColorByIndex(index)](const std::vector<std::shared_ptr<Material>>& materials) {
        for (const std::shared_ptr<Material>& material : materials) material->SetColor("_Color", color);
    };
    switch (step) {
        case DesignFaceStep::Mouth: OneOfSix(Basic_Head, 0, index); break;
        case DesignFaceStep::Face: OneOfSix(Basic_Head, 6, index); break;
        case DesignFaceStep::Nose: OneOfSix(Basic_Head, 12, index); break;
        case DesignFaceStep::Eye:
            // The head keeps its eye shapes at 18 to 23, while the two items on the eye have
            // theirs from 0.
            OneOfSix(Basic_Head, 18, index);
            OneOfSix(Makeup_Eyecolor, 0, index);
            OneOfSix(Basic_Eyelash, 0, index);
            break;
        case DesignFaceStep::Skin:
            for (const AssetCategoryType category : {Basic_Head, Basic_Body, Basic_EyeShadow})
                if (const AssetPointer item = Worn(category)) paint(item->targetMats);
            break;
        case DesignFaceStep::SkinOther:
            for (const char* const name : {"Sphere", "Sphere1"})
                if (const Ref<Object> thing = Object::Find(name))
                    if (const Ref<Renderer> renderer = thing->Get<Renderer>()) paint(renderer->OwnMaterials());
            break;
        case DesignFaceStep::Fat: SetFat(index); break;
        case DesignFaceStep::Eyecolor:
        case DesignFaceStep::Eyebrow: break;
    }
}

AssetPointer GameMorphController::Worn(AssetCategoryType category) const {
    const Ref<GameCharacterController> dancer = object->Get<GameCharacterController>();
    return dancer ? dancer->GetDressupStatusRef(category) : nullptr;
}

void GameMorphController::OneOfSix(AssetCategoryType category, int first, int index) const {
    const AssetPointer item = Worn(category);
    if (!item || item->targetSMRs.empty()) return;
    // All six are written, so the shape chosen before falls back to 0. Nose with index 2 sets
    // shape 14 to 100 and 12, 13, 15, 16 and 17 to 0.
    for (int i = 0; i < 6; ++i) item->targetSMRs.front()->SetShape(first + i, i == index ? 100.f : 0.f);
}

void GameMorphController::SetFat(int level) const {
    SizeClothBody(*object, static_cast<float>(level) / static_cast<float>(maxFatLevel));
    // With the default limits, level 2 of 5 gives a weight of 40, and SizeClothBody gets 0.4.
    const float weight = minFatValue + (maxFatValue - minFatValue) * static_cast<float>(level) / static_cast<float>(maxFatLevel);
    for (const AssetCategoryType category : {Basic_Body, Dressup_Skirts, Dressup_Top, Dressup_Socks, Dressup_WristBand})
        if (const AssetPointer item = Worn(category))
            for (const Ref<SkinnedRenderer>& renderer : item->targetSMRs) renderer->SetShape(0, weight);
}

}  // namespace game
