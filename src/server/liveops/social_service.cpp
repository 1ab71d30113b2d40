#include "server/liveops/social_service.h"

#include "core/util/string_extensions.h"
#include "engine/log.h"
#include "platform/ravix/ravix.h"

namespace framework {

namespace {
const engine::Registered<ISocialService, SocialService> registered;
using engine::Log;
}  // namespace

void SocialService::Authenticate() {
    RavixSocial::SignIn(false, [this](bool success) {
        Log::Info("SocialService:: Init:: SignIn:: success = {}", TextOf(success));
        onAuthenticateEvent.Raise(success);
    });
}

void SocialService::SignOut() {
    RavixSocial::SignOut([this] { onSignOutEvent.Raise(); });
}
void SocialService::ReportProgress(const std::string& achievement, double progress) { RavixSocial::ReportProgress(achievement, progress); }
void SocialService::ResetAllAchievements() { RavixSocial::ResetAllAchievements(); }

void SocialService::SetPlayerScore(const std::string& leaderboard, int64_t score) {
    Log::Info("SocialService::SetPlayerScore: leaderboardId = {}, score = {}", leaderboard, score);
    RavixSocial::SetPlayerScore(score, leaderboard);
}

void SocialService::ShowLeaderboard(const std::string& leaderboard) { RavixSocial::ShowLeaderboard(leaderboard); }
void SocialService::ShowAchievements() { RavixSocial::ShowAchievements(); }
bool SocialService::IsAuthenticated() const { return RavixSocial::IsSignedIn(); }

std::string SocialService::SocialId() const {
    Log::Error("SocialService::SocialId: Ravix doesn't support socialId");
    return "";
}

}  // namespace framework
