// Requests to the publisher's services, and what came of them.
#pragma once

#include "data/models/records.h"
#include "platform/ads/publishing.h"

namespace framework {

struct RequestAppShelfSignal : Signal<> {};
struct RequestBannersSignal : Signal<> {};
struct RequestInterstitialSignal : Signal<const ApplicationLocation*> {};  // none: between two scenes
struct RequestRewardedAdsSignal : Signal<const GameElementData&> {};
struct RewardedAdResultSignal : Signal<bool, const GameElementData&> {};   // watched, and what was promised
struct RequestShowAchievementsSignal : Signal<> {};
struct RequestShowLeaderboardSignal : Signal<> {};

}  // namespace framework
