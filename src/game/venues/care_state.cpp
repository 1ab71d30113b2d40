#include "game/venues/care_state.h"

#include "game/core/game_context.h"

static const game::Shares<game::CareState> care;
