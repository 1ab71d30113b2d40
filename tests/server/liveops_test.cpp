// Energy, rewards, events, teams, friends and countdowns, by the game server's clock and answers.
#include "online.h"
#include "platform/social/social_services.h"
#include "server/liveops/energy_system_service.h"
#include "server/liveops/event_system_service.h"
#include "server/liveops/latency_data.h"
#include "server/liveops/match_messages.h"
#include "server/liveops/match_state.h"
#include "server/liveops/relationships.h"
#include "server/liveops/requests_manager.h"
#include "server/liveops/reward_service.h"
#include "server/liveops/reward_state.h"
#include "server/liveops/social_sync.h"
#include "server/liveops/team_sync_service.h"
#include "server/liveops/ticker_service.h"

namespace {

using std::chrono::days, std::chrono::hours, std::chrono::seconds;
constexpr auto Soft = CurrenciesType::soft;

constexpr std::string_view Offline = R"("syncType": "Off")";

class LiveOps : public OnlineGame {
protected:
    LiveOps() { Begin(); }
    void Begin(std::string_view connection = Offline) {
        Open(connection);
        The<ServerTime>().Set("2026-05-01T10:00:00Z");
    }
    static void Skip(seconds time) { The<ServerTime>().SkipTimeForDebug += time; }
    static int Purse(CurrenciesType currency = Soft) { return The<CurrencyStateModel>().GetCurrencyAmount(currency); }
};

TEST_F(LiveOps, EnergyComesBackWithTime) {
    EnergySystemService& energy = The<EnergySystemService>();
    const auto left = [&] { return energy.TimeLeftUntilNextCharge(); };
    EXPECT_TRUE(energy.IsEnergyFull());
    energy.ConsumeEnergy(4);
    EXPECT_EQ(left(), "5:00");
    EXPECT_EQ(energy.EnergyAmount(), 1);  // the first time only starts the clock
    Skip(seconds(70));
    EXPECT_EQ(left(), "3:50");
    Skip(seconds(231));
    EXPECT_EQ(left(), "5:00");
    EXPECT_EQ(energy.EnergyAmount(), 2);
    energy.ConsumeEnergy(3);
    EXPECT_EQ(energy.EnergyAmount(), 2);
    Skip(-hours(2));  // nobody gains by turning the clock
    EXPECT_EQ(left(), "5:00");
    EXPECT_EQ(energy.EnergyAmount(), 2);
    Skip(hours(2));
    EXPECT_EQ(energy.TimeLeftUntilNextCharge([](int time) { return std::to_string(time); }), "300");
    EXPECT_TRUE(energy.IsEnergyFull());
    energy.ChargeEnergy(1, true);
    EXPECT_EQ(energy.EnergyAmount(), energy.MaxEnergy());
}

TEST_F(LiveOps, RewardsComeInOrderAndGrow) {
    RewardService& rewards = The<RewardService>();
    Put("reward_config", "streak", R"({"id": "streak", "rewardType": 1, "delayType": 1, "delays": [1], "rvFactor": 2, "socialFactor": 1.5})");
    for (const int day : {1, 2, 3})
        Put("reward_item_config", fmt::format("day{}", day),
            fmt::format(R"({{"id": "day{0}", "rewards": [{{"type": 0, "key": "soft", "value": {0}}}], "rewardConfigId": "streak", "index": {1},
                            "allowRVFactor": true, "allowSocialFactor": true}})",
                        day, day - 1));
    const int before = Purse();
    EXPECT_EQ(rewards.CollectReward("streak").front().value, 1);
    EXPECT_TRUE(rewards.CollectReward("streak").empty());
    Skip(days(1));
    rewards.ActivateRVFactor("streak");
    EXPECT_EQ(rewards.CollectReward("streak").front().value, 4);
    Skip(days(3));  // two days missed: from the start
    rewards.ActivateSocialFactor("");
    EXPECT_EQ(rewards.CollectReward("streak").front().value, 2);
    EXPECT_EQ(Purse() - before, 7);
    EXPECT_TRUE(rewards.CollectReward("nothing").empty());
}

