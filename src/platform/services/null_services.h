// Stand-ins for services that no binding provides: they say so in the log and answer neutrally, so that nobody has to ask
// whether a service is there.
#pragma once

#include "core/logging/core_logger.h"
#include "engine/log.h"
#include "platform/ads/publishing.h"
#include "platform/services/device_services.h"
#include "platform/social/social_services.h"

namespace framework {

// Waits for ever: neither its signal nor a callback is ever called.
class NullPopupHandle : public IPopupHandle {
public:
    // Puts an empty signal in place of the old one before returning it, so listeners added after
    // an earlier call are dropped and do not pile up on a handle that never closes.
    Signal<const LocationResult&>& Closed() override { return closed_ = {}; }
    const ApplicationLocation* Location() const override { return location_; }
    void SetLocation(const ApplicationLocation* location) override { location_ = location; }
    std::string Name() const override { return "Null Popup"; }
    void Open(float) override { Log::Info("NullPopupHandle.Open"); }
    // Drops the callback and goes on to the overload above, so both ways of opening leave the same
    // line in the log.
    void Open(std::function<void(const LocationResult&)>, float timeout) override { Open(timeout); }
    bool IsReady() const override { return false; }

private:
    Signal<const LocationResult&> closed_;
    // Stays null until SetLocation is called; NullLocations::Get does not fill it in. The handle
    // does not own what it points to.
    const ApplicationLocation* location_ = nullptr;
};

// Nothing is ready or visible here, and what Get and Show hand out never completes. Code that must
// go on should ask IsReady first.
class NullLocations : public ILocationManager {
public:
    bool IsReady(const ApplicationLocation*) const override { return false; }
    bool IsViewVisible() const override { return false; }
    // A new handle for each call and never null, so callers can use it without a test. The
    // location asked for is not passed on to it.
    std::shared_ptr<IPopupHandle> Get(const ApplicationLocation*) override { return std::make_shared<NullPopupHandle>(); }
    // Nothing resolves this promise, so whatever a caller chains to it does not run.
    Promise<LocationResult> Show(const ApplicationLocation*) override { return never_; }

private:
    Promise<LocationResult> never_;
};

// Has a video ready that is never watched.
class NullRewardedAds : public IRewardedAds {
public:
    // Resolved before it is returned, so the caller has the answer false without waiting. As
    // IsAdReady says true, callers that ask first do get here.
    Promise<bool> ShowAd() override {
        promise_.Resolve(false);
        return promise_;
    }
    bool IsAdReady() const override { return true; }
    bool IsAdPlaying() const override { return false; }

private:
    Promise<bool> promise_;
};

class NullBannerAds : public IBannerAds {
public:
    // Says it is showing although IsActive says false. Both heights are 0, so a layout that makes
    // room for the banner by its height leaves none.
    bool IsShowing() const override { return true; }
    // A default-made promise, not Promise<>::Done() as in NullQuilmCoreInitializer: nothing here
    // resolves it, and the same holds for Hide.
    Promise<> Show() override { return {}; }
    Promise<> Hide() override { return {}; }
    bool IsAlignedToTop() const override { return false; }
    float GetAdHeight() const override { return 0; }
    float GetAdHeightInPercentage() const override { return 0; }
    bool IsActive() const override { return false; }
};

class NullQuilmCoreInitializer : public IQuilmCoreInitializer {
public:
    // Already done when returned, so a start that waits for it goes on.
    Promise<> Init() override { return Promise<>::Done(); }
};

class NullQuilmCoreServices : public IQuilmCoreServices {
public:
    // False means not taken, so BackButtonService goes on to its own listeners.
    bool OnBackPressed() override { return false; }
};

class NullQuilmCrashTools : public ICrashTools {
public:
    // The crumb goes into the log and is not kept, so there is nothing for ClearAllBreadCrumbs to
    // remove.
    void AddBreadCrumb(const std::string& text) override { Log::Info("NullQuilmCrashTools.AddBreadCrumb: {}", text); }
    void ClearAllBreadCrumbs() override { Log::Info("NullQuilmCrashTools.ClearAllBreadCrumbs"); }
};

class NullAppInfoService : public IAppInfo {
public:
    // None of the three answers is empty, so a test for an empty id does not detect this service.
    std::string ApplicationId() const override { return "NullAppInfoService"; }
    std::string BundleIdentifier() const override { return "NullBundleIdentifier"; }
    std::string BundleVersion() const override { return "0"; }
};

class NullAnalyticsProvider : public IAnalyticsService {
public:
    void LogEvent(const std::string& name, const Parameters&, bool) override { Say("LogEvent", name); }
    // The targets are dropped: both overloads write the same line, and the log does not tell which
    // was called.
    void LogEvent(int64_t, const std::string& name, const Parameters&, bool) override { Say("LogEvent", name); }
    void EndLogEvent(const std::string& name, const Parameters&) override { Say("EndLogEvent", name); }
    void ReviveReport(const std::string& levelConfigId, bool, bool, bool, bool, bool, int, int) override { Say("ReviveReport", levelConfigId); }
    void LevelReport(const std::string& levelConfigId, bool, bool, bool, int) override { Say("LevelReport", levelConfigId); }
    void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string&, int, const std::string&) override {
        // Joined into one text because Say takes a single subject: series "a" and episode "b" are
        // logged as "a,b".
        Say("CinemaReport", seriesId + "," + episodeId);
    }
    void CustomReport(const std::string& endPoint, const std::string& data) override { Say("CustomReport", endPoint + "," + data); }

private:
    static void Say(std::string_view what, std::string_view about) { Log::Info("NullAnalyticsProvider - {} : {}", what, about); }
};

