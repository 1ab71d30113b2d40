#include "game/ranking/rank_list.h"

#include "game/core/main_controller.h"

namespace game {

std::vector<RankList> RankList::Rivals() {
    const Ref<GameMainController> ladder = GameMainController::Instance();
    std::vector<RankList> teams;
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

// The town map counts from 1, stores that, too, and keeps it in `lastRank`.
int RankList::PlaceOf(const GameRecordData& record) {
    return record.rankValue > 0 && record.rankValue == record.lastRank ? record.rankValue - 1 : record.rankValue;
}

}  // namespace game
