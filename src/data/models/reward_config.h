// Rewards that come again after a while, and what they can bring.
#pragma once

#include "data/models/models.h"
#include "data/models/records.h"

namespace framework {

enum class RewardType { Advent, Consecutive, NonConsecutive, Random, MysteryBox };
// GetDelayUnit uses the position of each value as an index, so a new or moved value needs the same
// change in its table `units`.
enum class DelayType { Hours, Days, Minutes, None };

}  // namespace framework

NAMES(framework::RewardType, Advent, Consecutive, NonConsecutive, Random, MysteryBox)
NAMES(framework::DelayType, Hours, Days, Minutes, None)

namespace framework {

// When a reward may be claimed. What it brings stands in rows of RewardItemConfigData that point
// back to its `id`.
struct RewardConfigData {
    std::string id;
    RewardType rewardType = RewardType::Advent;
    DelayType delayType = DelayType::Hours;
    // Counted in units of `delayType`: a 4 with `Hours` means 4 times 3600, or 14400 seconds.
    std::vector<int> delays;  // between two claims
    float socialFactor = 0, rvFactor = 0;
    bool doubleFactor = false, permanentSocialFactor = false;
    GameElements restrictions;

    static void Describe(auto& type) {
        FIELDS(type, id, rewardType, delayType, delays, socialFactor, rvFactor, doubleFactor, permanentSocialFactor, restrictions);
    }
    static std::string GetTableName() { return "reward_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const { return ToString(); }
    std::string ToString() const {
        return FormatText(
            "[RewardConfigData: id={0}, rewardType={1}, delayType={2}, delays={3}, socialFactor={4}, rvFactor={5}, "
            "doubleFactor={6}, permanentSocialFactor={7}, restrictions={8}]",
            id, rewardType, delayType, delays, socialFactor, rvFactor, doubleFactor, permanentSocialFactor, restrictions);
    }
};

// One thing that a reward can bring. It belongs to the reward named by `rewardConfigId`, and
// `index` gives its place among the others of that reward.
struct RewardItemConfigData {
    std::string id;
    float weight = 0;  // in a random choice
    float rangeMultiplayer = 1;
    GameElements rewards, restrictions;
    bool allowSocialFactor = false, allowRVFactor = false;
    std::string rewardConfigId;
    int index = 0;

    static void Describe(auto& type) {
        FIELDS(type, id, weight, rangeMultiplayer, rewards, restrictions, allowSocialFactor, allowRVFactor, rewardConfigId, index);
    }
    static std::string GetTableName() { return "reward_item_config"; }
    const std::string& GetId() const { return id; }
    // The loading log prefers this text to the JSON of the record, so each row shows there as this
    // one word.
    std::string ToLogString() const { return "RewardItemConfigData"; }
};

class RewardConfigModel : public ConfigModel<RewardConfigData> {
public:
    // Tells an unknown id apart by an empty answer. The getters below read the default row
    // instead: `Advent`, `Hours`, no delays and no restrictions.
    std::optional<RewardConfigData> GetById(std::string_view id) const { return Copy(id); }
    RewardType GetRewardType(std::string_view id) const { return Row(id).rewardType; }
    GameElements GetRestrictions(std::string_view id) const { return Row(id).restrictions; }
    std::vector<int> GetDelays(std::string_view id) const { return Row(id).delays; }
    DelayType GetDelayType(std::string_view id) const { return Row(id).delayType; }
    // What its delays count; nothing for `None`.
    std::chrono::seconds GetDelayUnit(std::string_view id) const {
        using namespace std::chrono;
        // In the order of DelayType, each converted to seconds: 3600, 86400, 60 and 0.
        static constexpr seconds units[] = {hours(1), days(1), minutes(1), seconds(0)};
        // An unknown id gives 3600, because the default row says `Hours`.
        return units[static_cast<size_t>(GetDelayType(id))];
    }
};

class RewardItemConfigModel : public ConfigModel<RewardItemConfigData> {
public:
    std::optional<RewardItemConfigData> GetItemById(std::string_view id) const { return Copy(id); }
    GameElements GetRewardsForItem(std::string_view id) const { return Row(id).rewards; }
    // Empty for a reward without items. Items with the same `index` keep the order of the table.
    std::vector<RewardItemConfigData> GetRewards(std::string_view rewardConfigId) const {
        return InOrder([&](const RewardItemConfigData& item) { return item.rewardConfigId == rewardConfigId; });
    }
    // Builds and sorts the whole list just to count it; whoever needs both should take the size of
    // GetRewards.
    int GetRewardsLength(std::string_view rewardConfigId) const { return static_cast<int>(GetRewards(rewardConfigId).size()); }
};

}  // namespace framework
