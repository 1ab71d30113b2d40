#include "game/dance/gym_state.h"

#include "game/core/game_context.h"

static const game::Shares<game::GymState> gym;
