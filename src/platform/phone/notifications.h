// Notifications of the game on the phone: those that the phone reports and shows, and those that it would show later. Nothing shows
// any yet.
#pragma once

#include "core/services/service.h"
#include "engine/signal.h"

namespace framework {

struct NotificationData {
    std::string title, text;
    int id = 0;
    std::map<std::string, std::string> userData;
};

struct VibrationSignal : Signal<> {};
struct NotificationClickedSignal : Signal<const NotificationData&> {};
struct NotificationsReceivedSignal : Signal<const std::vector<NotificationData>&> {};

class INotificationService {
public:
    virtual ~INotificationService() = default;
    virtual bool IsInitialised() const = 0;
    virtual bool Initialize() = 0;
    virtual void PostNotification(const std::string& title, const std::string& text, int id, const std::string& profile = {}) = 0;
    // Moments are seconds since 1970.
    virtual void ScheduleNotification(int64_t moment, const std::string& title, const std::string& text, int id, const std::string& profile = {}) = 0;
    virtual void ScheduleNotificationRepeating(int64_t moment, int interval, const std::string& title, const std::string& text, int id,
                                               const std::string& profile = {}) = 0;
    virtual bool NotificationsEnabled() const = 0;
    virtual void SetNotificationsEnabled(bool enabled) = 0;
    virtual void CancelNotification(int id) = 0;
    virtual void HideNotification(int id) = 0;
    virtual void CancelAllNotifications() = 0;
    virtual void HideAllNotifications() = 0;
    virtual int GetBadge() const = 0;
    virtual void SetBadge(int number) = 0;
};

class NullNotificationService : public INotificationService {
public:
    bool IsInitialised() const override { return true; }
    bool Initialize() override {
        Log::Info("Init Notification Service");
        return true;
    }
    void PostNotification(const std::string&, const std::string&, int, const std::string&) override { Log::Info("post Notification"); }
    void ScheduleNotification(int64_t, const std::string&, const std::string&, int, const std::string&) override {
        Log::Info("schedule Notification");
    }
    void ScheduleNotificationRepeating(int64_t, int, const std::string&, const std::string&, int, const std::string&) override {
        Log::Info("schedule repeating Notification");
    }
    bool NotificationsEnabled() const override { return enabled_; }
    void SetNotificationsEnabled(bool enabled) override { enabled_ = enabled; }
    void CancelNotification(int id) override { Log::Info("cancel Notification id: {}", id); }
    void HideNotification(int id) override { Log::Info("hide Notification id: {}", id); }
    void CancelAllNotifications() override { Log::Info("cancel all Notifications"); }
    void HideAllNotifications() override { Log::Info("hide all Notifications"); }
    int GetBadge() const override { return 0; }
    void SetBadge(int) override {}

private:
    bool enabled_ = true;
};

// Later ones

struct ILocalGameNotifiation {
    std::string title, body, image;
    std::string time;
};

class ILocalNotificationServices : public virtual IService {
public:
    using Notification = std::shared_ptr<ILocalGameNotifiation>;
    virtual Notification Schedule(std::string title, std::string body, std::string image, std::string time) = 0;
    virtual const std::vector<Notification>& Pending() const = 0;
};

// Keeps them in a list: as a plain object, and as a component for the application's list of services.
template <class Base>
class KeptNotifications : public Base, public ILocalNotificationServices {
public:
    Notification Schedule(std::string title, std::string body, std::string image, std::string time) override {
        return pending_.emplace_back(std::make_shared<ILocalGameNotifiation>(ILocalGameNotifiation{title, body, image, time}));
    }
    const std::vector<Notification>& Pending() const override { return pending_; }

private:
    std::vector<Notification> pending_;
};
class NullNotifications : public KeptNotifications<NullService> {};
class EngineNotifications : public KeptNotifications<BehaviourService> {};

}  // namespace framework
