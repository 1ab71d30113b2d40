#include "game/offered/debug_views.h"

#include "game/core/game_context.h"

namespace game {

namespace {
const Registered<GameDebugModifyDataView> gameDebugModifyDataView;
const Registered<GameBuyTestButtonView> gameBuyTestButtonView;
const Registered<TestDebugView> testDebugView;
const Singletons<CloseOrOpenDoor> bindings;
}  // namespace

}  // namespace game
