#include "game/dancers/character_shadow.h"

namespace game {

static const Registered<GamePlayerShadowController> registered;

void GamePlayerShadowController::OnRegister() {
    if (const std::shared_ptr<Template> shadow = Template::Load(shadowTemplate)) {
        shadowTrans = shadow->Make(object);
        shadowTrans->SetScale(scale);
        for (Object* part : shadowTrans->Children())
            if (const Ref<Object> toe = object->FindBelow(part->Name()); toe && toe != part)
                steps_.push_back(
                    {part->Get<SpriteRenderer>(), toe, object->FindBelow(part->Name().starts_with("Bip001 L") ? "Bip001 L Shin" : "Bip001 R Shin")});
    }
    shadowFlowTrans = object->Child("Bip001");
    GameView::OnRegister();
}

void GamePlayerShadowController::OnLateUpdate() {
    if (!shadowTrans || !shadowFlowTrans) return;
    const Vector3 hips = object->FromWorld(shadowFlowTrans->WorldPosition());
    shadowTrans->SetPosition({hips.x + offsetPos.x, offsetPos.y, hips.z + offsetPos.z});
    for (const auto& [shadow, toe, knee] : steps_) {
        constexpr float Stands = 0.05f, Gone = 0.16f;  // how high her toes are
        Vector3 at = object->FromWorld(toe->WorldPosition());
        if (knee) {  // where she kneels, it lies below her shin
            const Vector3 bent = object->FromWorld(knee->WorldPosition());
            at = glm::mix(at, bent, 0.7f * std::clamp((Gone - bent.y) / (Gone - Stands), 0.f, 1.f));
        }
        shadow->object->SetWorldPosition(object->ToWorld({at.x, offsetPos.y, at.z}));
        shadow->color.a = std::clamp((Gone - at.y) / (Gone - Stands), 0.f, 1.f);
    }
}

}  // namespace game
