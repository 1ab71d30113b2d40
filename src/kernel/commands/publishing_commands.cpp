#include "kernel/commands/publishing_commands.h"

#include "core/logging/core_logger.h"
#include "data/models/currency_state.h"
#include "data/models/inventory_state.h"
#include "kernel/context/main_context.h"
#include "kernel/signals/publishing_signals.h"
#include "platform/social/social_services.h"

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
        if (bannersWereShown_) requestBannersSignal->Dispatch();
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
        Say("Attempting to show Rewarded Ads");
        if (!rewardedAds->IsAdReady()) return rewardedAdResultSignal->Dispatch(false, *reward);
        Hold();
        rewardedAds->ShowAd().Then([this](bool watched) { HandleAdResult(watched); }).OnFail([this](const std::string& error) {
            Say("failed to show ad:" + error);
            HandleAdResult(false);
        });
    }

private:
    void HandleAdResult(bool watched) {
        rewardedAdResultSignal->Dispatch(watched, *reward);
        Release();
    }

    Payload<GameElementData> reward{this};
    Inject<RewardedAdResultSignal> rewardedAdResultSignal{this};
    Inject<IRewardedAds> rewardedAds{this};
};

// The player keeps what was promised, whether the film was watched to its end or not.
class RewardedAdResultHandlerCommand : public Command {
public:
    void Execute() override {
        Log::Info("RewardedAdResultHandlerCommand.Execute - watched ad result:{}", *rewardedAdWatched);
        if (reward->type == GameElementType::Item) inventoryStateModel->IncreaseQuantity(*reward);
        if (reward->type == GameElementType::Currency) currencyStateModel->IncreaseCurrency(*reward);
    }

private:
    Payload<bool> rewardedAdWatched{this};
    Payload<GameElementData> reward{this};
    Inject<InventoryStateModel> inventoryStateModel{this};
    Inject<CurrencyStateModel> currencyStateModel{this};
};

class ShowAchievementsCommand : public Command {
public:
    void Execute() override { socialService->ShowAchievements(); }

private:
    Inject<ISocialService> socialService{this};
};

class ShowLeaderboardButtonCommand : public Command {
public:
    void Execute() override { socialService->ShowLeaderboard(); }

private:
    Inject<ISocialService> socialService{this};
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
    context.On<RequestAppShelfSignal>().Run<ShowAppShelfCommand>();
    context.On<RequestRewardedAdsSignal>().Run<ShowRewardedAdsCommand>();
    context.On<RewardedAdResultSignal>().Run<RewardedAdResultHandlerCommand>();
    context.On<RequestInterstitialSignal>().Run<ShowInterstitialCommand>();
}};

const BindingGroup social{"BindSocialService", [](MainContext& context) {
    Share<RequestShowAchievementsSignal, RequestShowLeaderboardSignal>(context);
    context.On<RequestShowAchievementsSignal>().Run<ShowAchievementsCommand>();
    context.On<RequestShowLeaderboardSignal>().Run<ShowLeaderboardButtonCommand>();
}};

}  // namespace

}  // namespace framework
