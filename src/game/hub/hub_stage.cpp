#include "game/hub/hub_stage.h"

#include "engine/rays.h"

namespace game {

Ref<Object> StandOnStage(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& controller, Vector3 place, Vector3 angles) {
    const Ref<GameCharacterController> she = dancers.CreateMainCharacter(true);
    dancers.mCharacterRootTrans->SetPosition({0, 0, 0});
    const Ref<Object> body = dancers.mCharacterTrans;
    body->SetScale(1);
    body->SetPosition(place);
    body->SetAngles(angles);
    she->selfAnimator->SetController(controller);
    if (const auto touch = body->Get<Collider>()) touch->SetEnabled(true);
    const std::shared_ptr<Template> glow = Template::Load("MainScene/RoleEffect");
    const Ref<Object> made = glow ? glow->Make(body.Get()) : Ref<Object>();
    if (made) made->SetScale(1.3f);
    return made;
}

}  // namespace game
