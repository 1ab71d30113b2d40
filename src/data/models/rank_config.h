// The ladder of ranks: each begins above so much experience.
#pragma once

#include "data/models/models.h"
#include "data/models/records.h"

namespace framework {

// One step of the ladder. GetRankForXp chooses by `xp`, but the player's record stores and
// compares `index`, so `index` has to rise along with `xp`, or a higher rank would not be taken
// over.
struct RankConfigData {
    std::string id;
    int index = 0;
    std::string name;
    int xp = 0;
    std::string rankUpTextId;
    GameElements restrictions;
    GenericProperties properties;

    static void Describe(auto& type) { FIELDS(type, id, index, name, xp, rankUpTextId, restrictions, properties); }
    static std::string GetTableName() { return "rank_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const {
        return FormatText("RankConfigData: Id:{0}, Name: {1}, Xp:{2}, RankUpTextId:{3}, Index:{4},Restrictions:{5},Properties:{6}", id, name, xp,
                          rankUpTextId, index, restrictions, properties);
    }
};

class RankConfigModel : public ConfigModel<RankConfigData> {
public:
    std::optional<RankConfigData> GetRank(std::string_view id) const { return Copy(id); }
    // The highest one whose threshold is passed, not only reached.
    std::optional<RankConfigData> GetRankForXp(int xp) const {
        const RankConfigData* highest = nullptr;
        // The rows may come in any order, since all are looked at. With thresholds 0, 100 and 250,
        // 100 points give the first rank and 101 the second. Of two equal thresholds the later row
        // wins.
        for (const RankConfigData& rank : configs_)
            if (rank.xp < xp && (!highest || rank.xp >= highest->xp)) highest = &rank;
        // Empty if no threshold lies below `xp`. A copy, because a sync replaces the rows.
        return CopyOf(highest);
    }
    // This getter and those below assert that the id exists; GetRank answers an unknown one with
    // nothing.
    std::string GetName(std::string_view id) const { return GetConfig(id).name; }
    int GetXp(std::string_view id) const { return GetConfig(id).xp; }
    std::string GetRankUpTextId(std::string_view id) const { return GetConfig(id).rankUpTextId; }
    int GetIndex(std::string_view id) const { return GetConfig(id).index; }
    GameElements GetRestrictions(std::string_view id) const { return GetConfig(id).restrictions; }
    std::vector<RankConfigData> GetRanks() const { return InOrder(); }
};

}  // namespace framework
