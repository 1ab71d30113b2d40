// The publisher's own layer on the phone, one class for each of its modules. Services of the framework speak to it through
// these, and nobody else does.
//
// Before `RavixCore::Setup` every call does nothing and answers neutrally. What fills the screen tells its caller when it
// closes; when it cannot be shown it does so before `Show` returns false.
#pragma once

#include "engine/signal.h"
#include "engine/type.h"
#include "platform/analytics.h"

namespace framework {

using engine::Signal;

class RavixCore {
public:
    static void Setup();                             // once a run
    static bool OnBackPressed();                     // true: one of its screens took the press
    static inline Signal<bool> PauseGameMusicEvent;  // true: pause
    static inline Signal<> OnNewRavixSessionEvent;
};

class RavixAnalytics {
public:
    static constexpr int64_t Flurry = 0, RxAnalytics = 1, DeltaDna = 2, Firebase = 4;
    using Parameters = IAnalyticsService::Parameters;
    static void LogEvent(int64_t targets, const std::string& eventName, const Parameters& parameters, bool timed, bool isInternal);
    static void EndLogEvent(const std::string& eventName, const Parameters& parameters);
    static std::string GetStringValue(const std::string& key);  // set by the publisher from afar
    static inline Signal<bool> OnRemoteFetchCompletedEvent;     // with success
};

class RavixInterstitials {
public:
    static bool IsReady();
    static bool Show(const std::string& location, std::function<void()> onContinueAction);
    static inline Signal<bool> ReadyEvent;
};

class RavixCrossPromotion {
public:
    static bool IsReady();
    static bool Show(const std::string& location, std::function<void()> onContinueAction);
    static inline Signal<bool> ReadyEvent;
};

class RavixPromotion {
public:
    static bool IsReady();
    static bool ShowStand(const std::string& location, std::function<void()> onContinueAction);
    static inline Signal<bool> ReadyEvent;
};

class RavixRewardedAds {
public:
    static bool IsReady();
    static bool Show(const std::string& location, std::function<void(bool watched)> onResultAction);
    static inline Signal<bool> ReadyEvent;
};

class RavixOpenAds {
public:
    static inline Signal<> OnShowingOpenAdsHasFinished;
};

enum class ConsentType { UA, NPA, PA, NE, UNKNOWN };
enum class AudienceMode { NON_CHILDREN, CHILDREN, MIXED_NON_CHILDREN, MIXED_CHILDREN, MIXED_UNKNOWN };

class RavixPrivacySettings {
public:
    static bool Exists();  // in the layer of this phone
    static void ShowPrivacySettings(std::function<void()> action);
    static void SetAge(int years);
    static ConsentType CustomConsentGetConsent();
    static bool ShouldShowAgeGate();
};

class RavixRateUs {
public:
    static void Popup();  // the shop's page of the game, at most once a run
};

// The phone's game service. Without a way to the internet it says so to who asked for it herself.
class RavixSocial {
public:
    static void SignIn(bool force, std::function<void(bool)> onSignInAction);
    static void SignOut(std::function<void()> onSignOutAction);
    static bool IsSignedIn();
    static void SetPlayerScore(int64_t score, const std::string& leaderboardId);
    static void ReportProgress(const std::string& achievementId, double progress);
    static void ShowLeaderboard(const std::string& leaderboardId);
    static void ShowAchievements();
    static void ResetAllAchievements();
};

class RavixCrashTool {
public:
    static void AddBreadCrumb(const std::string& crumb);
    static void ClearAllBreadCrumbs();
};

}  // namespace framework

NAMES(framework::ConsentType, UA, NPA, PA, NE, UNKNOWN)
