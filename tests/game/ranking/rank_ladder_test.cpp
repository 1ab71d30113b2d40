// The ladder as she sees it, and what other screens say about her place.
#include "game/ranking/rank_ladder.h"

#include "engine/events.h"
#include "game/dance/show_state.h"
#include "game/ranking/profile.h"
#include "game/ranking/rank_tables.h"
#include "game/ranking/rival_ladder.h"
#include "game/ranking/small_ranks.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

// Opens the ladder page from the town map and compares its lines with the stored record. Open
// writes her fans and former place first and taps afterwards, because the page takes both from the
// record. The page shows twenty places of a league at a time, so a place modulo 20 gives her line
// in what Lines returns. The reference to the page turns empty when the page is destroyed, which
// is how the tests see that it has closed. Further tests look at the short list, her profile and
// her photo.
class RankLadderTest : public VenueTest {
protected:
    RankLadderTest() {
        Enter(GameSceneID::Map);
        RunFor(5);
    }
    void Open(int fans, int formerPlace) {
        Record().Set(&GameRecordData::fansValue, fans);
        Record().Set(&GameRecordData::rankValue, formerPlace);
        TapLadder();
        ladder = Object::FindAny<RankTemplateView>();
        ASSERT_TRUE(ladder);
    }
    // The click also writes to the log, and it has to be expected here.
    void TapLadder() {
        Tap("Ladder");
        ExpectLogged("OnClickEvent");
    }
    // From the top of the page, as it is seen.
    std::vector<Ref<RankItemView>> Lines() const {
        // Works on a copy, so the page keeps its own order. The height on the page decides, with
        // the greatest y first.
        std::vector<Ref<RankItemView>> lines = ladder->rankLines;
        std::ranges::sort(lines, std::greater(), [](const Ref<RankItemView>& line) { return line->object->Position().y; });
        return lines;
    }
    Ref<RankTemplateView> ladder;
};

TEST_F(RankLadderTest, SheClimbsPastTheTeamsThatSheHasOvertaken) {
    const struct { int fans, former, place; } cases[] = {{150, -1, 94}, {1000, 99, 78}, {5000, 60, 49}, {60000, 45, 0}};
    for (const auto& [fans, former, place] : cases) {
        Open(fans, former);
        // The new place is stored as soon as the page opens, before her line has moved there; the
        // next check finds another team on that line.
        EXPECT_EQ(Record().Data().rankValue, place) << fans;
        EXPECT_FALSE(Lines()[place % 20]->isMy);
        // The climb is over when the line is hers and the shield over the page has gone; a tap on
        // Close before that may not get through.
        ASSERT_TRUE(RunUntil([&] { return Lines()[place % 20]->isMy && !ladder->shieldUIForEffect->ActiveSelf(); })) << fans;
        EXPECT_EQ(Lines()[place % 20]->rankValue, place);
        EXPECT_EQ(std::ranges::count_if(ladder->rankLines, [](const auto& line) { return line->isMy; }), 1);
        // At place 0 there is no line above her.
        if (place > 0) { EXPECT_GT(Lines()[place % 20 - 1]->fansNum, fans); }
        // A team with the same number of fans stands below her, so a tie counts in her favour.
        EXPECT_LE(Lines()[place % 20 + 1]->fansNum, fans);
        Tap("Close");
        EXPECT_TRUE(RunUntil([&] { return !ladder; }));
        EXPECT_FALSE(GameData::Instance().popupIsShow);
        EXPECT_TRUE(Events::Enabled());
    }
}

TEST_F(RankLadderTest, SheDoesNotClimbByLookingAtTheMap) {
    Record().Set(&GameRecordData::fansValue, 1000);
    Record().Set(&GameRecordData::showTimes, 3);
    Enter(GameSceneID::MainScene);
    Enter(GameSceneID::Map);
    RunFor(5);
    TapLadder();
    ladder = Object::FindAny<RankTemplateView>();
    ASSERT_TRUE(ladder);
    EXPECT_TRUE(Lines()[78 % 20]->isMy);
}

