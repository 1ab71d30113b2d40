// The trials of the debug panel: one suite for each group of services.
#pragma once

#include "data/store/store_manager.h"
#include "platform/ads/banners.h"
#include "platform/ads/locations.h"
#include "platform/ads/videos.h"
#include "presentation/debug/test_suite.h"
#include "server/liveops/energy_system_service.h"
#include "server/liveops/event_system_service.h"
#include "server/liveops/regional_service.h"
#include "server/liveops/requests_manager.h"
#include "server/liveops/team_sync_service.h"

namespace framework {

class EnergyTestSuite : public TestSuite {
public:
    void OnInjected() override;

private:
    Inject<EnergySystemService> energySystemService{this};
};

class EventsTestSuite : public TestSuite {
public:
    void OnInjected() override;

private:
    void AddLeaderboard(const char* title, const char* what, Promise<EventLeaderboardData> (EventSystemService::*ask)(const std::string&));
    std::vector<TestPrecondition> Needs(bool registered);
    Inject<EventSystemService> eventSystemService{this};
    Inject<SocialStateModel> socialStateModel{this};
    Inject<NetworkCheck> networkCheck{this};
};

class PublishingTestSuite : public TestSuite {
public:
    void OnInjected() override;

private:
    Inject<IRewardedAds> rewardedAds{this};
    Inject<ILocationManager> locationManager{this};
    Inject<IBannerAds> bannerAds{this};
    Inject<RequestAppShelfSignal> requestAppShelfSignal{this};
    Inject<RequestInterstitialSignal> requestInterstitialSignal{this};
    Inject<InterstitialDoneSignal> interstitialDoneSignal{this};
};

class RequestsTestSuite : public TestSuite {
public:
    void OnInjected() override;
};

class SocialTestSuite : public TestSuite {
public:
    void OnInjected() override;

private:
    Inject<ISocialService> socialService{this};
    Inject<NetworkCheck> networkCheck{this};
};

class StoreTestSuite : public TestSuite {
public:
    void OnInjected() override;

private:
    Inject<IStoreManager> storeManager{this};
};

class TeamsTestSuite : public TestSuite {
public:
    void OnInjected() override;

private:
    Inject<RegionalService> regionalService{this};
    Inject<ITeamSyncService> teamSyncService{this};
};

}  // namespace framework
