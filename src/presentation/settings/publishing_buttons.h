// Buttons to what the publisher offers: more games, and films that are rewarded.
//
//     {"name": "MoreGames", "Image": {...}, "Button": {"onClick": [".:MoreAppsButtonView.OnClick"]}, "MoreAppsButtonView": {}}
#pragma once

#include "core/runtime/server_time.h"
#include "data/models/general_parameters.h"
#include "data/store/rewarded_films.h"
#include "engine/button.h"
#include "platform/ads/locations.h"
#include "platform/ads/videos.h"
#include "platform/phone/sharing.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"
#include "server/connection/network_check.h"

namespace framework {

// Away or grey while there is nothing behind it. It looks a few times after it has come, and whenever that may have changed.
class MoreAppsButtonView : public MainView {
public:
    bool hideIfNotReady = true;
    float checkShowAvailabilityLoopLength = 2;  // seconds between two looks; 0: only one

    static void Describe(auto& type) {
        FIELDS(type, hideIfNotReady, checkShowAvailabilityLoopLength);
        METHODS(type, OnClick);
    }
    void RefreshButtonVisibility();
    void OnClick();
    void OnFocused(bool focused) override { Return(focused); }
    void OnPaused(bool paused) override { Return(!paused); }

protected:
    void OnRegister() override;
    void AddListeners() override { locationClosedSignal->Add<&MoreAppsButtonView::OnLocationClosed>(this); }

private:
    Routine KeepLooking();
    void OnLocationClosed(const LocationResult& result);
    void Return(bool back);
    void SetVisible(bool visible);
    void SetInteractable(bool interactable);

    Inject<RequestAppShelfSignal> requestAppShelfSignal{this};
    Inject<SoundManager> soundManager{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<ILocationManager> locationManager{this};
    Inject<LocationClosedSignal> locationClosedSignal{this};
};

// Offers something for a film. Without a film at hand it is away or grey for good.
class RewardedAdsButtonView : public MainView {
public:
    GameElementType rewardType{};
    std::string key;
    int amount = 1;
    bool hideIfNoVideosAvalable = false;

    static void Describe(auto& type) {
        FIELDS(type, rewardType, key, amount, hideIfNoVideosAvalable);
        METHODS(type, OnClick);
    }
    void OnClick();

protected:
    void OnRegister() override;

private:
    Inject<IRewardedAds> rewardedAds{this};
    Inject<RequestRewardedAdsSignal> requestRewardedAdsSignal{this};
    Inject<SoundManager> soundManager{this};
};

// Asks what time it is whenever the player comes back: a reward may be due.
class RewardButtonView : public GameView {
public:
    void OnPaused(bool paused) override;

private:
    Inject<ServerTime> serverTime{this};
};

class ShareButtonView : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, OnClick); }
    void OnClick();

private:
    Inject<IShareService> shareService{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel{this};
    Inject<NetworkCheck> networkCheck{this};
};

}  // namespace framework
