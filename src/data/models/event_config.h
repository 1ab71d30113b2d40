// Events that last for some days, with prizes for places and for progress.
#pragma once

#include "core/util/date_time.h"
#include "data/models/models.h"
#include "data/models/records.h"

namespace framework {

// Holds the rows of the event table and answers questions about one event by its id. A row lists
// its fields in Describe and gives its own table name and id. The model's getters look the row up
// on each call and hand out copies, so what a caller does to a result leaves the row as it was.
// The prize lists also come sorted.
struct EventConfigData {
    std::string id, name, description, objectiveId;
    // endTime copies startTime, so startTime has to be declared before it: members are initialized
    // in the order of declaration. An event with neither set begins and ends at the same moment.
    std::string startTime = DateTime().ToString(), endTime = startTime;
    std::vector<std::string> levels, affinityItems;
    std::vector<EventPrizeData> rankPrizes, progressionPrizes;
    Assets assets;  // banners
    GenericProperties properties;
    GameElements restrictions;

    static void Describe(auto& type) {
        FIELDS(type, id, name, description, objectiveId, startTime, endTime, levels, affinityItems, rankPrizes, progressionPrizes, assets, properties,
               restrictions);
    }
    static std::string GetTableName() { return "event_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const;
};

class EventConfigModel : public ConfigModel<EventConfigData> {
public:
    bool EventExists(std::string_view id) const { return Find(id) != nullptr; }
    std::string GetName(std::string_view id) const { return Row(id).name; }
    std::string GetDescription(std::string_view id) const { return Row(id).description; }
    // The end is stored as text; text that cannot be parsed gives a default DateTime instead of an
    // error.
    DateTime GetEventEndDate(std::string_view id) const { return DateTime::Parse(Row(id).endTime).value_or(DateTime()); }
    std::vector<std::string> GetLevels(std::string_view id) const { return Row(id).levels; }
    std::vector<std::string> GetAffinityItems(std::string_view id) const { return Row(id).affinityItems; }
    Assets GetAssets(std::string_view id) const { return Row(id).assets; }
    GenericProperties GetProperties(std::string_view id) const { return Row(id).properties; }
    GameElements GetRestrictions(std::string_view id) const { return Row(id).restrictions; }
    std::vector<EventPrizeData> GetProgressionPrizes(std::string_view eventId) const;  // the greatest value first
    std::vector<EventPrizeData> GetRankPrizes(std::string_view eventId) const;         // the first place first
};

}  // namespace framework
