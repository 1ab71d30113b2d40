/*
 * Turns the stored rivals, and the player from her record, into the plain rows that the ladder
 * shows.
 */
#include "game/ranking/rank_list.h"

#include "game/core/game_data.h"
#include "game/ranking/rival_ladder.h"

namespace game {

std::vector<RankList> RankList::Rivals() {
    const Ref<RivalLadder> ladder = RivalLadder::Instance();
    std::vector<RankList> teams;
    // Runs backwards so that the stable sort leaves the later stored of two equals first;
    // videoIndex keeps the stored position through the sort.
    for (int i = ladder->GetRankPlayerCount() - 1; i >= 0; --i) {
        const RecordVideoData rival = ladder->GetRecordVideoDataByIndex(i);
        teams.push_back({rival.showName, rival.showTimesIndex, rival.fansNum, false, i});
    }
    std::ranges::stable_sort(teams, std::greater(), &RankList::playerFans);
    return teams;
}

RankList RankList::Player(const GameRecordData& record) {
    return {GameData::Instance().curCharacterName, record.showVideoTotalNum, record.fansValue, true, 0};
}

}  // namespace game
