// Her fingers close round what she holds, whatever her clip does with them.
#pragma once

#include "game/dancers/dressed_character.h"

namespace game {

class Grip : public Component {
public:
    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct Joint {
        Ref<Object> bone;
        Quaternion closed;
    };
    Ref<GameCharacterController> dancer_;
    std::vector<Joint> joints_;
};

}  // namespace game
