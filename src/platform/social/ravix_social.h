// The phone's game service, behind one place: the port to a phone brings an `Implementation`. Without one nobody is signed in,
// and what would show a screen of the phone does nothing.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>

namespace framework {

class RavixSocial {
public:
    class Implementation {
    public:
        virtual ~Implementation() = default;
        virtual void SignIn(bool force, std::function<void(bool)> done) = 0;
        virtual void SignOut(std::function<void()> done) = 0;
        virtual bool IsSignedIn() const = 0;
        virtual void SetPlayerScore(int64_t score, const std::string& leaderboardId) = 0;
        virtual void ReportProgress(const std::string& achievementId, double progress) = 0;
        virtual void ShowLeaderboard(const std::string& leaderboardId) = 0;
        virtual void ShowAchievements() = 0;
        virtual void ResetAllAchievements() = 0;
    };
    static void Use(std::shared_ptr<Implementation> implementation);  // for this run

    static void SignIn(bool force, std::function<void(bool)> onSignInAction);
    static void SignOut(std::function<void()> onSignOutAction);
    static bool IsSignedIn();
    static void SetPlayerScore(int64_t score, const std::string& leaderboardId);
    static void ReportProgress(const std::string& achievementId, double progress);
    static void ShowLeaderboard(const std::string& leaderboardId);
    static void ShowAchievements();
    static void ResetAllAchievements();
};

}  // namespace framework
