// A hundred and one rival teams, who go on dancing while the game is closed.
#include <filesystem>

#include "engine/levels.h"
#include "engine/window.h"
#include "game/dance/show_record.h"
#include "game/kit/main_controller.h"
#include "game/ranking/rank_tables.h"
#include "game/ranking/rival_ladder.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "scenes/catalogue/catalogue.h"

using namespace game;

namespace {

// Checks the rival teams behind the ranking: their first state, the crews made for them, and how
// they move during a break. Begin passes through the cover page so that the game's controller
// exists, then loads an empty level and takes hold of the ladder, so it must run again after a
// restart. The tests change the stored record, call the ladder, and compare what it gives back.
// Fans is the usual measure of whether the rivals have moved.
class Ladder : public GameTest {
protected:
    Ladder() { Begin(); }
    void Begin() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        Levels::Load("Empty");
        Frames(2);
        all = RivalLadder::Instance();
    }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    // Sorted, so that two calls can be compared whatever the order of the teams, and because
    // set_intersection needs sorted ranges.
    std::vector<int> Fans() const {
        std::vector<int> fans;
        for (int i = 0; i < all->GetRankPlayerCount(); ++i) fans.push_back(all->GetRecordVideoDataByIndex(i).fansNum);
        std::ranges::sort(fans);
        return fans;
    }
    Ref<RivalLadder> all;
};

TEST_F(Ladder, StandsAtTheFirstStartAndPlacesThePlayer) {
    ASSERT_EQ(all->GetRankPlayerCount(), 101);
    // Indexes run from the weakest team to the strongest, so the last of the 101 is the top.
    const RecordVideoData top = all->GetRecordVideoDataByIndex(100);
    EXPECT_EQ(top.showName, "Dance Heart");
    EXPECT_EQ(top.showTimesIndex, 295);
    EXPECT_EQ(top.fansNum, 51810);
    EXPECT_EQ(top.avatarImage, "50head/head_1");
    EXPECT_EQ(top.animOrderIndex.size(), 4u);
    EXPECT_EQ(top.morphData.size(), 5u);
    // A place is the number of rivals ahead of her: 0 fans leave 101 ahead, 82 fans leave 100, and
    // 60000 leave none. Leagues run the other way from what one may expect, with 5 the lowest and
    // 1 the highest.
    for (const auto& [fans, place, league] : {std::tuple(0, 101, 5), {82, 100, 5}, {60000, 0, 1}, {4723, 51, 3}}) {
        Record().Set(&GameRecordData::fansValue, fans);
        EXPECT_EQ(all->GetCurrentRankLevel(), place) << fans;
        EXPECT_EQ(all->GetCurrentLeageLevel(), league) << fans;
    }
}

// Who votes on a dance must not think that it is her own team.
TEST_F(Ladder, NobodyInARivalsTeamLooksLikeHerFriends) {
    // Reduces a crew to pairs of hair style and hair colour. The search runs from the end, so the
    // last hair in the list counts, and the part after the last underscore is cut off: hair_002_1
    // becomes hair_002.
    const auto looks = [](const std::vector<CrewRoleData>& crew) {
        std::set<std::pair<std::string, std::string>> all;
        for (const CrewRoleData& one : crew) {
            const auto hair =
                std::ranges::find_if(one.allCloths.rbegin(), one.allCloths.rend(), [](const std::string& id) { return id.find("hair_") != id.npos; });
            all.emplace(hair->substr(0, hair->rfind('_')), one.hairColor ? ToJson(*one.hairColor) : "");
        }
        return all;
    };
    RecordVideoData hers;
    hers.isMy = true;
    // With isMy set, CrewOf gives the player's own friends instead of a crew made up for a rival.
    const auto friends = looks(RivalLadder::CrewOf(hers));
    ASSERT_EQ(friends, looks(RoleData::Instance().crewGroupsList.front()));
    for (int team = 1; team <= RivalLadder::Heads; ++team) {
        const auto others = looks(RivalLadder::CrewOf(RivalLadder::CreateShowOf(team)));
        EXPECT_EQ(others, looks(RivalLadder::CrewOf(RivalLadder::CreateShowOf(team)))) << "the same in each film of team " << team;
        // Equal pairs fall together in a set, so a size of five also means that no two in the crew
        // look alike.
        EXPECT_EQ(others.size(), 5u) << team;
        for (const auto& one : others) EXPECT_FALSE(friends.contains(one)) << team << " " << one.first;
    }
    RecordVideoData damaged;
    // The number in the picture's name is outside 1 to Heads, and a full crew of five must still
    // come out.
    damaged.avatarImage = "50head/head_-7";
    EXPECT_EQ(looks(RivalLadder::CrewOf(damaged)).size(), 5u);
}

TEST_F(Ladder, BoysDanceInManyTeamsInClothesThatTheShopHas) {
    int mixed = 0;
    for (int team = 1; team <= RivalLadder::Heads; ++team) {
        const std::vector<CrewRoleData> crew = RivalLadder::CrewOf(RivalLadder::CreateShowOf(team));
        // Counts the teams with exactly two boys; the comparison adds 1 or 0.
        mixed += std::ranges::count(crew, false, &CrewRoleData::isGirl) == 2;
        for (const CrewRoleData& one : crew)
            for (const std::string& id : one.allCloths)
                EXPECT_TRUE(KiwaAssetsManager::instance()->GetKiwaAssetsHolderById(id)) << id << " in team " << team;
    }
    EXPECT_GE(mixed, 20);
}

