// Shows on her face where the tool in the player's hand belongs: a string of lights round the lips, the lids, a cheek.
//
//     KiwaSignals::ShowOrHideToolTipSignal.Dispatch(AssetCategoryType::Makeup_Lipstick, true);
#pragma once

#include "game/core/game_data.h"
#include "game/core/scene_categories.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/views/game_view.h"

namespace game {

// The four pictures that cover the whole face; all others sit on a cheek.
bool IsWholeFacePainting(const std::string& product);

}  // namespace game
