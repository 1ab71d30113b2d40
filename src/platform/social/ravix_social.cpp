/*
 * Forwards each call to the implementation given to Use. Without one, IsSignedIn answers false,
 * and the calls without a callback do nothing.
 */
#include "platform/social/ravix_social.h"

#include "engine/engine.h"

namespace framework {

static engine::PerRun<std::shared_ptr<RavixSocial::Implementation>> phone;

// Replaces an earlier implementation; a null pointer brings back the neutral answers.
void RavixSocial::Use(std::shared_ptr<Implementation> implementation) { *phone = std::move(implementation); }

// Without an implementation the callback runs before SignIn returns. It must not be empty, since
// calling an empty std::function throws; the same goes for SignOut.
void RavixSocial::SignIn(bool force, std::function<void(bool)> onSignInAction) {
    if (*phone) (*phone)->SignIn(force, std::move(onSignInAction));
    else onSignInAction(false);
}
void RavixSocial::SignOut(std::function<void()> onSignOutAction) {
    if (*phone) (*phone)->SignOut(std::move(onSignOutAction));
    else onSignOutAction();
}
// The pointer is tested first, so a missing implementation counts as not signed in.
bool RavixSocial::IsSignedIn() { return *phone && (*phone)->IsSignedIn(); }
void RavixSocial::SetPlayerScore(int64_t score, const std::string& leaderboardId) {
    if (*phone) (*phone)->SetPlayerScore(score, leaderboardId);
}
void RavixSocial::ReportProgress(const std::string& achievementId, double progress) {
    if (*phone) (*phone)->ReportProgress(achievementId, progress);
}
void RavixSocial::ShowLeaderboard(const std::string& leaderboardId) {
    if (*phone) (*phone)->ShowLeaderboard(leaderboardId);
}
void RavixSocial::ShowAchievements() {
    if (*phone) (*phone)->ShowAchievements();
}
void RavixSocial::ResetAllAchievements() {
    if (*phone) (*phone)->ResetAllAchievements();
}

}  // namespace framework