TEST_F(Ladder, GirlsInARivalsTeamWearTheSocksOfHerWhoLeads) {
    const auto socks = [](const Ids& worn) {
        const auto found = std::ranges::find_if(worn, [](const std::string& id) { return id.starts_with("socks"); });
        return found == worn.end() ? "" : *found;
    };
    std::set<std::string> seen;
    for (int team = 1; team <= RivalLadder::Heads; ++team) {
        const RecordVideoData show = RivalLadder::CreateShowOf(team);
        seen.insert(socks(show.allCloths));
        // If the leader has no socks, the girls must have none either. Boys are expected without
        // socks in each team.
        for (const CrewRoleData& one : RivalLadder::CrewOf(show)) EXPECT_EQ(socks(one.allCloths), one.isGirl ? socks(show.allCloths) : "") << team;
    }
    // Those without socks give one common answer, which counts as a kind of its own.
    EXPECT_GE(seen.size(), 3u);  // and some wear boots
}

TEST_F(Ladder, ARivalWhoCannotBeReadBeginsAnew) {
    std::vector<std::string> stored = Record().Data().rankVideoList;
    const std::vector<int> before = Fans();
    // One entry of the stored list can no longer be read. The place must still come out as 101,
    // and InitRankPlayerVideoDatas must put the team back with the number of fans it had at first.
    stored[5] = "garbage";
    Record().Set(&GameRecordData::rankVideoList, stored);
    EXPECT_EQ(all->GetCurrentRankLevel(), 101);
    all->InitRankPlayerVideoDatas();
    EXPECT_EQ(Fans(), before);
    EXPECT_NE(all->GetRecordVideoDataByShowName(RankTables::getPlayerName(5)), "");
}

TEST_F(Ladder, MovesWhileTheGameIsClosed) {
    const std::vector<int> before = Fans();
    // Pretends that the game was closed thirty hours ago.
    Record().Set(&GameRecordData::CloseAppTime, std::time(nullptr) - 30 * 3600);
    all->RefreshRankRecordVideos();
    EXPECT_EQ(Fans(), before);  // not before the player belongs to it
    // A stored place and some completed shows make her part of the ladder; the same call that
    // changed nothing before now moves the rivals.
    Record().Set(&GameRecordData::rankValue, 50);
    Record().Set(&GameRecordData::showCompleteTimes, 5);
    all->RefreshRankRecordVideos();
    std::vector<int> kept;
    std::ranges::set_intersection(before, Fans(), std::back_inserter(kept));
    // 86 or 87 of the 101 numbers are found again, so a break of this length changes 14 or 15 of
    // them.
    EXPECT_GE(kept.size(), 86u);
    EXPECT_LE(kept.size(), 87u);
}

// A phone may end the game before it can say when.
TEST_F(Ladder, CountsABreakOnceAlsoWhenTheGameIsKilledAfterIt) {
    Record().Set(&GameRecordData::rankValue, 50);
    Record().Set(&GameRecordData::showCompleteTimes, 5);
    const std::vector<int> before = Fans();
    Tell(SDL_APP_WILLENTERBACKGROUND);
    Frames();
    // Going to the background has stored the time. It is moved back thirty hours, which stands for
    // a long sleep.
    Record().Set(&GameRecordData::CloseAppTime, Record().Data().CloseAppTime - 30 * 3600);
    // If this late event stored the time again, the thirty hours would be lost and the rivals
    // would stand still.
    Tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);  // it slept before it heard of this
    Tell(SDL_APP_DIDENTERFOREGROUND);
    Tell(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    Frames();
    const std::vector<int> after = Fans();
    EXPECT_NE(after, before);
    Frames();
    std::filesystem::create_directories(folder + "/left");
    // The copy is taken while the game still runs, so it holds just what was written by now and
    // nothing that an orderly end might add.
    std::filesystem::copy(folder + "/DB", folder + "/left/DB", std::filesystem::copy_options::recursive);
    options.data = folder + "/left";
    Start();
    Begin();
    // Had the break been left in the stored data, this start would count it a second time and the
    // numbers would differ from those before.
    EXPECT_EQ(Fans(), after);
}

TEST_F(Ladder, ALeagueIsCelebratedOnce) {
    Record().SetData("RankUnlockKey", 4);
    // Place 45 belongs to league 3, one better than the stored 4, so there is something to
    // celebrate.
    Record().Set(&GameRecordData::rankValue, 45);
    all->ShowRankUnlockPopup();
    EXPECT_EQ(all->lastRank, 4);
    EXPECT_EQ(Record().GetInt("RankUnlockKey"), 3);
    // Cleared, so that a second celebration would show by changing it.
    all->lastRank = 0;
    EXPECT_FALSE(all->ShowRankUnlockPopup());
    EXPECT_EQ(all->lastRank, 0);
}

}  // namespace
