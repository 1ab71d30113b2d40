// Teams of players on the game server: looking for one, joining it, its score, and where it stands. A team's score begins anew
// every day.
#pragma once

#include "data/models/social_state.h"
#include "engine/promise.h"

namespace framework {

struct TopData {
    std::vector<std::string> topPlayers, topTeams;  // ids
    static void Describe(auto& type) { FIELDS(type, topPlayers, topTeams); }
};

struct RankChange {
    int teamRank = 0, previousTeamRank = 0, playerRank = 0, previousPlayerRank = 0;
    bool IsPlayerRankChanged() const { return playerRank != previousPlayerRank; }
    bool IsTeamRankChanged() const { return teamRank != previousTeamRank; }
    std::string ToString() const { return ToJson(*this); }
    static void Describe(auto& type) { FIELDS(type, teamRank, previousTeamRank, playerRank, previousPlayerRank); }
};

struct TeamScoreUpdatedSignal : Signal<int> {};
struct RankChangedSignal : Signal<const RankChange&> {};

class ITeamSyncService {
public:
    virtual ~ITeamSyncService() = default;
    virtual Promise<std::vector<TeamData>> GetTeamsByName(const std::string& namePrefix) = 0;
    virtual Promise<std::vector<TeamData>> GetTopTeams(bool calcRankChanges) = 0;
    virtual Promise<std::vector<TeamStateData>> GetTeamTopPlayers() = 0;
    virtual Promise<RankChange> CheckRankChanges() = 0;  // how the player's team has moved
    virtual Promise<TopData> RefreshTopIds() = 0;
    virtual Promise<TeamStateData> JoinTeam(const std::string& teamId) = 0;
    virtual Promise<TeamData> GetTeamData(const std::string& teamId) = 0;
    virtual Promise<int> UpdateTeamScore(int scoreToAdd) = 0;  // the team's new score
    virtual std::chrono::seconds TimeUntilNextTeamScoreReset() = 0;
};

}  // namespace framework
