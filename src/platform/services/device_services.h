// Small services around the application: its own facts, analytics, rating, sharing, notifications.
#pragma once

#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace framework {

class IAppInfo {
public:
    // Virtual, so that deleting through the interface also destroys the implementing object.
    virtual ~IAppInfo() = default;
    virtual std::string ApplicationId() const = 0;
    virtual std::string BundleIdentifier() const = 0;
    virtual std::string BundleVersion() const = 0;
    // Accepts a description of whatever type and adds nothing to it, as the interface has no base
    // to declare.
    static void Describe(auto&) {}
};

// Reports for the game server.
class IHerixAnalyticsProvider {
public:
    virtual ~IHerixAnalyticsProvider() = default;
    // Five flags in a row and then two ints: swapped arguments still compile, so a caller has to
    // keep this order with care.
    virtual void ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable, bool videoUsed, bool lifeUsed, bool iapBuy,
                              int reviveCounter, int popupType) = 0;
    virtual void LevelReport(const std::string& levelConfigId, bool won, bool firstTime, bool firstWin, int score) = 0;
    virtual void CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string& actionType, int duration,
                              const std::string& completedStatus) = 0;
    virtual void CustomReport(const std::string& endPoint, const std::string& data) = 0;
    static void Describe(auto&) {}
};

// Named events with a few plain values. A timed one goes on until it is ended by its name.
class IAnalyticsService : public IHerixAnalyticsProvider {
public:
    using Value = std::variant<std::string, int64_t, double, bool>;
    using Parameters = std::map<std::string, Value>;
    // Starts as 1, the value of RavixAnalytics::RxAnalytics. An implementation has to consult it
    // itself, since nothing here hands it to LogEvent.
    int64_t Targets = 1;
    virtual void LogEvent(const std::string& name, const Parameters& parameters, bool timed) = 0;
    // A class that overrides just one of the two LogEvent overloads hides the other from callers
    // who hold that class directly.
    virtual void LogEvent(int64_t targets, const std::string& name, const Parameters& parameters, bool timed) = 0;
    virtual void EndLogEvent(const std::string& name, const Parameters& parameters) = 0;
    static void Describe(auto&) {}
};

enum class RateUsDialogResult { Rate, Later, Close };

class IRateUsService {
public:
    virtual ~IRateUsService() = default;
    virtual bool SmallSatisfactionPointReached() = 0;
    virtual bool LargeSatisfactionPointReached() = 0;
    virtual bool ShouldShowRateUs() = 0;
    // The exact opposite of ShouldShowRateUs in RateUsService, which negates the same test, and in
    // NullRateUsService, which answers true here and false there.
    virtual bool NeverShow() = 0;  // not now, or never
    // The default belongs to the interface. RateUsService::Show declares none, so Show() without
    // an argument compiles only through IRateUsService.
    virtual void Show(bool userAction = false) = 0;
    virtual void DialogResultEvent(RateUsDialogResult result, bool never, bool userAction = false) = 0;
    virtual void SetActive(bool active) = 0;
    static void Describe(auto&) {}
};

class IShareService {
public:
    virtual ~IShareService() = default;
    virtual void Init() = 0;
    // Four strings of one type: the compiler cannot notice a body passed as the subject.
    virtual void ShareWithImage(const std::string& subject, const std::string& body, const std::string& storeLink, const std::string& headline) = 0;
    static void Describe(auto&) {}
};

// Only the id needs an initialiser, as a plain int would otherwise hold an undefined value; the
// strings and the map start empty by themselves.
struct NotificationData {
    std::string title, text;
    int id = 0;
    std::map<std::string, std::string> userData;
};

class INotificationService {
public:
    virtual ~INotificationService() = default;
    virtual bool IsInitialised() const = 0;
    virtual bool Initialize() = 0;
    virtual void PostNotification(const std::string& title, const std::string& text, int id, const std::string& profile = {}) = 0;
    // Moments are seconds since 1970.
    virtual void ScheduleNotification(int64_t moment, const std::string& title, const std::string& text, int id, const std::string& profile = {}) = 0;
    // Swapping moment and interval still compiles, as both are integers, and a moment such as
    // 1700000000 even fits a 32-bit int unchanged.
    virtual void ScheduleNotificationRepeating(int64_t moment, int interval, const std::string& title, const std::string& text, int id,
                                               const std::string& profile = {}) = 0;
    virtual bool NotificationsEnabled() const = 0;
    virtual void SetNotificationsEnabled(bool enabled) = 0;
    // Takes the id that the caller chose when posting or scheduling. Those calls return nothing,
    // so the caller has to remember it.
    virtual void CancelNotification(int id) = 0;
    virtual void HideNotification(int id) = 0;
    virtual void CancelAllNotifications() = 0;
    virtual void HideAllNotifications() = 0;
    virtual int GetBadge() const = 0;
    virtual void SetBadge(int number) = 0;
    static void Describe(auto&) {}
};

}  // namespace framework
