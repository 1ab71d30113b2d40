#include "game/offered/debug_views.h"

#include "game/core/game_context.h"

namespace game {

namespace {
const Registered<GameDebugModifyDataView, GameBuyTestButtonView, TestDebugView> registered;
const Singletons<CloseOrOpenDoor> bindings;
}  // namespace

}  // namespace game
