#include "game/dancers/character_shadow.h"

namespace game {

static const Registered<GamePlayerShadowController> registered;

void GamePlayerShadowController::OnRegister() {
    if (const std::shared_ptr<Template> shadow = Template::Load(shadowTemplate)) {
        shadowTrans = shadow->Make(object);
        shadowTrans->SetScale(scale);
        for (Object* part : shadowTrans->Children())
            if (const Ref<Object> toe = object->FindBelow(part->Name()); toe && toe != part) steps_.emplace_back(part->Get<SpriteRenderer>(), toe);
    }
    shadowFlowTrans = object->Child("Bip001");
    GameView::OnRegister();
}

void GamePlayerShadowController::OnLateUpdate() {
    if (!shadowTrans || !shadowFlowTrans) return;
    const Vector3 hips = object->FromWorld(shadowFlowTrans->WorldPosition());
    shadowTrans->SetPosition({hips.x + offsetPos.x, offsetPos.y, hips.z + offsetPos.z});
    for (const auto& [shadow, toe] : steps_) {
        constexpr float Stands = 0.04f, Gone = 0.16f;  // how high her toes are
        const Vector3 at = object->FromWorld(toe->WorldPosition());
        shadow->object->SetWorldPosition(object->ToWorld({at.x, offsetPos.y, at.z}));
        shadow->color.a = std::clamp((Gone - at.y) / (Gone - Stands), 0.f, 1.f);
    }
}

}  // namespace game
