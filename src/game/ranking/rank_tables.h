// The ladder of a hundred and one rival teams: who they are, how many fans and shows they begin with.
//
// Slot 0 is the bottom of the ladder. A place on it counts from the top.
#pragma once

namespace game {

class RankTables {
public:
    static constexpr int Count = 101;
    static int getLevelCount() { return Count; }
    static const char* getPlayerName(int slot);  // of a slot that does not exist: as of the lowest
    static int getLevelNum(int slot);            // fans
    static int getShowlNum(int slot);            // shows; 0 for the topmost
};

}  // namespace game
