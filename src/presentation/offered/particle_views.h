// What goes with sparks and steam.
#pragma once

#include "core/framework.h"
#include "engine/particles.h"

namespace framework {

// Takes an effect away when its last particle has gone.
class GameParticleItemView : public Component {
public:
    void OnUpdate() override;
};

// Plays the sound on its object while the effect is shown.
class GamePlayParticleSoundView : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;
};

}  // namespace framework
