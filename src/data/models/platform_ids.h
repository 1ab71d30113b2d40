// What the game's achievements and leaderboards are called by the game service of the store from which the game came.
#pragma once

#include "data/models/models.h"
#include "engine/device.h"

namespace framework {

// One achievement as one store knows it. The game asks by `name`, and the same name may stand in
// several rows that differ in `store` and `achievementId`, so `id` alone tells the rows apart.
struct AchievementsConfigData {
    std::string id, name, achievementId;
    int progress = 0;
    std::string store;  // "google", "ios" or "all"
    static void Describe(auto& type) { FIELDS(type, id, name, achievementId, progress, store); }
    static std::string GetTableName() { return "achievement_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const {
        return fmt::format("{{ Achievement: id:{} name:{} achievementId:{}progress:{} store:{}}}", id, name, achievementId, progress, store);
    }
};

// The same shape for leaderboards; PlatformId needs `name` and `store` in both records.
struct LeaderboardConfigData {
    std::string id, name, leaderboardId, store;
    static void Describe(auto& type) { FIELDS(type, id, name, leaderboardId, store); }
    static std::string GetTableName() { return "leaderboard_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const {
        return fmt::format("{{ LeaderboardConfigData: id:{} name:{} leaderboardId:{} store:{}}}", id, name, leaderboardId, store);
    }
};

namespace detail {
// Empty if this store has none of that name.
template <class T>
std::string PlatformId(const std::vector<T>& rows, std::string_view name, std::string T::*platformId) {
    // Whatever is not exactly "Android" counts as "ios", a desktop platform too.
    const std::string_view store = Device::Platform() == "Android" ? "google" : "ios";
    // The first fitting row wins, in the order of the table. If an "all" row stands before a
    // "google" row of the same name, Android gets the "all" one.
    for (const T& row : rows)
        if (row.name == name && (row.store == store || row.store == "all")) return row.*platformId;
    return "";
}
}  // namespace detail

class AchievementsConfigModel : public ConfigModel<AchievementsConfigData> {
public:
    // Takes the name, not the row's `id` that GetConfig wants.
    std::string GetAchievementId(std::string_view achievementName) const {
        return detail::PlatformId(configs_, achievementName, &AchievementsConfigData::achievementId);
    }
};

class LeaderboardConfigModel : public ConfigModel<LeaderboardConfigData> {
public:
    std::string GetLeaderboardId(std::string_view leaderboardName) const {
        return detail::PlatformId(configs_, leaderboardName, &LeaderboardConfigData::leaderboardId);
    }
};

}  // namespace framework
