// Which rewards the player has taken, and which one comes next.
#pragma once

#include "core/runtime/server_time.h"
#include "data/models/reward_config.h"

namespace framework {

struct RewardStateData {
    std::vector<RewardItemData> rewards;  // the oldest first
    static void Describe(auto& type) { FIELDS(type, rewards); }
    static constexpr std::string_view GetStateName() { return "rewardState"; }
};

class RewardStateModel : public StateModel<RewardStateData> {
public:
    RewardStateData GetData() const { return GetState(); }
    // Of one programme, in the order in which they were taken; without items that it no longer has.
    std::vector<RewardItemData> GetRewardHistory(std::string_view rewardConfigId) const;
    std::vector<RewardItemConfigData> GetRewardItemHistory(std::string_view rewardConfigId) const;
    std::vector<int> GetRewardIndexHistory(std::string_view rewardConfigId) const;
    int GetLastRewardIndex(std::string_view rewardConfigId) const;
    std::optional<RewardItemConfigData> GetLastReward(std::string_view rewardConfigId) const;
    std::string GetLastRewardedDate(std::string_view rewardConfigId) const;

    // None if the programme has no items. The days of an advent that the player missed are left out.
    std::optional<RewardItemConfigData> NextReward(std::string_view rewardConfigId) const;
    // How many hours, days or minutes it is due after the last one; none if there is nothing to wait for.
    std::optional<int> NextDelay(std::string_view rewardConfigId) const;
    // An item that is taken again begins its programme anew.
    bool ClaimReward(const std::string& rewardConfigId, const std::string& rewardItemConfigId);
    void ResetRewards(std::string_view rewardConfigId);  // is stored with the next claim

private:
    int RewardSkip(std::string_view rewardConfigId) const;

    Inject<RewardConfigModel> rewardConfigModel_{this};
    Inject<RewardItemConfigModel> rewardItemConfigModel_{this};
    Inject<ServerTime> serverTime_{this};
};

}  // namespace framework
