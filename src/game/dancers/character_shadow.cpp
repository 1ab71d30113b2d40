#include "game/dancers/character_shadow.h"

namespace game {

static const Registered<GamePlayerShadowController> registered;

void GamePlayerShadowController::OnRegister() {
    if (const std::shared_ptr<Template> shadow = Template::Load(shadowTemplate)) {
        shadowTrans = shadow->Make(object);
        shadowTrans->SetScale(scale);
    }
    shadowFlowTrans = object->Child("Bip001");
    GameView::OnRegister();
}

void GamePlayerShadowController::OnLateUpdate() {
    if (!shadowTrans || !shadowFlowTrans) return;
    const Vector3 hips = object->FromWorld(shadowFlowTrans->WorldPosition());
    shadowTrans->SetPosition({hips.x + offsetPos.x, offsetPos.y, hips.z + offsetPos.z});
}

}  // namespace game
