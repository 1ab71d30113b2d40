// Banners, of which the publisher has none for this game.
#pragma once

#include "core/framework.h"
#include "engine/inject.h"
#include "engine/promise.h"

namespace framework {

struct RequestBannersSignal : Signal<> {};
// This one and the next come from OnStatus: shown for a height above 0, otherwise hidden. They are
// sent at every report, even if nothing has changed.
struct BannerAdsShownSignal : Signal<> {};
struct BannerAdsHiddenSignal : Signal<> {};
// This one and the next come from OnModalShown and OnModalClosed, independently of OnStatus.
struct BannerAdsWillDisplaySignal : Signal<> {};
struct BannerAdsClosedSignal : Signal<> {};

class IBannerAds {
public:
    virtual ~IBannerAds() = default;
    virtual bool IsShowing() const = 0;
    virtual Promise<> Show() = 0;
    virtual Promise<> Hide() = 0;
    virtual bool IsAlignedToTop() const = 0;
    virtual float GetAdHeight() const = 0;
    virtual float GetAdHeightInPercentage() const = 0;
    virtual bool IsActive() const = 0;
};

class NullBannerAds : public IBannerAds {
public:
    bool IsShowing() const override { return true; }
    Promise<> Show() override { return {}; }
    Promise<> Hide() override { return {}; }
    bool IsAlignedToTop() const override { return false; }
    float GetAdHeight() const override { return 0; }
    float GetAdHeightInPercentage() const override { return 0; }
    bool IsActive() const override { return false; }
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
    // Only passes the news on: isActive_ stays as the last OnStatus left it.
    void OnModalShown() { bannerAdsWillDisplaySignal->Dispatch(); }
    void OnModalClosed() { bannerAdsClosedSignal->Dispatch(); }

private:
    Inject<BannerAdsShownSignal> bannerAdsShownSignal{this};
    Inject<BannerAdsHiddenSignal> bannerAdsHiddenSignal{this};
    Inject<BannerAdsWillDisplaySignal> bannerAdsWillDisplaySignal{this};
    Inject<BannerAdsClosedSignal> bannerAdsClosedSignal{this};
    // Callers who ask for the same thing between two reports share one promise; OnStatus replaces
    // the one it resolves.
    Promise<> showBannersPromise_, hideBannersPromise_;
    bool isActive_ = false, isShowingBanners_ = false;
};

}  // namespace framework
