// What the gym shares and nothing stores: how the training goes. Ask for it by `Inject<GymState>`.
#pragma once

#include "engine/type.h"
#include "game/core/room_state.h"

namespace game {

enum class GYMGrade { None = -1, Easy, Normal, Hard };

class GymState : public RoomState<GymState> {
public:
    GYMGrade GymCrtGrade = GYMGrade::None;
    int GYMCombooNum = 0, GYMMaxCombooNum = 0;  // hits in a row now, and the most of this run
    int GYMScoreNum = 0, GYMPerfectNum = 0;
    bool isCanCreateGymBtn = false;  // the exercise under way wants buttons
};

}  // namespace game

NAMES(game::GYMGrade, None, Easy, Normal, Hard)
