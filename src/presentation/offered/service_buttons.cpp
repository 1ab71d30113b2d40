#include "presentation/offered/service_buttons.h"

#include "engine/device.h"
#include "kernel/context/main_context.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

namespace {

const Registered<MultiplayerButtonView> multiplayerButtonView;
const Registered<AndroidMultiplayerView> androidMultiplayerView;
const Registered<AchievementsButtonView> achievementsButtonView;
const Registered<LeaderboardButtonView> leaderboardButtonView;

const BindingGroup matches{"BindSocialService", [](MainContext& context) {
    context.Singleton<RequestMultiplayerMatchSignal>().Shared();
    context.Singleton<RequestMultiplayerQuickMatchSignal>().Shared();
    context.Singleton<RequestMultiplayerInviteSignal>().Shared();
    context.Singleton<RequestMultiplayerWaitingRoomSignal>().Shared();
}};

}  // namespace

void MultiplayerButtonView::OnClick() {
    if (networkCheck->HasInternetConnection()) requestMultiplayerMatchSignal->Dispatch();
    else networkCheck->ShowNoConnectionPopup();
}

void AchievementsButtonView::OnClick() {
    Log::Info("{}.OnClick", Name());
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    if (!networkCheck->HasInternetConnection()) return networkCheck->ShowNoConnectionPopup();
    if (socialService->IsAuthenticated()) return Show();
    socialService->Authenticate();
    if (Device::Platform() == "iOS") networkCheck->ShowNoSocialServicePopup();
}

}  // namespace framework
