// What is painted on the player's dancer is kept for the next start of the game, and for a new head.
//
// One file holds the painted part of each layer, point by point. A broken one is a clean face. The record holds the products, for
// shows that are recorded.
#pragma once

#include "game/core/game_record.h"
#include "game/core/scene_categories.h"
#include "game/dancers/makeup_controller.h"

namespace game {

void SaveMakeup(const GameMakeupController& makeup, const SceneCategories& categories, GameRecordStateModel& record);
// On a character whose head was just put on.
void RestoreMakeup(GameMakeupController& makeup, const Object& character, SceneCategories& categories, const GameRecordStateModel& record);
// The mesh that carries lips, lids and cheeks; none while she has no head.
Ref<Object> FaceOf(const Object& character);

}  // namespace game
