// Rewarded videos, one at a time.
#pragma once

#include "core/framework.h"
#include "engine/promise.h"
#include "engine/signal.h"

namespace framework {

struct RewardedAdReadySignal : Signal<bool> {};
struct RewardedAdWillShowSignal : Signal<> {};
struct RewardedAdClosedSignal : Signal<bool> {};  // watched

class IRewardedAds {
public:
    virtual ~IRewardedAds() = default;
    virtual Promise<bool> ShowAd() = 0;  // whether it was watched
    virtual bool IsAdReady() const = 0;
    virtual bool IsAdPlaying() const = 0;
};

// Has a video ready that is never watched.
class NullRewardedAds : public IRewardedAds {
public:
    Promise<bool> ShowAd() override {
        promise_.Resolve(false);
        return promise_;
    }
    bool IsAdReady() const override { return true; }
    bool IsAdPlaying() const override { return false; }

private:
    Promise<bool> promise_;
};

}  // namespace framework
