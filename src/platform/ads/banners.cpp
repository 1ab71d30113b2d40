/*
 * Hands out promises for showing and hiding banners, and settles them when a source reports a
 * height through OnStatus.
 */
#include "platform/ads/banners.h"

#include "core/context/main_context.h"

namespace framework {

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
    // A fresh promise is put in place before the old one is resolved, so a callback that calls
    // Show or Hide again gets one that is still open.
    std::exchange(isActive_ ? showBannersPromise_ : hideBannersPromise_, {}).Resolve();
    if (isActive_) bannerAdsShownSignal->Dispatch();
    else bannerAdsHiddenSignal->Dispatch();
}

static const Registered<IBannerAds, QuilmBannerAdsProvider> registered;
static const BindingGroup signals{[](MainContext& context) {
    context.Share<RequestBannersSignal, BannerAdsShownSignal, BannerAdsHiddenSignal, BannerAdsWillDisplaySignal, BannerAdsClosedSignal>();
}};

}  // namespace framework
