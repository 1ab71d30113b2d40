/*
 * Runs the buttons for more apps, rewarded ads, rewards and sharing. On registering, the first two
 * ask whether there is something to offer and hide or disable themselves if not; the more-apps
 * button asks again on a timer, when another location closes and when the player returns. Clicks
 * end in a signal or in the share service.
 */
#include "presentation/settings/publishing_buttons.h"

#include "engine/canvas.h"
#include "engine/device.h"
#include "platform/ravix/ravix.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

namespace {

// Keeps the button of the publisher's other games hidden, whatever it has to offer.
class KiwaCrossPromoController : public GameView {
protected:
    void OnRegister() override {
        GameView::OnRegister();
        RavixCrossPromotion::ReadyEvent.Add<&KiwaCrossPromoController::Hide>(this);
        Hide(RavixCrossPromotion::IsReady());
    }
    void OnDisabled() override { RavixCrossPromotion::ReadyEvent.Remove<&KiwaCrossPromoController::Hide>(this); }

private:
    // The flag is ignored: the button goes away whether something is ready or not.
    void Hide(bool) { object->SetActive(false); }
};
const Registered<MoreAppsButtonView, RewardedAdsButtonView, RewardButtonView, ShareButtonView, KiwaCrossPromoController> registered;

}  // namespace

void MoreAppsButtonView::OnRegister() {
    MainView::OnRegister();
    RefreshButtonVisibility();
    // A length of 0 leaves it at the one look above.
    if (checkShowAvailabilityLoopLength > 0) StartRoutine(KeepLooking());
}

Routine MoreAppsButtonView::KeepLooking() {
    // With a length of 5 it looks after about 5, 10, 15 and 20 seconds and then stops, ready or
    // not.
    for (int look = 0; look < 4; ++look) {
        co_await Seconds{checkShowAvailabilityLoopLength};
        RefreshButtonVisibility();
    }
}

void MoreAppsButtonView::RefreshButtonVisibility() {
    const bool ready = locationManager->IsReady(ApplicationLocation::MoreApps);
    // When ready, the button is both shown and enabled. When not, only one of the two changes:
    // with `hideIfNotReady` it is hidden and its interactable state stays, without it the button
    // is disabled and its visibility stays.
    if (ready || hideIfNotReady) SetVisible(ready);
    if (ready || !hideIfNotReady) SetInteractable(ready);
    if (!ready)
        Log::Info("MoreAppsButtonView - {}",
                  hideIfNotReady ? "Hiding more apps since it is not ready" : "More apps set to non-interactable since it is not ready");
}

void MoreAppsButtonView::SetVisible(bool visible) {
    // The button's own object stays active; only its alpha, its touches and its children change.
    const Ref<CanvasGroup> group = object->GetOrAdd<CanvasGroup>();
    group->alpha = visible ? 1.f : 0.f;
    group->touches = visible;
    for (Object* const child : object->Children()) child->SetActive(visible);  // what moves there stands still meanwhile
}

void MoreAppsButtonView::SetInteractable(bool interactable) {
    if (const Ref<Button> button = object->Get<Button>()) button->interactable = interactable;
}

void MoreAppsButtonView::OnLocationClosed(const LocationResult& result) {
    Log::Info("MoreAppsButtonView.OnLocationClosed {} - Refreshing more apps button visibility", result.location ? result.location->Name() : "");
    // The closing of the more-apps location itself is left out; a result without a location counts
    // as another one.
    if (result.location != ApplicationLocation::MoreApps) RefreshButtonVisibility();
}

void MoreAppsButtonView::Return(bool back) {
    // `Registered()` is asked before `networkCheck` is used, since a return can come before the
    // view is registered.
    if (back && Registered() && networkCheck->HasInternetConnection()) RefreshButtonVisibility();
}

void MoreAppsButtonView::OnClick() {
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    requestAppShelfSignal->Dispatch();
}

void RewardedAdsButtonView::OnRegister() {
    MainView::OnRegister();
    // Asked once, on registering; if an ad is ready, the button stays as the scene has it.
    if (rewardedAds->IsAdReady()) return;
    if (hideIfNoVideosAvalable) object->SetActive(false);
    else if (const Ref<Button> button = object->Get<Button>()) button->interactable = false;
}

void RewardedAdsButtonView::OnClick() {
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    requestRewardedAdsSignal->Dispatch({rewardType, key, amount});
}

void RewardButtonView::OnPaused(bool paused) {
    // Only the return matters, not the pause, and only once the view is registered.
    if (paused || !Registered()) return;
    Log::Info("RewardButtonView - Requesting refresh of server time");
    serverTime->Refresh();
}

void ShareButtonView::OnClick() {
    Log::Info("{}: OnClick", Tag());
    if (!networkCheck->HasInternetConnection()) return networkCheck->ShowNoConnectionPopup();
    // The empty string stands in for a parameter that is not configured.
    const auto text = [this](const char* id) { return generalParameterConfigModel->GetString(id, ""); };
    // Every platform other than iOS gets the Google Play address.
    shareService->ShareWithImage(text("ShareSubject"), text("ShareBodyText"),
                                 text(Device::Platform() == "iOS" ? "iOSAppStoreUrl" : "GooglePlayAppStoreUrl"), text("ShareHeadLine"));
}

}  // namespace framework
