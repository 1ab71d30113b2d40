// The signals of the common buttons, in the game's context.
#include "game/core/game_context.h"
#include "presentation/kit/id_buttons.h"

namespace game {

static const GameBindings buttons{[](GameContext& context) {
    context.Singleton<GameCommonIdButtonSignal>();
    context.Singleton<GameCommonNameButtonSignal>();
    context.Singleton<HandleCommonNameButtonSignal>();
    context.Singleton<ChangeSwitchButtonStatusSignal>();
    context.On<GameUITouchDownAnimationSignal>().Run<GameUITouchDownAnimationCommand>();
    context.On<GameUITouchUpAnimationSignal>().Run<GameUITouchUpAnimationCommand>();
}};

}  // namespace game
