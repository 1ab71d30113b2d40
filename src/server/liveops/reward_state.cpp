/*
 * Works out from the list of claims which item of a programme comes next and how long the wait for
 * it is. No position is stored: the history gives the last item, the last item gives the next one,
 * and the next one gives the delay. Adding or removing claims therefore moves all of these answers
 * at once.
 */
#include "server/liveops/reward_state.h"

#include "core/util/collection_extensions.h"

namespace framework {

// Leaves out claims whose item the programme no longer has. The order of claiming is kept, so the
// last entry is the latest claim.
std::vector<RewardItemData> RewardStateModel::GetRewardHistory(std::string_view rewardConfigId) const {
    const auto items = rewardItemConfigModel_->GetRewards(rewardConfigId);
    std::vector<RewardItemData> history;
    for (const RewardItemData& claim : data_.rewards)
        if (claim.rewardConfigId == rewardConfigId && FirstWith(items, &RewardItemConfigData::id, claim.rewardItemConfigId)) history.push_back(claim);
    return history;
}

std::vector<RewardItemConfigData> RewardStateModel::GetRewardItemHistory(std::string_view rewardConfigId) const {
    // The lookup is dereferenced without a test because GetRewardHistory has already dropped
    // claims of items that are not configured.
    return ICollectionExtensions::Select(GetRewardHistory(rewardConfigId),
                                         [&](const RewardItemData& claim) { return *rewardItemConfigModel_->GetItemById(claim.rewardItemConfigId); });
}

std::vector<int> RewardStateModel::GetRewardIndexHistory(std::string_view rewardConfigId) const {
    return ICollectionExtensions::Select(GetRewardItemHistory(rewardConfigId), [](const RewardItemConfigData& item) { return item.index; });
}

// 0 stands for "nothing claimed" as well as for an item whose index is 0.
int RewardStateModel::GetLastRewardIndex(std::string_view rewardConfigId) const {
    const auto last = GetLastReward(rewardConfigId);
    return last ? last->index : 0;
}

std::optional<RewardItemConfigData> RewardStateModel::GetLastReward(std::string_view rewardConfigId) const {
    const auto history = GetRewardItemHistory(rewardConfigId);
    return history.empty() ? std::nullopt : std::optional(history.back());
}

std::string RewardStateModel::GetLastRewardedDate(std::string_view rewardConfigId) const {
    const auto history = GetRewardHistory(rewardConfigId);
    // Without a claim the date lies far in the past, so that an ordinary wait counts as over.
    return history.empty() ? "2015-01-01T00:00:00Z" : history.back().rewardDate;
}

// How many places to move on from the last item. Outside Advent it is always 1; in Advent, time
// that went by unused skips items.
int RewardStateModel::RewardSkip(std::string_view rewardConfigId) const {
    if (rewardConfigModel_->GetRewardType(rewardConfigId) != RewardType::Advent) return 1;
    const std::vector<int> delays = rewardConfigModel_->GetDelays(rewardConfigId);
    if (delays.size() != 1) {
        Log::Error("RewardConfigId {0} is Advent but has more than one delay or none at all, set to only have one delay value", rewardConfigId);
        // With 0 the item claimed last stays the next one.
        return 0;
    }
    const bool days = rewardConfigModel_->GetDelayType(rewardConfigId) == DelayType::Days;
    const DateTime now = serverTime_->GetLocalTime();
    const std::chrono::seconds passed = (days ? ServerTime::GetDateStart(now) : now) - ServerTime::ToLocal(GetLastRewardedDate(rewardConfigId));
    const std::chrono::seconds period = std::chrono::hours(delays.front() * (days ? 24 : 1));
    // With a delay of 4 hours and 9 hours gone, 9 / 4 gives 2, so one item is passed over. It is
    // at least 1, and a delay of 0 must not reach the division.
    return period.count() == 0 ? 1 : std::max(1, static_cast<int>(passed / period));
}

std::optional<RewardItemConfigData> RewardStateModel::NextReward(std::string_view rewardConfigId) const {
    const auto items = rewardItemConfigModel_->GetRewards(rewardConfigId);
    if (items.empty()) return std::nullopt;
    const auto last = GetLastReward(rewardConfigId);
    if (!last) return items.front();
    const size_t next = static_cast<size_t>(EnumerableExtensions::FirstIndex(items, [&](const auto& item) { return item.id == last->id; }) +
                                            RewardSkip(rewardConfigId));
    if (next < items.size()) return items[next];
    // With 5 items, the last claim at place 3 and a skip of 4, the result is 7: Advent starts
    // again at the first item, not at 7 % 5 = 2. Other types wrap round, from place 4 to 5 % 5 =
    // 0.
    return rewardConfigModel_->GetRewardType(rewardConfigId) == RewardType::Advent ? items.front() : items[next % items.size()];
}

std::optional<int> RewardStateModel::NextDelay(std::string_view rewardConfigId) const {
    const auto next = NextReward(rewardConfigId);
    const std::vector<int> delays = rewardConfigModel_->GetDelays(rewardConfigId);
    if (!next || delays.empty()) return std::nullopt;
    // The delays repeat when there are fewer of them than items: with delays 1, 2, 3 and index 4,
    // 4 % 3 = 1 gives 2.
    return delays[static_cast<size_t>(next->index) % delays.size()];
}

bool RewardStateModel::ClaimReward(const std::string& rewardConfigId, const std::string& rewardItemConfigId) {
    const bool again = std::ranges::any_of(data_.rewards, [&](const RewardItemData& claim) {
        return claim.rewardConfigId == rewardConfigId && claim.rewardItemConfigId == rewardItemConfigId;
    });
    // An item claimed a second time begins a new round, so the history holds no item twice. The
    // old claims have to go before the new one is added, or it would be erased with them.
    if (again) ResetRewards(rewardConfigId);
    data_.rewards.push_back({rewardItemConfigId, rewardConfigId, serverTime_->GetAsServerString()});
    return Save();
}

// Changes the list in memory without saving. In ClaimReward the Save at the end stores the removal
// and the new claim together.
void RewardStateModel::ResetRewards(std::string_view rewardConfigId) {
    std::erase_if(data_.rewards, [&](const RewardItemData& claim) { return claim.rewardConfigId == rewardConfigId; });
}

}  // namespace framework
