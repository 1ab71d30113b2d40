// The hand that shows where to tap. It points at the middle of its parent from outside: its finger ends at the edge of what is there, which
// stays seen. It comes from the lower right; where the screen ends there, from another side.
#pragma once

#include <optional>

#include "core/framework.h"

namespace game {

using namespace framework;

class PointingHand : public Component {
public:
    float reach = 60;          // from the middle to the edge
    float turn = 0;            // the side that it likes best: so many degrees round from the lower right, against the clock
    bool besideWords = false;  // from the other side it would hide them: then it comes from below

    static void Describe(auto& type) { FIELDS(type, reach, turn, besideWords); }

    void OnEnabled() override { side_.reset(); }
    void OnLateUpdate() override;

private:
    float BestSide() const;
    bool HasRoom(float side) const;

    std::optional<float> side_;
    Vector2 place_{0};
};

}  // namespace game