TEST_F(LiveOps, GiftsComeDayByDay) {
    ServerTime& clock = The<ServerTime>();
    RewardStateModel& rewards = The<RewardStateModel>();
    const auto next = [&] { return rewards.NextReward("gifts")->id; };
    EXPECT_EQ(next(), "gift_1");
    rewards.ClaimReward("gifts", "gift_1");
    rewards.ClaimReward("gifts", "gift_2");
    EXPECT_EQ(next(), "gift_3");
    clock.Set("2026-05-05T10:00:00");  // three whole days until this morning
    EXPECT_EQ(next(), "gift_5");
    clock.Set("2026-05-20T10:00:00");
    EXPECT_EQ(next(), "gift_1");
    rewards.ClaimReward("gifts", "gift_1");
    EXPECT_EQ(rewards.GetRewardHistory("gifts").size(), 1) << "a new round";

    // The clock goes on where it stood, whatever the device says.
    RunFor(30);
    const DateTime before = clock.GetLocalTime();
    Open(Offline);
    EXPECT_GE(The<ServerTime>().GetLocalTime() - before, seconds(0));
    EXPECT_LT(The<ServerTime>().GetLocalTime() - before, seconds(30));
    EXPECT_EQ(DateTime::Parse(The<ServerTime>().GetAsServerString())->ToString(), The<ServerTime>().GetLocalTime().ToString());
    EXPECT_EQ(The<RewardStateModel>().GetLastRewardIndex("gifts"), 0);
}

TEST_F(LiveOps, BoxesAreOpenedOnlyByWhoHasOne) {
    MysteryBoxData opened;
    Tracked ears;
    int times = 0;
    The<MysteryBoxOpenedSignal>().Add(&ears, [&](const MysteryBoxData& box) { opened = box, ++times; });
    ItemConfigData box;
    box.id = "box";
    box.itemType = ItemType::Reward;
    box.itemTypeKey = "surprise_box";
    Put("item_config", "box", ToJson(box));
    const auto open = [&] { The<OpenMysteryBoxSignal>().Dispatch(box); };
    open();
    ExpectLogged("The player has no box : box");
    The<InventoryStateModel>().IncreaseQuantity(GameElementData::CreateItem("box", 2));
    int gems = 0;
    for (int i = 0; i < 2; ++i) {
        const int before = Purse();
        open();
        gems += opened.rewardItemId == "surprise_gem";
        EXPECT_EQ(Purse() - before, opened.rewardItemId == "surprise_gem" ? 0 : 100);
    }
    EXPECT_EQ(times, 2);
    EXPECT_EQ(The<InventoryStateModel>().GetQuantity("box"), 0);
    const int before = Purse();
    The<DoubleUpMysteryBoxSignal>().Dispatch({{GameElementData::CreateCurrency(Soft, 9)}, ""});
    EXPECT_EQ(Purse() - before, 9);
    box.itemTypeKey = "gifts";
    open();
    ExpectLogged("Attempted to collect mystery box using a reward of a different type. Reward Id: gifts");
}

TEST_F(LiveOps, EventsBeginAreWonAndEnd) {
    const auto event = [](const char* id, const char* from, const char* to) {
        Put("event_config", id, fmt::format(R"({{"id": "{}", "startTime": "{}", "endTime": "{}", "levels": ["a"]}})", id, from, to));
    };
    event("gala", "2026-05-02T00:00:00Z", "2026-05-04T00:00:00Z");
    event("ball", "2026-04-30T00:00:00Z", "2026-05-02T12:30:00Z");
    event("past", "2026-04-01T00:00:00Z", "2026-04-02T00:00:00Z");
    EventSystemService& events = The<EventSystemService>();
    std::vector<std::string> ended;
    Tracked ears;
    The<EventEndedSignal>().Add(&ears, [&](const std::string& id) { ended.push_back(id); });
    ASSERT_TRUE(events.HaveAvailableEvents());
    EXPECT_EQ(events.GetAvailableEvents().front().id, "ball");
    EXPECT_FALSE(events.HaveCurrentEvents());
    EXPECT_EQ(events.TimeUntilEventEndsFormatted("ball", "{} days", "{}:{:02}:{:02}"), "1 days");

    The<SocialStateModel>().SetPlayerName("Mia Li");
    RXPrefs::SetValue("playerId", "17");
    Say("events/ball/players/17?playerName=Mia+Li", R"({"id": "ball", "score": 3, "bucket": 5})");
    ASSERT_TRUE(RunUntil(events.RegisterToEvent("ball")));
    events.UpdateEventScore("ball", 2);
    EXPECT_EQ(events.GetCurrentEvents().front().score, 3);
    events.UpdateEventScore("ball", 40);
    Say("events/ball/bucket/5/leaderboard/top", R"({"topLeaderboard": [{"playerId": 4, "rank": 1}, {"playerId": 17, "rank": 2}]})");
    Say("events/ball/bucket/5/leaderboard/neighbors?score=40", R"({"rank": 8, "neighborsLeaderboard": [{"playerId": 17, "rank": 8}]})");
    const auto top = events.GetTopLeaderboard("ball"), near = events.GetRankAndNeighbours("ball");
    ASSERT_TRUE(RunUntil(top) && RunUntil(near));
    EXPECT_EQ(top.Value()->rank * 100 + near.Value()->rank, 208);

    Skip(days(1) + hours(3));
    EXPECT_EQ(events.GetAvailableEvents().front().id, "gala");
    EXPECT_EQ(ended, std::vector<std::string>{"ball"});
    EXPECT_EQ(events.GetEndedEvents().front().id, "ball");
    EXPECT_EQ(events.TimeUntilEventEndsFormatted("ball", "{}", "{}"), "");
    EXPECT_EQ(events.CheckEventState(), EventDispatch::noInternet);
}

