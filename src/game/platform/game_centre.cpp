#include "game/platform/game_centre.h"

#include "core/util/string_extensions.h"
#include "presentation/modals/app_modal_handle.h"

namespace game {

static const Registered<KiwaGcGpgsService> kiwaGcGpgsService;

Ref<KiwaGcGpgsService> KiwaGcGpgsService::Instance() {
    static PerRun<Ref<KiwaGcGpgsService>> instance;
    if (!*instance) {
        const Ref<Object> host = Object::Create("KiwaGcGpgsService");
        host->KeepAcrossLevels();
        *instance = host->Add<KiwaGcGpgsService>();
    }
    return *instance;
}

void KiwaGcGpgsService::ShowAgeGatePopup() {
    if (AgeGateAgeSelected()) return AuthenticateGcGpgs();
    if (std::exchange(processingAgeGate_, true)) return;
    const auto popup = std::make_shared<AppModalHandle>(ageGatePopupPath, IModalMaskType::NonMasked);
    popup->CloseCompleteEvent.Add([self = Ref<KiwaGcGpgsService>(this)](IModalHandle&) {
        if (!self) return;
        self->AuthenticateGcGpgs();
        self->processingAgeGate_ = false;
    });
    modalityManager->Add(popup, true, false);
}

void KiwaGcGpgsService::AuthenticateGcGpgs() {
    if (!IsGcGpgsAllowed()) return;
    Log::Info("Initialize social service");
    if (!std::exchange(listens_, true))
        socialService->onAuthenticateEvent.Add([](bool signedIn) { Log::Info("onAuthenticateEvent {}", TextOf(signedIn)); });
    Log::Info("SocialService.Init");
    socialService->Init();
}

void KiwaGcGpgsService::SetLeaderboardScoreByName(const std::string& name, int64_t score) {
    SetLeaderboardScoreById(leaderboardConfigModel->GetLeaderboardId(name), score);
}
void KiwaGcGpgsService::SetAchievementProgressByName(const std::string& name, double progress) {
    SetAchievementProgressById(achieveConfigModel->GetAchievementId(name), progress);
}

}  // namespace game
