#include "game/core/dance_step.h"

#include "game/core/game_context.h"

namespace game {

static const GameBindings danceStep{[](GameContext& context) { context.Singleton<ProcessDanceStepSignal>(); }};

}  // namespace game
