// The teams of the ladder, as lists show them.
#pragma once

#include <string>
#include <vector>

namespace game {

struct GameRecordData;

struct RankList {
    std::string playerName;
    int playerShows = 0, playerFans = 0;
    bool isMy = false;
    int videoIndex = 0;  // where a rival's show is found

    // All rivals, most fans first; of two with as many, the one that is stored later.
    static std::vector<RankList> Rivals();
    static RankList Player(const GameRecordData& record);
};

}  // namespace game
