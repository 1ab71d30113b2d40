#include "presentation/debug/test_suites.h"

#include "engine/device.h"

namespace framework {

using enum TestCaseResultCode;

// What a promise that may fail says to the tester.
static std::function<void(const std::string&)> Failed(const TestResultHandler& show) {
    return [show](const std::string& error) { show(TestCaseResult::Create(Failure, error)); };
}
static std::function<void(bool)> Shown(const TestResultHandler& show) {
    return [show](bool success) { show(TestCaseResult::CreateFromCondition(success, "Successfully shown", "Failed to show")); };
}

void EnergyTestSuite::OnInjected() {
    const auto add = [this](const char* name, auto action) {
        AddTest(
            [action](const TestResultHandler& show) {
                action();
                show(TestCaseResult::Create(Success, "Success!"));
            },
            name);
    };
    add("Consume Energy", [this] { energySystemService->ConsumeEnergy(1); });
    add("Charge Energy", [this] { energySystemService->ChargeEnergy(1, false); });
}

std::vector<TestPrecondition> EventsTestSuite::Needs(bool registered) {
    const TestPrecondition network{[this] { return networkCheck->HasInternetConnection(); }, "No Network Connection"};
    if (registered) return {network, {[this] { return eventSystemService->HaveCurrentEvents(); }, "No Current Events"}};
    return {network,
            {[this] { return eventSystemService->HaveAvailableEvents(); }, "No Available Events"},
            {[this] { return !socialStateModel->GetPlayerName().empty(); }, "Cannot register to an event without a defined player name"}};
}

void EventsTestSuite::AddLeaderboard(const char* title, const char* what,
                                     Promise<EventLeaderboardData> (EventSystemService::*ask)(const std::string&)) {
    AddTest(
        [this, what, ask](const TestResultHandler& show) {
            ((*eventSystemService).*ask)(eventSystemService->GetCurrentEvents().front().id)
                .Then([what, show](const EventLeaderboardData& board) {
                    show(TestCaseResult::Create(Success, fmt::format("{0}\n{1}:{2}\n{3}:{4}", what, "Player Rank:", board.rank,
                                                                     "Leaderboard data:", TextOf(board.leaderboardData))));
                })
                .OnFail(Failed(show));
        },
        title, "", Needs(true));
}

void EventsTestSuite::OnInjected() {
    if (!socialStateModel->GetPlayerName().empty())
        AddTest(
            [this](const TestResultHandler& show) {
                const std::string name = "TestUser" + std::to_string(Random::Int(100, 1000));
                socialStateModel->SetPlayerName(name);
                show(TestCaseResult::Create(Success, "Set player name: " + name));
            },
            "Set Player Name");
    AddTest(
        [this](const TestResultHandler& show) {
            eventSystemService->RegisterToEvent(eventSystemService->GetAvailableEvents().front().id)
                .Then([show](const EventStateData& event) {
                    show(TestCaseResult::Create(
                        Success,
                        fmt::format("[EventSharedData: Id={0}, Score={1}, ProgressionIndex={2}, PlayerName={3}, Bucket={4}, IsConcluded={5}",
                                    event.id, event.score, event.progressionIndex, event.playerName, event.bucket, TextOf(event.isConcluded))));
                })
                .OnFail(Failed(show));
        },
        "Register to Event", "", Needs(false));
    AddLeaderboard("Get top leaderboard", "Got Top leaderboard:", &EventSystemService::GetTopLeaderboard);
    AddLeaderboard("Get neighbors leaderboard", "Got Neighbors leaderboard:", &EventSystemService::GetRankAndNeighbours);
    AddTest([this](const TestResultHandler&) { eventSystemService->UpdateEventScore(eventSystemService->GetCurrentEvents().front().id, 10); },
            "Update Event Score", "", Needs(true));
}

void PublishingTestSuite::OnInjected() {
    using L = ApplicationLocation;
    AddTest(
        [this](const TestResultHandler& show) {
            locationManager->Show(L::AppLoaded).Then([shown = Shown(show)](const LocationResult& result) { shown(result.success); });
        },
        "Show Session Start", "", locationManager->IsReady(L::AppLoaded), "Session Start location is not ready");
    AddTest([this](const TestResultHandler& show) { rewardedAds->ShowAd().Then(Shown(show)); }, "Show Rewarded Ads", "", rewardedAds->IsAdReady(),
            "Rewarded ads are not ready");
    AddTest(
        [this](const TestResultHandler& show) {
            interstitialDoneSignal->AddOnce(this, [shown = Shown(show)](const LocationResult& result) { shown(result.success); });
            requestInterstitialSignal->Dispatch(nullptr);
        },
        "Show Interstitial", "", locationManager->IsReady(L::SceneTransitions), "Scene Transitions location is not ready");
    const bool banners = bannerAds->IsActive();
    AddTest([this](const TestResultHandler& show) { bannerAds->Show().Then([shown = Shown(show)] { shown(true); }); }, "Show Banners", "", banners,
            "Banner ads are not active");
    AddTest([this](const TestResultHandler& show) { bannerAds->Hide().Then([shown = Shown(show)] { shown(true); }); }, "Hide Banners", "", banners,
            "Banner ads are not active");
    AddTest(
        [this](const TestResultHandler& show) {
            show(TestCaseResult::CreateFromCondition(locationManager->IsReady(L::MoreApps), "More Apps Available", "More Apps Unavailable"));
            requestAppShelfSignal->Dispatch();
        },
        "MoreApps", "", locationManager->IsReady(L::MoreApps), "More apps location is not ready");
}

void RequestsTestSuite::OnInjected() {
    AddTest(
        [](const TestResultHandler& show) {
            Log::Info("Dummy test");
            show(TestCaseResult::Create(Success, "Success!"));
        },
        "");
    AddTest(
        [](const TestResultHandler& show) {
            Log::Info("Dummy failing test");
            show(TestCaseResult::Create(Failure, "Failed"));
        },
        "");
}

void SocialTestSuite::OnInjected() {
    const bool online = networkCheck->HasInternetConnection();
    const auto add = [&](const std::string& name, const char* details, auto action) {
        AddTest(
            [details, action](const TestResultHandler& show) {
                action();
                show(TestCaseResult::Create(Inconclusive, details));
            },
            name, "", online, "No network connection");
    };
    add(std::string("Connect to ") + (Device::Platform() == "Android" ? "GooglePlay" : "Game Center"),
        "Expecting user to see native UI notifying of connection", [this] { socialService->Init(); });
    add("Show Leaderboard", "Expecting user to see native UI popup", [this] { socialService->ShowLeaderboard(); });
    add("Show Achievements", "Expecting user to see native UI popup", [this] { socialService->ShowAchievements(); });
}

void StoreTestSuite::OnInjected() {
    AddTest(
        [this](const TestResultHandler& show) {
            show(TestCaseResult::Create(Inconclusive, TextOf(storeManager->AnyItemAvailableToBuy(CurrencyType::AutoDetect))));
        },
        "Any Item Available To Buy", "Returns True/False");
}

void TeamsTestSuite::OnInjected() {
    AddTest(
        [this](const TestResultHandler& show) {
            regionalService->GetCountryName(true)
                .Then([show](const std::string& name) { show(TestCaseResult::Create(Success, "Country name:" + name)); })
                .OnFail(Failed(show));
        },
        "Get Country");
    AddTest(
        [this](const TestResultHandler&) {
            teamSyncService->GetTeamsByName("I").Then([](const std::vector<TeamData>& teams) {
                for (const TeamData& team : teams) Log::Info("{}", ToJson(team));
            });
        },
        "Get Teams by name");
}

}  // namespace framework
