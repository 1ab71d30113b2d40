// What the game asks of the publisher.
#include "core/context/game_command.h"
#include "core/context/main_context.h"
#include "core/logging/core_logger.h"
#include "platform/ads/banners.h"
#include "platform/ads/locations.h"

namespace framework {

namespace {

// Nothing is shown between scenes, but whoever asked goes on.
class ShowInterstitialCommand : public GameCommand {
public:
    void Execute() override {
        LocationResult result;
        result.location = *location ? *location : ApplicationLocation::SceneTransitions;
        interstitialDoneSignal->Dispatch(result);
    }

private:
    Payload<const ApplicationLocation*> location{this};
    Inject<InterstitialDoneSignal> interstitialDoneSignal{this};
};

// Banners that it has hidden come back when it closes.
class ShowAppShelfCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug("ShowAppShelfCommand : Attempting to show app shelf");
        if (!locationManager->IsReady(ApplicationLocation::MoreApps))
            return Log::Warning("ShowAppShelfCommand - Will not show app shelf, location not ready");
        Hold();
        popupHandle_ = locationManager->Get(ApplicationLocation::MoreApps);
        popupHandle_->Closed().AddOnce<&ShowAppShelfCommand::HandleCloseResult>(this);
        popupHandle_->Open([this](const LocationResult& result) { HandleShowResult(result); }, -1);
    }

private:
    void HandleShowResult(const LocationResult& result) {
        if (!result.success || !bannerAds->IsShowing()) return;
        bannerAds->Hide();
        bannersWereShown_ = true;
    }
    void HandleCloseResult(const LocationResult&) {
        if (bannersWereShown_) {
            bannerAds->Show();
            requestBannersSignal->Dispatch();
        }
        Release();
    }

    Inject<ILocationManager> locationManager{this};
    Inject<IBannerAds> bannerAds{this};
    Inject<RequestBannersSignal> requestBannersSignal{this};
    std::shared_ptr<IPopupHandle> popupHandle_;
    bool bannersWereShown_ = false;
};

const BindingGroup signals{
    [](MainContext& context) { context.Share<RequestAppShelfSignal, RequestInterstitialSignal, InterstitialShownSignal, InterstitialDoneSignal>(); }};
const CommandGroup commands{[](MainContext& context) {
    context.On<RequestAppShelfSignal>().Run<ShowAppShelfCommand>();
    context.On<RequestInterstitialSignal>().Run<ShowInterstitialCommand>();
}};

}  // namespace

}  // namespace framework
