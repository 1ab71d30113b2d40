// Frees what nobody uses any more whenever advertising covers the game: nobody sees the pause.
#pragma once

#include "data/store/rewarded_films.h"
#include "platform/ads/locations.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// Stands below the game-wide controller, for the whole run.
class GameGarbageCollectControl : public GameView {
protected:
    void AddListeners() override;

private:
    void OnInterstitialShown(const LocationResult& result) { CollectBetweenScenes("OnInterstitialShown", result); }
    void OnInterstitialDone(const LocationResult& result) { CollectBetweenScenes("OnInterstitialDone", result); }
    void OnRewardedAdsShown(const GameElementData&) { Collect("OnRewardedAdsShown "); }
    void OnRewardedAdsClosed(bool, const GameElementData&) { Collect("OnRewardedAdsClosed "); }
    void CollectBetweenScenes(std::string_view what, const LocationResult& result);
    void Collect(std::string_view what);

    Inject<InterstitialShownSignal> interstitialShownSignal{this};
    Inject<InterstitialDoneSignal> interstitialDoneSignal{this};
    Inject<RequestRewardedAdsSignal> requestRewardedAdsSignal{this};
    Inject<RewardedAdResultSignal> rewardedAdResultSignal{this};
};

}  // namespace game
