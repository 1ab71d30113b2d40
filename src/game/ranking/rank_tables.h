// The ladder of a hundred and one rival teams: who they are, how many fans and shows they begin with.
//
// Slot 0 is the bottom of the ladder. A place on it counts from the top.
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

class RankTables {
public:
    static constexpr int Count = 101;
    static int getLevelCount() { return Count; }
    static const char* getPlayerName(int slot);  // of a slot that does not exist: as of the lowest
    static int getLevelNum(int slot);            // fans
    static int getShowlNum(int slot);            // shows; 0 for the topmost

    // What the player gets who climbs into that league, from 1 at the top to 4; the lowest, 5, gives nothing.
    static const std::vector<RankUnlockItem>& GetRankUnlockItemsByRank(int level);
};

}  // namespace game
