// What scenes and characters find in the game's context.
#include "game/core/game_context.h"
#include "game/core/scene_categories.h"
#include "game/dancers/character_shadow.h"
#include "game/dancers/character_voice.h"
#include "game/dancers/makeup_controller.h"

namespace game {

namespace {

const Singletons<InitUICategoryButtonSignal, InitUICategoryItemButtonSignal, ChangeColorSignal> signals;
const GameBindings characters{[](GameContext& context) {
    context.Share<InitCharacterSignal, RequestAddClothGroupSignal>();
    context.PerWish<KiwaAssetData>().Shared();
    context.PerWish<KiwaUICategoryData>().Shared();
    context.PerWish<KiwaMakeupPaintKit>().Shared();
    context.PerWish<MakeupStepData>().Shared();
    context.Accompany<GameCharacterController, GameAnimtorController>();
    context.Accompany<GameCharacterController, GamePlayerShadowController>();
}};

}  // namespace

}  // namespace game
