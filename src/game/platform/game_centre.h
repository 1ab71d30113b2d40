// The phone's game service for this game: achievements, leaderboards. It is for who has said her age and is old enough; who
// has not is asked first.
//
//     KiwaGcGpgsService::Instance()->SetLeaderboardScoreByName("leaderboard_starvane_star", fans);
#pragma once

#include "data/models/platform_ids.h"
#include "game/core/game_record.h"
#include "kernel/services/modality.h"
#include "platform/social/social_services.h"
#include "presentation/views/game_view.h"

namespace game {

class KiwaGcGpgsService : public GameView {
public:
    static void Describe(auto&) {}
    static Ref<KiwaGcGpgsService> Instance();  // of this run, made at the first wish

    bool AgeGateAgeSelected() const { return recordStateModel->HasKey(ageGateAgeKey); }
    void SetAgeGateAge(int age) { recordStateModel->SetData(ageGateAgeKey, age); }
    bool IsGcGpgsAllowed() const { return recordStateModel->GetInt(ageGateAgeKey) > 12; }
    // Asks once, then signs in if she may.
    void ShowAgeGatePopup();
    bool AsksForAge() const { return processingAgeGate_; }
    void AuthenticateGcGpgs();
    bool IsGcGpgsReady() const { return socialService->IsAuthenticated(); }

    void ShowLeaderboard() { socialService->ShowLeaderboard(); }
    void ShowAchievements() { socialService->ShowAchievements(); }
    void SetLeaderboardScoreByName(const std::string& name, int64_t score);
    void SetLeaderboardScoreById(const std::string& id, int64_t score) { socialService->SetPlayerScore(id, score); }
    void SetAchievementProgressByName(const std::string& name, double progress);
    void SetAchievementProgressById(const std::string& id, double progress) { socialService->ReportProgress(id, progress); }

private:
    static constexpr const char *ageGatePopupPath = "GameAgeGatePopup", *ageGateAgeKey = "GameAgeGateAgeKey";

    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<IModalityManager> modalityManager{this};
    Inject<ISocialService> socialService{this};
    Inject<LeaderboardConfigModel> leaderboardConfigModel{this};
    Inject<AchievementsConfigModel> achieveConfigModel{this};
    bool processingAgeGate_ = false, listens_ = false;
};

}  // namespace game
