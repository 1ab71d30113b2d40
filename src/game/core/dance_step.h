// What goes on in the show and in the design of its dance. When it changes, the manager of the scene hears it first.
#pragma once

#include "engine/signal.h"
#include "engine/type.h"

namespace game {

enum class DanceStep : int { None, Start, DesignStage, DesignDance, PlayDance, Finished, ShowFinalScore, ViewVideo, Replay };

struct ProcessDanceStepSignal : engine::Signal<DanceStep> {};

}  // namespace game

NAMES(game::DanceStep, None, Start, DesignStage, DesignDance, PlayDance, Finished, ShowFinalScore, ViewVideo, Replay)
