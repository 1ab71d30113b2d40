/*
 * Chooses rewards, makes them greater and hands them out. The collecting methods check the wait
 * and the restrictions unless told not to, choose an item, let ClaimItemConfigId work out and
 * dispatch its contents, and then record the claim in RewardStateModel, from which the next item
 * and the next wait follow. The factors for videos and friends live in the service itself and act
 * on later claims. Mystery boxes come in by signal and use the same draw.
 */
#include "server/liveops/reward_service.h"

#include <cmath>

#include "core/context/game_command.h"
#include "core/context/main_context.h"
#include "core/util/collection_extensions.h"
#include "data/models/inventory_state.h"

namespace framework {

namespace {

// Hands out the rewards of the payload as they are, without a new draw, factor or entry in the
// history. If opening the box gave 10 of something, another 10 make it 20.
class DoubleUpMysteryBoxCommand : public GameCommand {
public:
    void Execute() override {
        Say("Doubling up mystery box prizes");
        collectGameElementsSignal->Dispatch(mbData->rewards);
    }

private:
    Payload<MysteryBoxData> mbData{this};
    Inject<CollectGameElementsSignal> collectGameElementsSignal{this};
};

// Opens a box that the player owns. The box is used up when something was in it.
class CollectMysteryBoxCommand : public GameCommand {
public:
    void Execute() override {
        Say("Execute");
        const std::string& programme = mysteryBoxItem->itemTypeKey;
        if (!Validate(programme)) return;
        const auto ids = ICollectionExtensions::Select(rewardItemConfigModel->GetRewards(programme), [](const auto& item) { return item.id; });
        // The overload with a list of ids is used because it also returns the id of the drawn
        // item; the one that takes just the programme gives the rewards alone.
        const RewardData result = rewardService->CollectRandomReward(programme, ids, true);
        // The id is empty when the wait or a restriction stands in the way, too, and then the
        // player keeps the box.
        if (!result.rewardItemId.empty()) inventoryStateModel->DecreaseQuantity(mysteryBoxItem->id, 1);
        // Sent even when nothing was drawn. Listeners then get no rewards and an empty id.
        mysteryBoxOpenedSignal->Dispatch({result.rewards, result.rewardItemId});
    }

private:
    // Runs before anything is changed, so a refusal costs the player nothing. The programme has to
    // be found before its type is read, because the optional may be empty.
    bool Validate(const std::string& programme) const {
        const auto reward = rewardConfigModel->GetById(programme);
        const auto refuse = [this](const std::string& why) {
            Log::Error("{}: {}", Tag(), why);
            return false;
        };
        if (mysteryBoxItem->itemType != ItemType::Reward)
            return refuse("CollectMysteryBox - input item is not of reward type : " + mysteryBoxItem->id);
        if (!reward) return refuse("Cannot find reward with id : " + programme);
        if (reward->rewardType != RewardType::MysteryBox)
            return refuse("Attempted to collect mystery box using a reward of a different type. Reward Id: " + programme);
        if (inventoryStateModel->GetQuantity(mysteryBoxItem->id) < 1) return refuse("The player has no box : " + mysteryBoxItem->id);
        return true;
    }

