// What goes on in the design of a dance and in the show has changed. The manager of the scene hears it first.
#pragma once

#include "game/core/game_data.h"

namespace game {

struct ProcessDanceStepSignal : Signal<DanceStep> {};

}  // namespace game
