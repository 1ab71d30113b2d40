// How outfits and faces come into the player's record and back: one JSON text a role, all of them written at every change.
#pragma once

#include "game/core/game_record.h"
#include "game/dancers/role_data.h"

namespace game {

std::string ToJsonString(const KiwaCharacterRecordData& record);

// What the current role wears now, with her face.
void SaveOutfit(RoleData& roles, GameRecordStateModel& record, Ids worn);

// At the start of a run: the last role, her face, and the outfits of all roles that have one of their own. Texts that nobody
// can read are left out with a line in the log.
void RestoreOutfits(RoleData& roles, GameRecordStateModel& record);

}  // namespace game