// The town map counts from 1, and stores its number in the same place.
TEST_F(RankLadderTest, SheIsSeenWhereSheFellToBelowHerPlaceInTheTown) {
    Record().Set(&GameRecordData::lastRank, 80);
    // 600 fans lie between the 150 that give place 94 and the 1000 that give 78 in the cases of
    // the climb.
    Open(600, 80);
    EXPECT_EQ(Record().Data().Place(), 80);
}

TEST_F(RankLadderTest, AShowIsNewUntilSheWatchesIt) {
    // 5000 fans give place 49, which is also the former place, so no climb gets in the way.
    Open(5000, 49);
    RunFor(1.5f);
    TapWhenReady("Tab0/Trophy");  // a cup opens its league as its stand does
    RunFor(1);
    const Ref<RankItemView> line = ladder->rankLines[14];
    EXPECT_EQ(line->rankValue, 94);
    // Moves the whole grid by the line's own height, so that the line comes into view and can be
    // tapped.
    ladder->rankGride->SetPosition({0, -line->object->Position().y, 0});
    EXPECT_TRUE(line->newTag->ActiveSelf());
    std::string watched;
    GameData::Instance().showVideoPopupSignal.Add(line.Get(), [&](std::shared_ptr<RecordVideoData> show) { watched = show->showName; });
    // Taps find their target by name, so this line gets one that it shares with no other.
    line->object->Rename("Watched");
    Tap("Watched");
    EXPECT_EQ(watched, line->mPlayerName->text);
    const Ref<RivalLadder> all = RivalLadder::Instance();
    // The mark is gone from the ladder's stored data and not just from the line on the page.
    EXPECT_FALSE(FromJson<RecordVideoData>(all->GetRecordVideoDataByShowName(watched)).isNew);
    EXPECT_FALSE(line->newTag->ActiveSelf());
    ASSERT_TRUE(RunUntil([] { return GameData::Instance().isPlayingRecord; }));
    RunFor(1);
    TapWhenReady("Clip/Done");
    ASSERT_TRUE(RunUntil([] { return !ShowState::Instance().videoPopupIsShow; }));
    EXPECT_TRUE(ladder);
}

TEST_F(RankLadderTest, RivalsWaitForWhoeverLooksAtThem) {
    Record().Set(&GameRecordData::showCompleteTimes, 6);
    Open(5000, 49);
    RunFor(2);
    // Losing and regaining focus counts as a break of thirty hours, which would move the rivals at
    // once if the page were not open.
    Engine::SetFocused(false);
    Record().Set(&GameRecordData::CloseAppTime, std::time(nullptr) - 30 * 3600);
    Engine::SetFocused(true);
    ladder->rankLines[1]->Play();
    const Ref<RivalLadder> all = RivalLadder::Instance();
    // Each team on the page can still be found by its name, so a line can play its show.
    for (int team = 0; team < RankTables::Count; ++team) EXPECT_NE(all->GetRecordVideoDataByShowName(RankTables::getPlayerName(team)), "") << team;
    const std::vector<std::string> before = Record().Data().rankVideoList;
    ladder->templateViewDisAppear();
    EXPECT_TRUE(RunUntil([&] { return !ladder; }));
    // The waiting change is made once the page has gone. Comparing inside EXPECT_TRUE keeps the
    // long lists out of the message if it fails.
    EXPECT_TRUE(Record().Data().rankVideoList != before);
}

TEST_F(RankLadderTest, HerOwnLineChangesNameAndPicture) {
    Open(5000, 49);
    RunFor(2);
    const Ref<RankItemView> line = ladder->rankLines[9];
    ASSERT_TRUE(line->isMy);
    line->object->Rename("Own");
    Tap("Own/Name");
    TapWhenReady("HomeEditNameUITemplate(Clone)/Box/Buttons/Ok");
    RunFor(1);
    Tap("Own/Picture");
    EXPECT_TRUE(Arrived(GameSceneID::Home));
    EXPECT_FALSE(GameData::Instance().popupIsShow);
}

