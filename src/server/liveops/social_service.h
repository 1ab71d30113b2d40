// The phone's game service for the game: signing in, achievements, scores. The database's row "Bindings" puts it in place of
// the one that does nothing.
#pragma once

#include "platform/social/social_services.h"

namespace framework {

class SocialService : public ISocialService {
public:
    static void Describe(auto& type) { type.template Base<ISocialService>(); }
    void Init() override { Authenticate(); }
    void Authenticate() override;
    void SignOut() override;
    void ReportProgress(const std::string& achievement, double progress) override;
    void ResetAllAchievements() override;
    void SetPlayerScore(const std::string& leaderboard, int64_t score) override;
    void ShowLeaderboard() override { ShowLeaderboard(""); }
    void ShowLeaderboard(const std::string& leaderboard);
    void ShowAchievements() override;
    bool IsAuthenticated() const override;
    std::string SocialId() const override;  // unknown to the phone's service
};

}  // namespace framework
