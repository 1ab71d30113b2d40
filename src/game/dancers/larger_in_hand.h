// What she holds, larger than it is: beside a whole girl, pom-poms for a child's hands are small.
//
// Its parts follow a bone of their own below each hand, which lets them grow round her fist. When this goes, all is as it was.
#pragma once

#include "game/dancers/dressed_character.h"

namespace game {

class LargerInHand {
public:
    LargerInHand(const Ref<GameCharacterController>& she, float times) : LargerInHand(she, Vector2(times)) {}
    // In her left hand and in her right one, which may be empty: 0. What was lent to her is not among what she wears.
    LargerInHand(const Ref<GameCharacterController>& she, Vector2 times, AssetPointer lent = {});
    LargerInHand(const LargerInHand&) = delete;
    ~LargerInHand();
    // For each frame: she may have taken up something else.
    void Update();

private:
    struct Fist {
        Ref<Object> hand, larger;
    };
    void Replace(const Ref<Object>& bone, const Ref<Object>& by) const;
    Ref<GameCharacterController> she_;
    AssetPointer lent_;
    std::vector<Fist> fists_;
};

}  // namespace game
