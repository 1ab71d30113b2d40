#pragma once

#include "game/dancers/dressed_character.h"

namespace game {

// A team has one outfit, but each friend wears it in another of its colours than she who leads: so one finds her at once, and no two friends
// look like twins. Friends whose numbers follow each other never wear the same one.
void WearTeamColours(const GameCharacterController& friendly, int number);

}  // namespace game
