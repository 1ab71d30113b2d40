// Teams of players on the game server: looking for one, joining it, its score, and where it stands. A team's score begins anew
// every day.
#pragma once

#include "core/runtime/server_time.h"
#include "data/models/general_parameters.h"
#include "data/models/social_state.h"
#include "engine/promise.h"
#include "server/connection/team_sync_connection_handler.h"
#include "server/liveops/regional_service.h"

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

class TeamSyncService : public Injectable, public Tracked, public ITeamSyncService {
public:
    Promise<std::vector<TeamData>> GetTeamsByName(const std::string& namePrefix) override;
    Promise<std::vector<TeamData>> GetTopTeams(bool calcRankChanges) override;
    Promise<std::vector<TeamStateData>> GetTeamTopPlayers() override;
    Promise<RankChange> CheckRankChanges() override;
    Promise<TopData> RefreshTopIds() override;
    Promise<TeamStateData> JoinTeam(const std::string& teamId) override;
    Promise<TeamData> GetTeamData(const std::string& teamId) override;
    Promise<int> UpdateTeamScore(int scoreToAdd) override;
    std::chrono::seconds TimeUntilNextTeamScoreReset() override;

private:
    using Type = TeamSyncConnectionHandler::TeamRequestType;
    using Request = TeamSyncConnectionHandler::TeamRequest;
    template <class T>
    Promise<T> Ask(Type type, Request request, const char* name);
    void NotifyTeamScoreIsUpdated(int score);

    Inject<TeamStateModel> teamStateModel{this};
    Inject<TeamSyncConnectionHandler> connectionHandler{this};
    Inject<RegionalService> regionalService{this};
    Inject<ServerTime> serverTime{this};
    Inject<GeneralParameterConfigModel> generalParameters{this};
    Inject<TeamScoreUpdatedSignal> teamScoreUpdatedSignal{this};
};

}  // namespace framework
