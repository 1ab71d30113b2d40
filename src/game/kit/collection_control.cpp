#include "game/kit/collection_control.h"

#include "engine/resources.h"

namespace game {

static const Registered<GameGarbageCollectControl> gameGarbageCollectControl;

void GameGarbageCollectControl::AddListeners() {
    interstitialShownSignal->Add<&GameGarbageCollectControl::OnInterstitialShown>(this);
    interstitialDoneSignal->Add<&GameGarbageCollectControl::OnInterstitialDone>(this);
    requestRewardedAdsSignal->Add<&GameGarbageCollectControl::OnRewardedAdsShown>(this);
    rewardedAdResultSignal->Add<&GameGarbageCollectControl::OnRewardedAdsClosed>(this);
}

void GameGarbageCollectControl::CollectBetweenScenes(std::string_view what, const LocationResult& result) {
    if (result.location == ApplicationLocation::SceneTransitions) Collect(fmt::format("{} ({})", what, result.location->Name()));
}

void GameGarbageCollectControl::Collect(std::string_view what) {
    Log::Info("GameGarbageCollectControl: {}: collect", what);
    Resources::FreeUnused();
}

}  // namespace game
