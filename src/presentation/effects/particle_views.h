// What goes with sparks and steam.
#pragma once

#include "engine/particles.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

// Takes an effect away when its last particle has gone.
class GameParticleItemView : public Component {
public:
    static void Describe(auto&) {}
    void OnUpdate() override;
};

// Plays the sound on its object while the effect is shown, if the player wants to hear music.
class GamePlayParticleSoundView : public GameView {
public:
    static void Describe(auto&) {}
    void OnEnabled() override;
    void OnDisabled() override;

private:
    Inject<SoundManager> soundManager{this};
};

}  // namespace framework
