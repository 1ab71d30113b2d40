#include "platform/ads/videos.h"

#include "platform/ravix/ravix.h"

namespace framework {

static const Registered<IRewardedAds, QuilmRewardedAdsProvider, IBannerAds, QuilmBannerAdsProvider> registered;

void QuilmRewardedAdsProvider::OnInjected() {
    RavixRewardedAds::ReadyEvent.Add(this, [this](bool ready) { rewardedAdReadySignal->Dispatch(ready); });
}

bool QuilmRewardedAdsProvider::IsAdReady() const { return RavixRewardedAds::IsReady(); }

Promise<bool> QuilmRewardedAdsProvider::ShowAd() {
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

void QuilmRewardedAdsProvider::OnClosed(bool watched) {
    Log::Info("QuilmRewardedAdsProvider.onRewardedAdDidClosedWithResultEvent - Ad watched:{}", watched);
    rewardedAdClosedSignal->Dispatch(watched);
    adClosedPromise_.Resolve(watched);
    adClosedPromise_ = {};
    isAdPlaying_ = false;
}

Promise<> QuilmBannerAdsProvider::Show() {
    Log::Info("QuilmBannerAdsProvider: showing banner ads");
    return showBannersPromise_;
}
Promise<> QuilmBannerAdsProvider::Hide() {
    Log::Info("QuilmBannerAdsProvider: hiding banner ads");
    return hideBannersPromise_;
}

void QuilmBannerAdsProvider::OnStatus(float height) {
    isActive_ = height > 0;
    isShowingBanners_ |= isActive_;
    std::exchange(isActive_ ? showBannersPromise_ : hideBannersPromise_, {}).Resolve();
    if (isActive_) bannerAdsShownSignal->Dispatch();
    else bannerAdsHiddenSignal->Dispatch();
}

}  // namespace framework
