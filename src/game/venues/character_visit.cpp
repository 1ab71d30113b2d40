#include "game/venues/character_visit.h"

#include "engine/canvas.h"
#include "engine/tween.h"

namespace game {

CharacterVisit::CharacterVisit(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& states, Vector3 place, float scale)
    : she_(dancers.CreateMainCharacter(true)), root_(dancers.mCharacterRootTrans), body_(dancers.mCharacterTrans),
      touch_(body_.object->Get<CapsuleCollider>()), radius_(touch_->radius), height_(touch_->height),
      shadow_(body_.object->Get<GamePlayerShadowController>()), shadowOffset_(shadow_->offsetPos) {
    she_->mIsFaceToCamera = false;  // whoever she turned to before
    for (const Ref<Object>& part : {root_.object, body_.object}) {
        part->SetPosition({0, 0, 0});
        part->SetAngles({0, 0, 0});
    }
    body_.object->SetPosition(place);
    body_.object->SetScale(scale);
    she_->selfAnimator->SetController(states);
}

CharacterVisit::~CharacterVisit() {
    if (!she_) return;
    she_->selfAnimator->SetController(nullptr);
    she_->mIsFaceToCamera = false;
    root_.Restore();
    body_.Restore();
    touch_->radius = radius_;
    touch_->height = height_;
    shadow_->offsetPos = shadowOffset_;
}

void CharacterVisit::Stand::Restore() const {
    Tween::Cancel(object);
    object->SetPosition(place);
    object->SetScale(scale);
    object->SetRotation(rotation);
}

float CharacterVisit::Units(float pixels) {
    return pixels * Canvas::Height / static_cast<float>(std::max(Screen::Height(), 1));
}

void CharacterVisit::Turn(Object& she, float pixels) {
    she.SetRotation(FromAngles({0, -0.5f * Units(pixels), 0}) * she.Rotation());
}

}  // namespace game
