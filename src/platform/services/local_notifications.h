// Notifications that the device itself would show later. Nothing is ever shown: they are only kept in a list.
#pragma once

#include "core/services/service.h"

namespace framework {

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

class NullNotifications : public NullService, public ILocalNotificationServices {
public:
    Notification Schedule(std::string title, std::string body, std::string image, std::string time) override {
        pending_.push_back(std::make_shared<ILocalGameNotifiation>(ILocalGameNotifiation{title, body, image, time}));
        return pending_.back();
    }
    const std::vector<Notification>& Pending() const override { return pending_; }

private:
    std::vector<Notification> pending_;
};

// The same for the application's list of services.
class EngineNotifications : public BehaviourService, public ILocalNotificationServices {
public:
    static void Describe(auto&) {}
    Notification Schedule(std::string title, std::string body, std::string image, std::string time) override {
        return notifications_.Schedule(title, body, image, time);
    }
    const std::vector<Notification>& Pending() const override { return notifications_.Pending(); }

private:
    NullNotifications notifications_;
};

}  // namespace framework
