#include "platform/ads/videos.h"

#include "core/context/main_context.h"
#include "platform/ravix/ravix.h"

namespace framework {

class QuilmRewardedAdsProvider : public IRewardedAds, public Injectable, public Tracked {
public:
    static void Describe(auto& type) { type.template Base<IRewardedAds>(); }
    void OnInjected() override {
        RavixRewardedAds::ReadyEvent.Add(this, [this](bool ready) { rewardedAdReadySignal->Dispatch(ready); });
    }
    // All who ask hold the same promise until a video ends. Ask only when one is ready: without it the promise stays open.
    Promise<bool> ShowAd() override {
        Log::Info("QuilmRewardedAdsProvider.ShowAd");
        if (isAdPlaying_) {
            adClosedPromise_.Fail("Attempted to show a rewarded video while a video is playing");
            return adClosedPromise_;
        }
        isAdPlaying_ = RavixRewardedAds::Show("rv", [self = Ref<QuilmRewardedAdsProvider>(this)](bool watched) {
            if (self) self->OnClosed(watched);
        });
        if (isAdPlaying_) rewardedAdWillShowSignal->Dispatch();
        return adClosedPromise_;
    }
    bool IsAdReady() const override { return RavixRewardedAds::IsReady(); }
    bool IsAdPlaying() const override { return isAdPlaying_; }

private:
    void OnClosed(bool watched) {
        Log::Info("QuilmRewardedAdsProvider.onRewardedAdDidClosedWithResultEvent - Ad watched:{}", watched);
        isAdPlaying_ = false;
        const Promise<bool> waiting = std::exchange(adClosedPromise_, {});  // who hears of it may ask for another one
        rewardedAdClosedSignal->Dispatch(watched);
        waiting.Resolve(watched);
    }
    Inject<RewardedAdReadySignal> rewardedAdReadySignal{this};
    Inject<RewardedAdWillShowSignal> rewardedAdWillShowSignal{this};
    Inject<RewardedAdClosedSignal> rewardedAdClosedSignal{this};
    Promise<bool> adClosedPromise_;
    bool isAdPlaying_ = false;
};

static const Registered<IRewardedAds, QuilmRewardedAdsProvider> registered;
static const BindingGroup signals{
    [](MainContext& context) { context.Share<RewardedAdReadySignal, RewardedAdWillShowSignal, RewardedAdClosedSignal>(); }};

}  // namespace framework
