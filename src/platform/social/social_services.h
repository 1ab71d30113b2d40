// The phone's own game service, and accounts of social networks.
#pragma once

#include <string>
#include <vector>

#include "core/event.h"
#include "core/logging/core_logger.h"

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
};

class NullSocialProvider : public ISocialService {
public:
    void SignOut() override { Say("sign out"); }
    void Init() override { Say("init called"); }
    void Authenticate() override { Say("authenticate user called"); }
    void ReportProgress(const std::string& achievement, double progress) override {
        Say(fmt::format("reporting achievement {0}: {1}", achievement, progress));
    }
    void ResetAllAchievements() override { Say("resetting achievements"); }
    void SetPlayerScore(const std::string& leaderboard, int64_t score) override {
        Say(fmt::format("reporting for leaderboard {0}: {1}", leaderboard, score));
    }
    void ShowLeaderboard() override { Say("Leaderboard showing"); }
    void ShowAchievements() override { Say("Achievements showing"); }
    bool IsAuthenticated() const override { return false; }
    std::string SocialId() const override { return ""; }

private:
    static void Say(std::string_view text) { CoreLogger::LogDebug("NullSocialProvider", "{}", text); }
};

class NullSocialNetworkProvider : public ISocialNetworkService {
public:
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
        Say("RecommendToFriends");
    }

private:
    static void Say(std::string_view text) { CoreLogger::LogDebug("NullSocialNetworkProvider", "{}", text); }
    Account account_;
};

}  // namespace framework