TEST_F(RankLadderTest, ClosedWhileItOpensItLeavesTheGameAwake) {
    Open(60000, 45);
    // Back is pressed at once, while the climb from 45 to 0 is still to come and input may be
    // blocked.
    ladder->HandleBackButtonPress();
    EXPECT_TRUE(RunUntil([&] { return !ladder; }));
    EXPECT_TRUE(Record().HasKey("LeagueAchievements_1"));  // although she did not see herself climb
    EXPECT_TRUE(Events::Enabled());
    EXPECT_TRUE(GameMainController::Instance()->GetTouchEnable());
    // A page left half open would keep the ladder from opening again.
    TapLadder();
    EXPECT_TRUE(Object::FindAny<RankTemplateView>());
}

TEST_F(RankLadderTest, ShortListsShowHerAmongHerNeighbours) {
    const auto list = Template::Load("UITemplates/MiniRank")->Make(Object::Find("Screen").Get())->GetBelow<MiniRankControl>();
    // The list has three lines, and own is the index of hers: the first with nobody ahead, the
    // last with nobody behind, otherwise the middle one.
    const struct {
        int fans, own;
        const char *first, *last;
    } cases[] = {{60000, 0, "", "Color Craze"}, {4723, 1, "Deco Dawns", "Bees Knees"}, {0, 2, "Shenanigans", ""}};
    for (const auto& [fans, own, first, last] : cases) {
        Record().Set(&GameRecordData::fansValue, fans);
        // The list is told to look again; the test does not open it anew for each case.
        GameData::Instance().refreshRankUISignal.Dispatch();
        EXPECT_EQ(list->itemsControl[own]->name->text, GameData::Instance().curCharacterName) << fans;
        for (const auto& [line, team] : {std::pair(0, first), {2, last}})
            if (*team) { EXPECT_EQ(list->itemsControl[line]->name->text, team) << fans; }
    }
}

TEST_F(RankLadderTest, HerHeadTellsAllAboutHer) {
    Record().Set(&GameRecordData::rankValue, 45);
    Enter(GameSceneID::MainScene);
    TapWhenReady("Me");
    const Ref<GameProfilePopupView> profile = Object::FindAny<GameProfilePopupView>();
    ASSERT_TRUE(profile);
    RunFor(1);
    // Place 45 lies in league 3, whose name this is.
    EXPECT_EQ(profile->rankText->text, "Shooting Stars");
    EXPECT_EQ(profile->styleLevelText->text, "LV.1");
    GameData::Instance().curCharacterName = "WWWWWWWWWWWW";  // no name is longer
    KiwaSignals::KiwaCharacterNameChangeSingal.Dispatch();
    EXPECT_EQ(profile->characterNameText->text, "WWWWWWWWWWWW");
    // One box around all twelve letters means that even the widest name stays on one line.
    EXPECT_EQ(profile->characterNameText->Boxes(0, 12).size(), 1u);
    Tap("GameProfileUIPopup(Clone)/Box/Close");
    EXPECT_TRUE(RunUntil([&] { return !profile; }));

    Object::FindAny<GameMainSceneManager>()->SelectCharacter();  // among the venues it is the way home
    RunFor(4);
    Tap("Me");
    EXPECT_TRUE(Arrived(GameSceneID::Home));
}

TEST(Photo, HasNothingBehindHer) {
    using Photo = CharacterInfoBarHeadImageControl;
    // The same point is taken before black and before white. If it differs by the full 255, only
    // the background is seen there and nothing remains.
    EXPECT_EQ(Photo::Unblend({0, 0, 0, 255}, {255, 255, 255, 255}), Pixel());
    EXPECT_EQ(Photo::Unblend({200, 100, 50, 255}, {200, 100, 50, 255}), Pixel(200, 100, 50, 255));
    // 227 - 100 = 127, so the opacity is 255 - 127 = 128. The colour is scaled back by 255 / 128:
    // 100 becomes 199, 50 becomes 99 and 20 becomes 39, rounded down.
    EXPECT_EQ(Photo::Unblend({100, 50, 20, 255}, {227, 177, 147, 255}), Pixel(199, 99, 39, 128));  // a soft edge
}

}  // namespace