class NullRateUsService : public IRateUsService {
public:
    bool SmallSatisfactionPointReached() override { return Say("SmallSatisfactionPointReached"); }
    bool LargeSatisfactionPointReached() override { return Say("LargeSatisfactionPointReached"); }
    bool ShouldShowRateUs() override { return Say("ShouldShowRateUs"); }
    // Answers without a log line. It has to be true to agree with ShouldShowRateUs, which gets
    // false from Say.
    bool NeverShow() override { return true; }
    void Show(bool) override { Say("Show"); }
    void DialogResultEvent(RateUsDialogResult, bool, bool) override { Log::Info("Obsolete function call"); }
    void SetActive(bool) override { Say("SetActive"); }

private:
    // Returns false so that the three questions above can log and answer in one expression; Show
    // and SetActive ignore the result.
    static bool Say(std::string_view what) {
        Log::Info("NullRateUsService : {}", what);
        return false;
    }
};

class NullShareServiceProvider : public IShareService {
public:
    void Init() override { Log::Info("NullShareServiceProvider - Initialisaion complete"); }
    void ShareWithImage(const std::string&, const std::string&, const std::string&, const std::string&) override {
        Log::Info("NullShareServiceProvider - Sharing an image");
    }
};

class NullNotificationService : public INotificationService {
public:
    // True from the beginning, because Initialize only logs and changes no state.
    bool IsInitialised() const override { return true; }
    bool Initialize() override {
        Log::Info("Init Notification Service");
        return true;
    }
    void PostNotification(const std::string&, const std::string&, int, const std::string&) override { Log::Info("post Notification"); }
    void ScheduleNotification(int64_t, const std::string&, const std::string&, int, const std::string&) override { Log::Info("schedule Notification"); }
    void ScheduleNotificationRepeating(int64_t, int, const std::string&, const std::string&, int, const std::string&) override {
        Log::Info("schedule repeating Notification");
    }
    // The one piece of state in this class. It lasts as long as the object and does not hold back
    // the calls above, which log even when it is false.
    bool NotificationsEnabled() const override { return enabled_; }
    void SetNotificationsEnabled(bool enabled) override { enabled_ = enabled; }
    void CancelNotification(int id) override { Log::Info("cancel Notification id: {}", id); }
    void HideNotification(int id) override { Log::Info("hide Notification id: {}", id); }
    void CancelAllNotifications() override { Log::Info("cancel all Notifications"); }
    void HideAllNotifications() override { Log::Info("hide all Notifications"); }
    // SetBadge keeps nothing, so after SetBadge(3) this still gives 0.
    int GetBadge() const override { return 0; }
    void SetBadge(int) override {}

private:
    bool enabled_ = true;
};

class NullSocialProvider : public ISocialService {
public:
    void SignOut() override { Say("sign out"); }
    void Init() override { Say("init called"); }
    // Changes nothing: IsAuthenticated stays false afterwards, so code must not loop until it
    // turns true.
    void Authenticate() override { Say("authenticate user called"); }
    void ReportProgress(const std::string& achievement, double progress) override { Say(fmt::format("reporting achievement {0}: {1}", achievement, progress)); }
    void ResetAllAchievements() override { Say("resetting achievements"); }
    void SetPlayerScore(const std::string& leaderboard, int64_t score) override { Say(fmt::format("reporting for leaderboard {0}: {1}", leaderboard, score)); }
    void ShowLeaderboard() override { Say("Leaderboard showing"); }
    void ShowAchievements() override { Say("Achievements showing"); }
    bool IsAuthenticated() const override { return false; }
    std::string SocialId() const override { return ""; }

private:
    // The text is passed as an argument and not as the format, so braces in an achievement's name
    // are printed and not parsed.
    static void Say(std::string_view text) { CoreLogger::LogDebug("NullSocialProvider", "{}", text); }
};

class NullSocialNetworkProvider : public ISocialNetworkService {
public:
    // A reference to the member below, valid only as long as this provider lives. No method here
    // fills the account, not even Login.
    const Account& GetAccount() const override { return account_; }
    void Init() override { Say("Init"); }
    void Login() override { Say("Login"); }
    void Logout() override { Say("Logout"); }
    void GetFriendList() override { Say("GetFriendList"); }
    void Publish() override { Say("Publish"); }
    void RequestPhoto(const std::string&, int, int) override { Say("RequestPhoto"); }
    void GetPermissions() override { Say("GetPermissions"); }
    void InviteFriends() override { Say("InviteFriends"); }
    void FacebookNotificationRequest(const std::string&, const std::string&, const std::string&, const std::vector<std::string>&) override {
        // The log shows this word and not the method's name, which matters when searching for the
        // call.
        Say("RecommendToFriends");
    }

private:
    static void Say(std::string_view text) { CoreLogger::LogDebug("NullSocialNetworkProvider", "{}", text); }
    Account account_;
};

}  // namespace framework
