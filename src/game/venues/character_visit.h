// She visits a scene: under its state machine, at its place and size. When the visit ends she is as she was found,
// whatever the scene and its fingers did to her.
#pragma once

#include "engine/rays.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/character_shadow.h"

namespace game {

class CharacterVisit {
public:
    CharacterVisit(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& states, Vector3 place = Vector3(0), float scale = 1);
    CharacterVisit(const CharacterVisit&) = delete;
    ~CharacterVisit();

    // Fingers count in units of the interface, so that they do alike on every screen.
    static float Units(float pixels);
    // By a finger that went so many pixels to the right.
    static void Turn(Object& she, float pixels);

private:
    struct Stand {
        Ref<Object> object;
        Vector3 place, scale;
        Quaternion rotation;
        explicit Stand(const Ref<Object>& who) : object(who), place(who->Position()), scale(who->Scale()), rotation(who->Rotation()) {}
        void Restore() const;
    };
    Ref<GameCharacterController> she_;
    Stand root_, body_;
    Ref<CapsuleCollider> touch_;
    float radius_, height_;
    Ref<GamePlayerShadowController> shadow_;
    Vector3 shadowOffset_;
};

}  // namespace game
