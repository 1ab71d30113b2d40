// What the player gets who climbs into a better league. No pop-up of today shows it.
#pragma once

#include <string>
#include <vector>

#include "engine/math.h"

namespace game {

// One reward of a league, as the pop-up shows it.
struct RankUnlockItem {
    std::string iconPath;       // an item of the catalogue, or else a picture or a material
    bool isKiwaAssets = false;  // the former
    engine::Vector3 localScale{1}, localEulr{0};
    bool isMatIcon = false;
};

// Of a league from 1 at the top to 4; the lowest, 5, gives nothing.
const std::vector<RankUnlockItem>& GetRankUnlockItemsByRank(int level);

}  // namespace game
