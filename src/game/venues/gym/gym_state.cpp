#include "game/venues/gym/gym_state.h"

#include "game/core/game_context.h"

static const game::Shares<game::GymState> gym;