    Payload<ItemConfigData> mysteryBoxItem{this};
    Inject<RewardService> rewardService{this};
    Inject<RewardConfigModel> rewardConfigModel{this};
    Inject<RewardItemConfigModel> rewardItemConfigModel{this};
    Inject<InventoryStateModel> inventoryStateModel{this};
    Inject<MysteryBoxOpenedSignal> mysteryBoxOpenedSignal{this};
};

const BindingGroup binding{[](MainContext& context) {
    context.Share<RewardService, RewardStateModel, OpenMysteryBoxSignal, MysteryBoxOpenedSignal, DoubleUpMysteryBoxSignal>();
}};
const CommandGroup commands{[](MainContext& context) {
    context.On<OpenMysteryBoxSignal>().Run<CollectMysteryBoxCommand>();
    context.On<DoubleUpMysteryBoxSignal>().Run<DoubleUpMysteryBoxCommand>();
}};

// Halves go to the even number.
int Times(float factor, int value) { return static_cast<int>(std::nearbyint(factor * static_cast<float>(value))); }

}  // namespace

// The wait belongs to the item that comes next, not to the last one. Without items, delays or a
// unit there is no wait. The exact moment is enough: with a delay of 4, a unit of one hour and a
// claim at 10:00, the answer is true from 14:00 on.
bool RewardService::VerifyDelayPassed(std::string_view rewardConfigId) const {
    const std::optional<int> delay = rewardStateModel->NextDelay(rewardConfigId);
    const std::chrono::seconds unit = rewardConfigModel->GetDelayUnit(rewardConfigId);
    if (!delay || unit.count() == 0) return true;
    return serverTime->GetLocalTime() - ServerTime::ToLocal(rewardStateModel->GetLastRewardedDate(rewardConfigId)) >= *delay * unit;
}

bool RewardService::VerifyRestrictions(std::string_view rewardConfigId) const {
    return restrictionVerifier->VerifyRestrictions(rewardConfigModel->GetRestrictions(rewardConfigId));
}

// Compares starts of days, so the hour of a claim does not matter. With a delay of 1, a claim late
// on Monday keeps the streak through Tuesday; on Wednesday the difference is 2 days and the streak
// is over. A programme never claimed counts as missed because of the early fallback date, but has
// no claims to lose.
bool RewardService::TimeForConsecutiveRewardPassed(std::string_view rewardConfigId) const {
    const std::optional<int> delay = rewardStateModel->NextDelay(rewardConfigId);
    if (rewardConfigModel->GetRewardType(rewardConfigId) != RewardType::Consecutive || !delay) return false;
    const DateTime last = ServerTime::ToLocal(rewardStateModel->GetLastRewardedDate(rewardConfigId));
    return ServerTime::GetDateStart(serverTime->GetLocalTime()) - ServerTime::GetDateStart(last) > std::chrono::days(*delay);
}

void RewardService::UpdateConsecutiveStatus(std::string_view rewardConfigId) {
    if (TimeForConsecutiveRewardPassed(rewardConfigId)) ResetState(rewardConfigId);
}

GameElements RewardService::CollectReward(const std::string& rewardConfigId) {
    if (!EligbleForReward(rewardConfigId)) return {};
    // Has to come before NextReward: the reset removes the claims, and without a last claim the
    // first item is next.
    UpdateConsecutiveStatus(rewardConfigId);
    const auto next = rewardStateModel->NextReward(rewardConfigId);
    if (!next) return {};
    GameElements granted = ClaimItemConfigId(next->id);
    // ClaimItemConfigId does not record anything. Without this line the same item would stay next
    // and the wait would not start again.
    rewardStateModel->ClaimReward(rewardConfigId, next->id);
    return granted;
}

std::vector<std::string> RewardService::Ids(std::string_view rewardConfigId) const {
    return ICollectionExtensions::Select(RewardsList(rewardConfigId), [](const RewardItemConfigData& item) { return item.id; });
}

// Draws in two stages. Here each remaining id has the same chance and none is taken twice; the
// weights count only in the second draw among the chosen ones. A size beyond the number of items
// takes them all, and 0 gives nothing.
RewardData RewardService::CollectRandomReward(const std::string& rewardConfigId, int subsetSize) {
    std::vector<std::string> left = Ids(rewardConfigId);
    std::vector<std::string> subset;
    while (!left.empty() && static_cast<int>(subset.size()) < subsetSize) {
        const auto drawn = left.begin() + Random::Int(0, static_cast<int>(left.size()));
        subset.push_back(*drawn);
        left.erase(drawn);
    }
    return CollectRandomReward(rewardConfigId, subset, true);
}

RewardData RewardService::CollectRandomReward(const std::string& rewardConfigId, const std::vector<std::string>& subset, bool checkIfEligible) {
    if (checkIfEligible && !EligbleForReward(rewardConfigId)) return {};
    std::vector<RewardItemConfigData> candidates;
    float sum = 0;
    // Ids that the programme does not have are ignored. An id that stands twice in the subset
    // becomes two candidates and so has twice the weight.
    for (const RewardItemConfigData& item : RewardsList(rewardConfigId))
        for (auto times = std::ranges::count(subset, item.id); times > 0; --times) {
            candidates.push_back(item);
            sum += item.weight;
        }
    // With weights 1 and 3 the sum is 4. A random 0.2 gives 0.8 and picks the first; 0.5 gives 2,
    // passes the first at 1 and picks the second at 4. If all weights are 0, the first candidate
    // is taken.
    const float chance = Random::Float() * sum;
    // Points into candidates, so that list must not change any more while this is in use. It stays
    // null when there are no candidates.
    const RewardItemConfigData* picked = nullptr;
    float reached = 0;
    for (const RewardItemConfigData& item : candidates) {
        if (item.weight > 0 || !picked) picked = &item;  // the last one, should rounding leave a gap at the end
        if (chance <= (reached += item.weight)) {
            picked = &item;
            break;
        }
    }
    if (!picked) return {};
    const RewardData granted{ClaimItemConfigId(picked->id), picked->id};
    rewardStateModel->ClaimReward(rewardConfigId, picked->id);
    return granted;
}

GameElements RewardService::ClaimItemConfigId(const std::string& rewardItemConfigId) {
    const auto item = rewardItemConfigModel->GetItemById(rewardItemConfigId);
    if (!item) return {};
    const RewardConfigData programme = rewardConfigModel->GetById(item->rewardConfigId).value_or(RewardConfigData());
    const bool video = item->allowRVFactor && rvFactors_[item->rewardConfigId];
    // When both factors are active, the video's wins, unless the programme allows both through
    // doubleFactor.
    const bool social = item->allowSocialFactor && socialFactor_ && (!video || programme.doubleFactor);
    GameElements rewards = item->rewards;
    for (GameElementData& reward : rewards) {
        // Each step rounds before the next one starts: 5 with a factor of 1.5 gives 7.5 and so 8,
        // and a second 1.5 makes it 12, where rounding once at the end would give 11.
        if (video) reward.value = Times(programme.rvFactor, reward.value);
        if (social) reward.value = Times(programme.socialFactor, reward.value);
        if (item->rangeMultiplayer <= 1) continue;
        // Drawn anew for each element, so two elements of the same item can grow by different
        // amounts.
        const float multiplier = Random::Float(1, item->rangeMultiplayer);
        Log::Info("RewardService - Applying random range multiplier : {}", multiplier);
        reward.value = Times(multiplier, reward.value);
    }
    collectGameElementsSignal->Dispatch(rewards);
    // One claim uses up the video's factor, even if the item did not allow it. The social factor
    // stays.
    rvFactors_[item->rewardConfigId] = false;
    return rewards;
}

}  // namespace framework