TEST_F(LiveOps, TeamsPlayTogether) {
    ITeamSyncService& teams = The<ITeamSyncService>();
    EXPECT_TRUE(teams.UpdateTeamScore(5).Failed());
    EXPECT_TRUE(teams.RefreshTopIds().Failed());
    Say("country", R"({"country": "GB"})");
    Say("teams?query=St", R"([{"id": "1", "score": 7}, {"id": "2"}])");
    Say("teams/2/players", R"({"teamInfo": {"id": "2", "countryId": "FR"}})");
    Say("teams/2/score?score=5", R"({"score": 12})");
    Say("teams/leaderboard?rankChange=True", R"([{"id": "1"}, {"id": "2", "rankChange": 3}])");
    Say("teams/2/top?country=FR", R"({"topTeams": ["1"], "topPlayers": ["8", "9"]})");
    const auto found = teams.GetTeamsByName("St");
    ASSERT_TRUE(RunUntil(found));
    EXPECT_EQ(found.Value()->size(), 2u);
    ASSERT_TRUE(RunUntil(teams.JoinTeam("2")));
    const auto score = teams.UpdateTeamScore(5);
    const auto ranks = teams.CheckRankChanges();
    const auto top = teams.RefreshTopIds();
    ASSERT_TRUE(RunUntil(score) && RunUntil(ranks) && RunUntil(top));
    EXPECT_EQ(*score.Value(), 12);
    EXPECT_EQ(ranks.Value()->teamRank * 10 + ranks.Value()->previousTeamRank, 14);
    EXPECT_EQ(top.Value()->topPlayers.size(), 2u);
    EXPECT_EQ(teams.TimeUntilNextTeamScoreReset(), hours(20));  // at six in the morning
}

TEST_F(LiveOps, FriendsAreFoundThroughTheServer) {
    Say("POST /players/", "{}");
    Say("GET /players/12?", R"({"lastStateUpdate": "2026-05-01T10:00:00Z"})");
    Say("login", R"({"playerId": 12, "token": "t"})");
    Begin(R"("syncType": "OnDemand")");
    SocialSync& sync = The<SocialSync>();
    Say("socialstate", R"({"playerId": "12", "socialState": {"playerName": "Mia"}})");
    SocialConnectData account;
    account.network = SocialNetwork::Facebook;
    account.userId = "f1";
    int completed = 0;
    Tracked ears;
    The<SocialSyncCompletedSignal>().Add(&ears, [&] { ++completed; });
    sync.ConnectToNetwork(account);
    ASSERT_TRUE(RunUntil([&] { return completed == 1; }));
    EXPECT_EQ(The<SocialStateModel>().GetPlayerName(), "Mia");
    EXPECT_EQ(The<SocialStateModel>().GetNetworkUserId(SocialNetwork::Facebook), "f1");
    sync.ConnectToNetwork(account);  // known already: nobody is asked
    EXPECT_EQ(completed, 2);
    EXPECT_EQ(Asked("socialstate").size(), 1u);

    Say("realtionshipsScore/3", R"([{"id": "3", "scores": [{"playerId": "9", "score": 50}]}])");
    sync.RefreshRelationsScores("3");
    ASSERT_TRUE(RunUntil([&] { return !The<RelationshipScoreStateModel>().GetScores("3").empty(); }));
    sync.RefreshRelationsScores("3");
    EXPECT_TRUE(Logged("SocialSync.RefreshRelationsScores - Skipping scores refresh..."));
    sync.RefreshRelationsScores("hall");
    ExpectLogged("cannot get score for a non-numeric level config id. levelConfigId=hall");

    // The account belongs to a player who has been here before.
    Say("socialstate", R"({"playerId": "40"})");
    Say("login", R"({"playerId": 40, "token": "t"})");
    Say("GET /players/40?", R"({"playerData": {}})");
    account.userId = "f2";
    sync.ConnectToNetwork(account);
    ASSERT_TRUE(RunUntil([&] { return RXPrefs::GetValue("playerId", "0") == "40" && !Asked("GET /players/40?").empty(); }));
}

