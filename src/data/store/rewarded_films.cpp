/*
 * Shows a rewarded ad on request and books the reward when it was watched.
 * RequestRewardedAdsSignal starts the first command, which reports through RewardedAdResultSignal;
 * the second command listens to that signal and pays out. The signal is the only link between the
 * two, so other listeners get the same answer.
 */
#include "data/store/rewarded_films.h"

#include "core/context/game_command.h"
#include "core/context/main_context.h"
#include "data/models/currency_state.h"
#include "data/models/inventory_state.h"
#include "platform/ads/videos.h"

namespace framework {

namespace {

class ShowRewardedAdsCommand : public GameCommand {
public:
    void Execute() override {
        Log::Info("{} Attempting to show Rewarded Ads", Tag());
        // With no ad ready, or one already playing, the answer is false at once. This happens
        // before Hold, so there is nothing to release.
        if (!rewardedAds->IsAdReady() || rewardedAds->IsAdPlaying()) return rewardedAdResultSignal->Dispatch(false, *reward);
        // The callbacks below capture this and read the payload later, so the command has to stay
        // alive after Execute returns.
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
    // Both outcomes end here. Dispatch comes before Release because the payload belongs to this
    // command, which is no longer held afterwards.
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
        // An element has one type, so at most one of these two lines books it.
        if (reward->type == GameElementType::Item) inventoryStateModel->IncreaseQuantity(*reward);
        if (reward->type == GameElementType::Currency) currencyStateModel->IncreaseCurrency(*reward);
    }

private:
    Payload<bool> rewardedAdWatched{this};
    Payload<GameElementData> reward{this};
    Inject<InventoryStateModel> inventoryStateModel{this};
    Inject<CurrencyStateModel> currencyStateModel{this};
};

const BindingGroup signals{[](MainContext& context) { context.Share<RequestRewardedAdsSignal, RewardedAdResultSignal>(); }};
const CommandGroup commands{[](MainContext& context) {
    context.On<RequestRewardedAdsSignal>().Run<ShowRewardedAdsCommand>();
    context.On<RewardedAdResultSignal>().Run<RewardedAdResultHandlerCommand>();
}};

}  // namespace

}  // namespace framework
