// What all hubs do with the player's own dancer.
#pragma once

#include "game/dancers/character_factory.h"

namespace game {

// She stands on the stage, can be tapped and has a glow around her, which is given back.
Ref<Object> StandOnStage(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& controller, Vector3 place,
                         Vector3 angles = {0, 0, 0});

}  // namespace game