TEST_F(LiveOps, FriendsAreAskedOnce) {
    RXPrefs::SetValue("playerId", "17");
    RequestsManager& requests = The<RequestsManager>();
    EXPECT_EQ(requests.SendRequest({"4", "5"}, RequestType::gift), 2);
    EXPECT_EQ(requests.SendRequest({"4", "6"}, RequestType::gift), 1);
    EXPECT_EQ(requests.SendRequest({"4"}, RequestType::askFor), 1);
}

TEST_F(LiveOps, FriendsAreBeatenAndInvited) {
    for (const auto& [id, score] : {std::pair{"a", 50}, {"b", 120}, {"c", 120}, {"d", 300}}) {
        RelationshipStateData other;
        other.id = other.name = id;
        other.progress.topScore = score;
        if (score > 50) other.socialNetworks = {{SocialNetwork::PlayServices, id}};
        The<GameDB>().SyncSharedState(other);
    }
    The<SyncSharedStateSignal>().Dispatch({RelationshipStateData::GetTableName()});
    const auto next = [] { return The<RelationshipStateModel>().GetNextFriendByScore()->id; };
    The<ProgressStateModel>().ReportScore(100, false);
    EXPECT_EQ(next(), "c");
    The<ProgressStateModel>().ReportScore(400, false);
    EXPECT_EQ(next(), "d");

    struct Network : NullSocialNetworkProvider {
        void FacebookNotificationRequest(const std::string& message, const std::string&, const std::string&,
                                         const std::vector<std::string>& recipients) override {
            sent += message + " " + std::to_string(recipients.size());
        }
        std::string sent;
    } network;
    Context context;
    context.Value<ISocialNetworkService>(&network);
    RequestStateModel requests;
    context.Fill(requests);
    std::vector<std::string> many(300, "b");
    many.push_back("a");  // has no account that could get a note
    EXPECT_TRUE(requests.CreateAppRequest(many, RequestType::gift));
    EXPECT_EQ(network.sent, "A little something for your next show! 300");
    EXPECT_EQ(requests.GetAllSharedState().size(), 301) << "no request overwrites another one";

    const std::string id = requests.GetAllSharedState()[0].id;
    EXPECT_FALSE(requests.HasRequestExpired(id));
    Skip(hours(73));
    EXPECT_TRUE(requests.HasRequestExpired(id));
    EXPECT_EQ(requests.GetStatus(id), RequestStatus::Expired);
    EXPECT_TRUE(requests.CheckRequestStatus("nothing", RequestStatus::Sent));
    ExpectLogged("RequestStateModel: RequestStateData for ID: nothing is does not exist!");

    size_t news = 0;
    Tracked ears;
    The<RequestReceivedSignal>().Add(&ears, [&](const Requests& all) { news = all.size(); });
    The<GameDB>().SaveSharedState("request_state", "new", R"({"id": "new", "sender": "b", "receiver": "0", "type": 1})");
    The<SyncSharedStateSignal>().Dispatch({"request_state"});
    EXPECT_EQ(news, 1u);
}

