#include "server/liveops/reward_service.h"

#include <cmath>

#include "kernel/commands/start_commands.h"
#include "kernel/context/main_context.h"
#include "kernel/signals/element_signals.h"

namespace framework {

namespace {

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

const BindingGroup binding{"BindRewardService", [](MainContext& context) {
    context.Singleton<RewardService>().Shared();
    context.Singleton<RewardStateModel>().Shared();
}};
const BindingGroup mysteryBox{"BindMysteryBox", [](MainContext& context) {
    context.Singleton<DoubleUpMysteryBoxSignal>().Shared();
    context.On<DoubleUpMysteryBoxSignal>().Run<DoubleUpMysteryBoxCommand>();
}};

// Halves go to the even number.
int Times(float factor, int value) { return static_cast<int>(std::nearbyint(factor * static_cast<float>(value))); }

}  // namespace

// It depends on which item comes next; none if there is nothing to wait for.
std::optional<int> RewardService::NextDelay(std::string_view rewardConfigId) const {
    const auto next = rewardStateModel->NextReward(rewardConfigId);
    const std::vector<int> delays = rewardConfigModel->GetDelays(rewardConfigId);
    if (!next || delays.empty()) return std::nullopt;
    return delays[static_cast<size_t>(next->index) % delays.size()];
}

bool RewardService::VerifyDelayPassed(std::string_view rewardConfigId) const {
    const std::optional<int> delay = NextDelay(rewardConfigId);
    if (!delay) return true;
    const std::chrono::seconds passed = serverTime->GetLocalTime() - ServerTime::ToLocal(rewardStateModel->GetLastRewardedDate(rewardConfigId));
    switch (rewardConfigModel->GetDelayType(rewardConfigId)) {
        case DelayType::Hours: return passed >= std::chrono::hours(*delay);
        case DelayType::Days: return passed >= std::chrono::days(*delay);
        case DelayType::Minutes: return passed >= std::chrono::minutes(*delay);
        case DelayType::None: return true;
    }
    return false;
}

bool RewardService::VerifyRestrictions(std::string_view rewardConfigId) const {
    return restrictionVerifier->VerifyRestrictions(rewardConfigModel->GetRestrictions(rewardConfigId));
}

bool RewardService::TimeForConsecutiveRewardPassed(std::string_view rewardConfigId) const {
    const std::optional<int> delay = NextDelay(rewardConfigId);
    if (rewardConfigModel->GetRewardType(rewardConfigId) != RewardType::Consecutive || !delay) return false;
    const DateTime last = ServerTime::ToLocal(rewardStateModel->GetLastRewardedDate(rewardConfigId));
    return ServerTime::GetDateStart(serverTime->GetLocalTime()) - ServerTime::GetDateStart(last) > std::chrono::days(*delay);
}

void RewardService::UpdateConsecutiveStatus(std::string_view rewardConfigId) {
    if (TimeForConsecutiveRewardPassed(rewardConfigId)) ResetState(rewardConfigId);
}

GameElements RewardService::CollectReward(const std::string& rewardConfigId) {
    if (!EligbleForReward(rewardConfigId)) return {};
    UpdateConsecutiveStatus(rewardConfigId);
    const auto next = rewardStateModel->NextReward(rewardConfigId);
    if (!next) return {};
    GameElements granted = ClaimItemConfigId(next->id);
    rewardStateModel->ClaimReward(rewardConfigId, next->id);
    return granted;
}

GameElements RewardService::Draw(const std::string& rewardConfigId, bool checkIfEligible) {
    const auto ids = ICollectionExtensions::Select(RewardsList(rewardConfigId), [](const RewardItemConfigData& item) { return item.id; });
    return CollectRandomReward(rewardConfigId, ids, checkIfEligible).rewards;
}

RewardData RewardService::CollectRandomReward(const std::string& rewardConfigId, int subsetSize) {
    auto left = ICollectionExtensions::Select(RewardsList(rewardConfigId), [](const RewardItemConfigData& item) { return item.id; });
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
    for (const RewardItemConfigData& item : RewardsList(rewardConfigId))
        for (auto times = std::ranges::count(subset, item.id); times > 0; --times) {
            candidates.push_back(item);
            sum += item.weight;
        }
    const float chance = Random::Float() * sum;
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
    const bool social = item->allowSocialFactor && socialFactor_ && (!video || programme.doubleFactor);
    GameElements rewards = item->rewards;
    for (GameElementData& reward : rewards) {
        if (video) reward.value = Times(programme.rvFactor, reward.value);
        if (social) reward.value = Times(programme.socialFactor, reward.value);
        if (item->rangeMultiplayer <= 1) continue;
        const float multiplier = Random::Float(1, item->rangeMultiplayer);
        Log::Info("RewardService - Applying random range multiplier : {}", multiplier);
        reward.value = Times(multiplier, reward.value);
    }
    collectGameElementsSignal->Dispatch(rewards);
    rvFactors_[item->rewardConfigId] = false;
    return rewards;
}

}  // namespace framework
