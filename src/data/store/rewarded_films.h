// Something is promised for watching a film. Whoever asks is answered once, and only who watched to the end gets it.
#pragma once

#include "data/models/records.h"
#include "engine/signal.h"

namespace framework {

struct RequestRewardedAdsSignal : Signal<const GameElementData&> {};
struct RewardedAdResultSignal : Signal<bool, const GameElementData&> {};  // watched, and what was promised

}  // namespace framework
