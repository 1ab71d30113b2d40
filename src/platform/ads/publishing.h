// What the publisher offers on a phone: places for its content, rewarded videos, banners.
#pragma once

#include "engine/promise.h"
#include "engine/signal.h"
#include "platform/ads/application_location.h"

namespace framework {

using namespace engine;

struct RequestAppShelfSignal : Signal<> {};
struct RequestBannersSignal : Signal<> {};
struct RequestInterstitialSignal : Signal<const ApplicationLocation*> {};  // none: between two scenes
struct RewardedAdReadySignal : Signal<bool> {};
struct RewardedAdWillShowSignal : Signal<> {};
struct RewardedAdClosedSignal : Signal<bool> {};  // watched
struct BannerAdsShownSignal : Signal<> {};
struct BannerAdsHiddenSignal : Signal<> {};
struct BannerAdsWillDisplaySignal : Signal<> {};
struct BannerAdsClosedSignal : Signal<> {};
struct LocationLoadedSignal : Signal<const LocationResult&> {};
struct LocationShownSignal : Signal<const LocationResult&> {};
struct LocationClosedSignal : Signal<const LocationResult&> {};
struct InterstitialShownSignal : Signal<const LocationResult&> {};
struct InterstitialDoneSignal : Signal<const LocationResult&> {};
struct PauseGameMusicSignal : Signal<bool> {};
struct QuilmSessionStartSignal : Signal<> {};
struct QuilmRestartAppSignal : Signal<> {};

// A request to show one place.
class IPopupHandle {
public:
    virtual ~IPopupHandle() = default;
    virtual Signal<const LocationResult&>& Closed() = 0;
    virtual const ApplicationLocation* Location() const = 0;
    virtual void SetLocation(const ApplicationLocation* location) = 0;
    virtual std::string Name() const = 0;
    virtual void Open(float timeout = -1) = 0;
    virtual void Open(std::function<void(const LocationResult&)> result, float timeout) = 0;
    virtual bool IsReady() const = 0;
    static void Describe(auto&) {}
};

class ILocationManager {
public:
    virtual ~ILocationManager() = default;
    virtual bool IsReady(const ApplicationLocation* location) const = 0;
    virtual bool IsViewVisible() const = 0;
    virtual std::shared_ptr<IPopupHandle> Get(const ApplicationLocation* location) = 0;
    virtual Promise<LocationResult> Show(const ApplicationLocation* location) = 0;
    static void Describe(auto&) {}
};

class IRewardedAds {
public:
    virtual ~IRewardedAds() = default;
    virtual Promise<bool> ShowAd() = 0;  // whether it was watched
    virtual bool IsAdReady() const = 0;
    virtual bool IsAdPlaying() const = 0;
    static void Describe(auto&) {}
};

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
    static void Describe(auto&) {}
};

class IQuilmCoreInitializer {
public:
    virtual ~IQuilmCoreInitializer() = default;
    virtual Promise<> Init() = 0;
    static void Describe(auto&) {}
};

class IQuilmCoreServices {
public:
    virtual ~IQuilmCoreServices() = default;
    virtual bool OnBackPressed() = 0;  // true: a screen of the publisher's took the press
    static void Describe(auto&) {}
};

class ICrashTools {
public:
    virtual ~ICrashTools() = default;
    virtual void AddBreadCrumb(const std::string& text) = 0;
    virtual void ClearAllBreadCrumbs() = 0;
    static void Describe(auto&) {}
};

}  // namespace framework
