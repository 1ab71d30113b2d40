/*
 * Turns clicks into signals, after asking for a connection and, for achievements and leaderboards,
 * for a signed-in player. A check that fails ends the click in a popup or a sign-in instead of the
 * signal.
 */
#include "presentation/offered/service_buttons.h"

#include "core/context/main_context.h"
#include "engine/device.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

namespace {
const Registered<MultiplayerButtonView, AndroidMultiplayerView, AchievementsButtonView, LeaderboardButtonView> registered;

const BindingGroup matches{[](MainContext& context) {
    context.Share<RequestMultiplayerMatchSignal, RequestMultiplayerQuickMatchSignal, RequestMultiplayerInviteSignal,
                  RequestMultiplayerWaitingRoomSignal>();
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
    // This click ends without `Show`; a later one gets there once the player is signed in. On iOS
    // the popup follows at once, without waiting for the outcome.
    socialService->Authenticate();
    if (Device::Platform() == "iOS") networkCheck->ShowNoSocialServicePopup();
}

}  // namespace framework
