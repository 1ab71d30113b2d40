#include "server/liveops/team_sync_service.h"

#include <cstdio>

#include "core/context/main_context.h"
#include "core/runtime/server_time.h"
#include "core/util/collection_extensions.h"
#include "data/models/general_parameters.h"
#include "server/connection/team_sync_connection_handler.h"
#include "server/liveops/regional_service.h"

namespace framework {

namespace {

const BindingGroup binding{[](MainContext& context) {
    context.Share<TeamScoreUpdatedSignal, RankChangedSignal>();
    context.Singleton<TeamSyncService, ITeamSyncService>().Shared();
}};

struct TeamScore {
    int score = 0;
    static void Describe(auto& type) { FIELDS(type, score); }
};

TeamData Team(const std::string& id, const std::string& country = {}) {
    TeamData team;
    team.id = id;
    team.teamInfo.countryId = country;
    return team;
}

void Say(const std::string& text) {
    Log::Info("{}: {}", StringLoggingExtensions::Bold(StringLoggingExtensions::Colored("TeamSyncService", Colors::teal)), text);
}

}  // namespace

// Each request settles a promise of its own, whatever else is asked meanwhile.
template <class T>
Promise<T> TeamSyncService::Ask(Type type, Request request, const char* name) {
    Promise<T> promise;
    Routines::Start(connectionHandler->SendRequest(
        type,
        [promise, name](ConnectionHandler::RequestResult result, const std::string& response) {
            Say(fmt::format("Handle{}Response (result={})\nresponse={}", name, ConnectionHandler::NameOf(result), StringExtensions::SSubstring(response, 200)));
            if (result != ConnectionHandler::RequestResult::Ok) return promise.Fail(response);
            try {
                promise.Resolve(FromJson<T>(response));
            } catch (const JsonError& error) { promise.Fail(error.what()); }
        },
        std::move(request)));
    return promise;
}

Promise<std::vector<TeamData>> TeamSyncService::GetTeamsByName(const std::string& namePrefix) {
    return Ask<std::vector<TeamData>>(Type::GetTeamsByName, {.name = namePrefix}, "GetTeamsByName");
}

Promise<std::vector<TeamData>> TeamSyncService::GetTopTeams(bool calcRankChanges) {
    return Ask<std::vector<TeamData>>(Type::GetTeamLeaderboard, {.flag = calcRankChanges}, "GetTopTeams");
}

Promise<std::vector<TeamStateData>> TeamSyncService::GetTeamTopPlayers() {
    return Ask<std::vector<TeamStateData>>(Type::GetPlayersLeaderboard, {.teamData = Team(teamStateModel->GetTeamId())}, "GetTopPlayers");
}

Promise<RankChange> TeamSyncService::CheckRankChanges() {
    Promise<RankChange> promise;
    GetTopTeams(true)
        .Then([promise, own = teamStateModel->GetTeamId()](const std::vector<TeamData>& teams) {
            const int rank = EnumerableExtensions::FirstIndex(teams, [&](const TeamData& team) { return team.id == own; });
            if (rank < 0) return promise.Fail("the player's team has no rank");
            promise.Resolve({.teamRank = rank, .previousTeamRank = rank + teams[static_cast<size_t>(rank)].rankChange});
        })
        .OnFail([promise](const std::string& error) { promise.Fail(error); });
    return promise;
}

Promise<TopData> TeamSyncService::RefreshTopIds() {
    Promise<TopData> promise;
    if (!teamStateModel->PlayerHasATeam()) {
        promise.Fail("Error : the player has no team");
        return promise;
    }
    const auto ask = [this, promise](const std::string& country) {
        Say("CountryCode :" + country);
        const std::string& own = teamStateModel->GetTeamCountry();
        Ask<TopData>(Type::GetTop, {.teamData = Team(teamStateModel->GetTeamId(), own.empty() ? country : own)}, "RefreshTopIds")
            .Then([promise](const TopData& top) { promise.Resolve(top); })
            .OnFail([promise](const std::string& error) { promise.Fail(error); });
    };
    regionalService->GetCountryCode().Then(ask).OnFail([promise](const std::string& error) { promise.Fail(error); });
    return promise;
}

Promise<TeamStateData> TeamSyncService::JoinTeam(const std::string& teamId) {
    return Ask<TeamStateData>(Type::JoinTeam, {.teamData = Team(teamId.empty() ? "0" : teamId)}, "JoinTeam").Then([this](const TeamStateData& joined) {
        teamStateModel->SetState(joined);
    });
}

Promise<TeamData> TeamSyncService::GetTeamData(const std::string& teamId) {
    Promise<TeamData> promise;
    Ask<TeamData>(Type::GetTeam, {.teamData = Team(teamId)}, "GetTeamData")
        .Then([this, promise](const TeamData& team) {
            NotifyTeamScoreIsUpdated(team.score);
            promise.Resolve(team);
        })
        .OnFail([promise](const std::string&) { promise.Fail(std::to_string(RXPrefs::GetValue("TeamScore", 0))); });
    return promise;
}

Promise<int> TeamSyncService::UpdateTeamScore(int scoreToAdd) {
    Promise<int> promise;
    if (!teamStateModel->PlayerHasATeam()) {
        promise.Fail("Error : Attempted to update team score before a team was joined");
        return promise;
    }
    Ask<TeamScore>(Type::UpdateScore, {.score = scoreToAdd}, "UpdateTeamScore")
        .Then([this, promise](const TeamScore& team) {
            NotifyTeamScoreIsUpdated(team.score);
            promise.Resolve(team.score);
        })
        .OnFail([promise](const std::string& error) { promise.Fail(error); });
    return promise;
}

void TeamSyncService::NotifyTeamScoreIsUpdated(int score) {
    RXPrefs::SetValue("TeamScore", score);
    teamScoreUpdatedSignal->Dispatch(score);
}

std::chrono::seconds TeamSyncService::TimeUntilNextTeamScoreReset() {
    int hours = 0, minutes = 0, seconds = 0;
    std::sscanf(generalParameters->GetString("TeamsResetTime", "00:00:00").c_str(), "%d:%d:%d", &hours, &minutes, &seconds);
    const std::chrono::seconds reset = std::chrono::hours(hours) + std::chrono::minutes(minutes) + std::chrono::seconds(seconds), day = std::chrono::days(1);
    // The server counts days in universal time.
    const std::string now = serverTime->GetAsServerString();
    std::sscanf(now.c_str(), "%*d-%*d-%*dT%d:%d:%d", &hours, &minutes, &seconds);
    const std::chrono::seconds passed = std::chrono::hours(hours) + std::chrono::minutes(minutes) + std::chrono::seconds(seconds);
    return (reset - passed + day) % day;
}

}  // namespace framework