TEST_F(LiveOps, AMatchKeepsTheBetterResult) {
    MatchStateModel& match = The<MatchStateModel>();
    match.EndMatch(MatchStatus::Won);
    ExpectLogged("Tried to end a match when status isnt Playing or Paused, make sure a match has been started.");
    match.SetLeadingProgressType("stars");
    const int before = Purse();
    const auto play = [&](int stars, int score) {
        match.StartMatchInLevelWithSeed(5, "3");
        match.SetScore(score);
        match.IncreaseProgress("stars", stars);
        match.IncreaseCurrencyEarned(Soft, 10);
        match.EndMatch(MatchStatus::Won);
        return The<LevelStateModel>().GetLevel("3").score;
    };
    EXPECT_EQ(play(2, 900), 900);
    EXPECT_EQ(play(2, 800), 900);
    EXPECT_EQ(play(3, 100), 100);
    ExpectLogged("SyncData will only work when syncType is OnDemand");
    EXPECT_EQ(The<ProgressStateModel>().GetMaxLevel(), 3);
    EXPECT_EQ(The<ProgressStateModel>().GetTopScore(), 900);
    EXPECT_EQ(Purse() - before, 30);
    const auto numbers = [&] {
        match.SetMatchSeed(5);
        return std::pair(match.GetRandValue(0, 1000), match.GetRandValue(0, 1000));
    };
    EXPECT_EQ(numbers(), numbers());
}

TEST_F(LiveOps, CountdownsAndStopwatchesRun) {
    TickerService& ticker = The<TickerService>();
    std::vector<std::string> over;
    Tracked ears;
    The<TimerLoopCompleteSignal>().Add(&ears, [&](const std::string& id) { over.push_back(id); });
    ticker.StartTimer(200'000, "long", false);
    EXPECT_EQ(ticker.TimeInDays("long"), "2D left");
    EXPECT_EQ(ticker.TimerCounter(TickerService::EnergyTimerID), "Full");
    ticker.StartStopwatch("race");
    RunFor(2.5f);
    EXPECT_EQ(ticker.StopwatchCounter("race"), "2.5");
    ticker.StopTimer("long");
    EXPECT_FALSE(ticker.IsTimerRunning(TickerService::Any));

    // By the server's clock while it can be reached.
    PingHere();
    Begin();
    TickerService& again = The<TickerService>();
    The<TimerLoopCompleteSignal>().Add(&ears, [&](const std::string& id) { over.push_back(id); });
    ASSERT_TRUE(RunUntil([&] { return The<NetworkCheck>().HasInternetConnection(); }));
    again.StartTimer(100, "show", true);
    again.StartTimer(100, "once", false);
    RunFor(2);
    Skip(seconds(60));
    RunFor(1.1f);
    EXPECT_EQ(again.TimerCounter("show").substr(0, 3), "0:3");
    Skip(seconds(60));
    RunFor(2.1f);
    EXPECT_EQ(over, (std::vector<std::string>{"show", "once"}));
    EXPECT_TRUE(again.IsTimerRunning("show") && !again.IsTimerRunning("once"));
}

TEST_F(LiveOps, TheInternetComesAndGoes) {
    PingHere();
    Begin();
    NetworkCheck& check = The<NetworkCheck>();
    std::vector<bool> heard;
    Tracked ears;
    The<NetworkConnectionChangedSignal>().Add(&ears, [&](bool connected) { heard.push_back(connected); });
    ASSERT_TRUE(RunUntil([&] { return check.HasInternetConnection(); }));
    check.SetFakeNoConnection(true);
    EXPECT_FALSE(check.HasInternetConnection());
    check.SetFakeNoConnection(false);
    HangUp("ping");
    ASSERT_TRUE(RunUntil([&] { return !check.HasInternetConnection(); }));
    EXPECT_EQ(heard, (std::vector{true, false}));
}

TEST_F(LiveOps, MessagesOfAMatchAreFourBytes) {
    GameOverDto sent, got;
    sent.score = -259;
    EXPECT_EQ(sent.Serialize(), std::string("\xFD\xFE\xFF\xFF", 4));
    EXPECT_TRUE(got.Desserialize(sent.Serialize() + "more"));
    EXPECT_EQ(got.score, -259);
    EXPECT_FALSE(got.Desserialize("abc"));
    EXPECT_EQ(got.score, -259);
    EXPECT_EQ(PingDto().Serialize(), "");

    LatencyData latency;
    for (int i = 0; i < LatencyData::NUM_OF_SAMPLES; ++i) {
        latency.StartSample();
        Frames(i == 4 ? 18 : 6);  // one got stuck
        latency.EndSample();
    }
    EXPECT_TRUE(latency.IsFinished());
    EXPECT_NEAR(latency.CalcLatency(), 0.1f, 0.001f);
}

}  // namespace
