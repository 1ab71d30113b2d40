// Rewarded videos, one at a time, and banners, of which the publisher has none for this game.
#pragma once

#include "engine/inject.h"
#include "platform/ads/publishing.h"

namespace framework {

class QuilmRewardedAdsProvider : public IRewardedAds, public Injectable, public Tracked {
public:
    static void Describe(auto& type) { type.template Base<IRewardedAds>(); }
    void OnInjected() override;
    // All who ask hold the same promise until a video ends. Ask only when one is ready: without it the promise stays open.
    Promise<bool> ShowAd() override;
    bool IsAdReady() const override;
    bool IsAdPlaying() const override { return isAdPlaying_; }

private:
    void OnClosed(bool watched);
    Inject<RewardedAdReadySignal> rewardedAdReadySignal{this};
    Inject<RewardedAdWillShowSignal> rewardedAdWillShowSignal{this};
    Inject<RewardedAdClosedSignal> rewardedAdClosedSignal{this};
    Promise<bool> adClosedPromise_;
    bool isAdPlaying_ = false;
};

class QuilmBannerAdsProvider : public IBannerAds, public Injectable {
public:
    static void Describe(auto& type) { type.template Base<IBannerAds>(); }
    bool IsShowing() const override { return isShowingBanners_; }
    Promise<> Show() override;
    Promise<> Hide() override;
    bool IsAlignedToTop() const override { return false; }
    float GetAdHeight() const override { return 0; }
    float GetAdHeightInPercentage() const override { return 0; }
    bool IsActive() const override { return isActive_; }

    // For a source of banners: the height of the one on the screen, 0 without one.
    void OnStatus(float height);
    void OnModalShown() { bannerAdsWillDisplaySignal->Dispatch(); }
    void OnModalClosed() { bannerAdsClosedSignal->Dispatch(); }

private:
    Inject<BannerAdsShownSignal> bannerAdsShownSignal{this};
    Inject<BannerAdsHiddenSignal> bannerAdsHiddenSignal{this};
    Inject<BannerAdsWillDisplaySignal> bannerAdsWillDisplaySignal{this};
    Inject<BannerAdsClosedSignal> bannerAdsClosedSignal{this};
    Promise<> showBannersPromise_, hideBannersPromise_;
    bool isActive_ = false, isShowingBanners_ = false;
};

}  // namespace framework
