// The face that the spa takes care of: one layer of faults for each step, painted when a visit begins and taken off by the tools.
#pragma once

#include "game/core/game_data.h"
#include "game/dancers/makeup_controller.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

struct GameSpaSetupSignal : Signal<Ref<Object>> {};                   // the face of this character
struct SpaCleanMainPaintSignal : Signal<AssetCategoryType, bool> {};  // a step's faults go at once, or (false) are there again

// Brush, mask and pattern of a kit in one go.
void TakeBrush(KiwaMakeupPaintKit& kit, int layer, const std::shared_ptr<Texture>& brush, float size, const std::shared_ptr<Texture>& pattern,
               KiwaMakeupPattern::FillMode fill = KiwaMakeupPattern::FillMode::CanvasArea);

}  // namespace game
