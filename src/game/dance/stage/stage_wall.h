// A picture behind the stage that goes with the camera as if it stood there, so that it belongs to the floor. It always fills the screen.
// The floor is polished: the picture lies mirrored in it.
#pragma once

#include "core/framework.h"

namespace game {

using namespace framework;

class StageWall : public Component {
public:
    // Where its floor begins, from its middle. Where steps hide that, it may stand lower, and more of what hangs there is seen.
    float foot = -136;
    std::string whileDancing;  // its picture behind a team, if it has another one for that
    static void Describe(auto& type) { FIELDS(type, whileDancing); }
    void LightTeam(bool dances);
    void OnLateUpdate() override;
};

}  // namespace game
