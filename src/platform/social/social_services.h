// The phone's own game service, and accounts of social networks.
#pragma once

#include <string>
#include <vector>

#include "core/event.h"

namespace framework {

class ISocialService {
public:
    virtual ~ISocialService() = default;
    Event<bool> onAuthenticateEvent;  // signed in
    Event<> onSignOutEvent;
    virtual void SignOut() = 0;
    virtual void Init() = 0;
    virtual void Authenticate() = 0;
    virtual void ReportProgress(const std::string& achievement, double progress) = 0;
    virtual void ResetAllAchievements() = 0;
    virtual void SetPlayerScore(const std::string& leaderboard, int64_t score) = 0;
    virtual void ShowLeaderboard() = 0;
    virtual void ShowAchievements() = 0;
    virtual bool IsAuthenticated() const = 0;
    virtual std::string SocialId() const = 0;
    static void Describe(auto&) {}
};

class ISocialNetworkService {
public:
    virtual ~ISocialNetworkService() = default;
    struct Account {
        bool IsInitialized = false, IsLoggedIn = false;
        std::string UserId, AppId, UserToken, UserName, Email, PhotoUrl;
    };
    virtual const Account& GetAccount() const = 0;
    virtual void Init() = 0;
    virtual void Login() = 0;
    virtual void Logout() = 0;
    virtual void GetFriendList() = 0;
    virtual void Publish() = 0;
    virtual void RequestPhoto(const std::string& userId, int width, int height) = 0;
    virtual void GetPermissions() = 0;
    virtual void InviteFriends() = 0;
    // One note to accounts of the same network.
    virtual void FacebookNotificationRequest(const std::string& message, const std::string& title, const std::string& data,
                                             const std::vector<std::string>& recipients) = 0;
    static void Describe(auto&) {}
};

}  // namespace framework
