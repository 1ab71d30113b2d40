#include "kernel/commands/publishing_commands.h"

#include "core/logging/core_logger.h"
#include "data/models/currency_state.h"
#include "data/models/inventory_state.h"
#include "kernel/context/main_context.h"
#include "kernel/signals/publishing_signals.h"
#include "presentation/modals/app_modal_handle.h"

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

class ShowRewardedAdsCommand : public GameCommand {
public:
    void Execute() override {
        Log::Info("{} Attempting to show Rewarded Ads", Tag());
        if (!rewardedAds->IsAdReady()) return rewardedAdResultSignal->Dispatch(false, *reward);
        Hold();
        rewardedAds->ShowAd().Then([this](bool watched) { HandleAdResult(watched); }).OnFail([this](const std::string& error) {
            Log::Info("{} failed to show ad:{}", Tag(), error);
            Answer(false);
        });
    }

private:
    void HandleAdResult(bool watched) {
        Log::Info("{0}.HandleAdResult - Ad Watched:{1}, Reward:{2}", Tag(), TextOf(watched), reward->ToString());
        Answer(watched);
    }
    void Answer(bool watched) {
        rewardedAdResultSignal->Dispatch(watched, *reward);
        Release();
    }

    Payload<GameElementData> reward{this};
    Inject<RewardedAdResultSignal> rewardedAdResultSignal{this};
    Inject<IRewardedAds> rewardedAds{this};
};

// What was promised is for who has watched the film to its end.
class RewardedAdResultHandlerCommand : public Command {
public:
    void Execute() override {
        Log::Info("RewardedAdResultHandlerCommand.Execute - watched ad result:{}", TextOf(*rewardedAdWatched));
        if (!*rewardedAdWatched) return;
        if (reward->type == GameElementType::Item) inventoryStateModel->IncreaseQuantity(*reward);
        if (reward->type == GameElementType::Currency) currencyStateModel->IncreaseCurrency(*reward);
    }

private:
    Payload<bool> rewardedAdWatched{this};
    Payload<GameElementData> reward{this};
    Inject<InventoryStateModel> inventoryStateModel{this};
    Inject<CurrencyStateModel> currencyStateModel{this};
};

class RestartAppCommand : public Command {
public:
    void Execute() override { Engine::Restart(); }
};

template <class... All>
void Share(MainContext& context) {
    (context.Singleton<All>().Shared(), ...);
}

const BindingGroup publishing{"BindPublishingInterface", [](MainContext& context) {
    Share<QuilmSessionStartSignal, QuilmRestartAppSignal, RequestAppShelfSignal, RewardedAdReadySignal, RewardedAdWillShowSignal, RewardedAdClosedSignal,
          RequestRewardedAdsSignal, RewardedAdResultSignal, BannerAdsShownSignal, BannerAdsHiddenSignal, BannerAdsClosedSignal, BannerAdsWillDisplaySignal,
          RequestBannersSignal, PauseGameMusicSignal, RequestInterstitialSignal, InterstitialShownSignal, InterstitialDoneSignal, LocationLoadedSignal,
          LocationShownSignal, LocationClosedSignal>(context);
    context.On<QuilmSessionStartSignal>().Run<ShowSessionStartCommand>();
    context.On<QuilmRestartAppSignal>().Run<RestartAppCommand>();
    context.On<RequestAppShelfSignal>().Run<ShowAppShelfCommand>();
    context.On<RequestRewardedAdsSignal>().Run<ShowRewardedAdsCommand>();
    context.On<RewardedAdResultSignal>().Run<RewardedAdResultHandlerCommand>();
    context.On<RequestInterstitialSignal>().Run<ShowInterstitialCommand>();
}};

}  // namespace

void ShowRateUsCommand::Execute() {
    CoreLogger::LogDebug("ShowRateUsCommand", "Execute");
    if (rateUsService->ShouldShowRateUs()) modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/RateUsModal"), true, false);
}

void PauseGameMusicCommand::Execute() {
    Log::Info("PauseGameMusicCommand executed!");
    Log::Info("PauseGameMusicCommand - Attempting to {} game sounds", *mute ? "mute" : "unmute");
    if (*mute) soundManager->MuteAllLayers();
    else soundManager->UnMuteAllLayers(true);
}

}  // namespace framework
