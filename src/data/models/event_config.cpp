/*
 * Writes an event out for the log and hands out its two prize lists in sorted order.
 */
#include "data/models/event_config.h"

namespace framework {

std::string EventConfigData::ToLogString() const {
    return FormatText(
        "EventConfigData: Id: {0}, Name: {1}, Description: {2}, ObjectiveId: {3}, StartTime: {4}, EndTime: {5}, \n\t\t\tLevels: "
        "{6}, AffinityItems: {7}, Rank Prizes: {8}, Progression Prizes: {9}, Assets: {10}, Properties:{11}",
        id, name, description, objectiveId, startTime, endTime, levels, affinityItems, rankPrizes, progressionPrizes, assets, properties);
}

std::vector<EventPrizeData> EventConfigModel::GetProgressionPrizes(std::string_view eventId) const {
    // Sorted as a copy, so the row keeps its own order; prizes with equal values may come out in
    // either order.
    std::vector<EventPrizeData> prizes = Row(eventId).progressionPrizes;
    std::ranges::sort(prizes, std::greater(), &EventPrizeData::value);
    return prizes;
}

std::vector<EventPrizeData> EventConfigModel::GetRankPrizes(std::string_view eventId) const {
    std::vector<EventPrizeData> prizes = Row(eventId).rankPrizes;
    // The empty braces stand for the default comparison, which is ascending: 3, 1, 2 become 1, 2,
    // 3.
    std::ranges::sort(prizes, {}, &EventPrizeData::value);
    return prizes;
}

}  // namespace framework
