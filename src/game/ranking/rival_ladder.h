// The rivals on this device: made once, each with a whole show of its own; they win fans while the game is closed, and some
// climb past the player to keep the race close.
#pragma once

#include "game/core/game_record.h"
#include "game/core/scene_categories.h"
#include "game/dance/show_record.h"
#include "game/dancers/role_data.h"
#include "game/ranking/my_status.h"
#include "presentation/views/game_view.h"

namespace game {

class RivalLadder : public GameView {
public:
    static void Describe(auto&) {}
    static Ref<RivalLadder> Instance();

    static RecordVideoData CreateRandomVideoData();
    // Led by the girl whom a picture of the ladder shows, from 1 to `Heads`; the first five are on the cards of the vote as well.
    static constexpr int Heads = 50;
    static RecordVideoData CreateShowOf(int team);
    static int TeamOf(const RecordVideoData& rival);
    // Who dances behind the leader: her own friends in the player's shows, others in those of each rival.
    static std::vector<CrewRoleData> CrewOf(const RecordVideoData& show);
    void InitRankPlayerVideoDatas();
    void RefreshRankRecordVideos();
    // After a longer break what a film has opened is closed again.
    void ClearExistRvDatas();
    void RefreshRankDataByLeagueThree();
    void RefreshRankDataByLeagueFour();

    int GetRankPlayerCount() const { return static_cast<int>(gameRecord->Data().rankVideoList.size()); }
    std::string GetRecordVideoStringByIndex(int index) const;
    RecordVideoData GetRecordVideoDataByIndex(int index) const;
    std::string GetRecordVideoDataByShowName(const std::string& name) const;

    // Where the player stands among all: from 0 at the top; and the same as a league of 1..5 and a place of 1..20 in it.
    int GetCurrentRankLevel() const;
    int GetCurrentRealRankLevel() const { return std::clamp(GetCurrentRankLevel(), 0, 99) % 20 + 1; }
    int GetCurrentLeageLevel() const { return std::clamp(GetCurrentRankLevel(), 0, 99) / 20 + 1; }
    // The league of the place that she was last shown.
    int curRankLevel() const { return gameRecord->Data().League(); }
    bool ShowRankUnlockPopup();  // once for each league that she climbs into
    int lastRank = 0;
    std::string curVideoName;  // whose show she has opened from the ladder

    void OnStart() override;
    void OnFocused(bool focused) override;

protected:
    void OnRegister() override;
    Inject<SceneCategories> categories{this};

private:
    void CountBreak();
    std::vector<RecordVideoData> Rivals() const;
    void Store(const std::vector<RecordVideoData>& rivals);

    Inject<GameRecordStateModel> gameRecord{this};
    Inject<CloseRankAndVideoSignal> closeSignal{this};
};

}  // namespace game
