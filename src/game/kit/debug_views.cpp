#include "game/kit/debug_views.h"

#include "game/core/game_context.h"

namespace game {

namespace {
const Registered<GameDebugModifyDataView> gameDebugModifyDataView;
const Registered<GameBuyTestButtonView> gameBuyTestButtonView;
const Registered<TestDebugView> testDebugView;
const GameBindings bindings{[](GameContext& context) { context.Singleton<CloseOrOpenDoor>(); }};
}  // namespace

}  // namespace game
