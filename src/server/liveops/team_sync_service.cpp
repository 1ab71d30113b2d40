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

class TeamSyncService : public Injectable, public Tracked, public ITeamSyncService {
public:
    Promise<std::vector<TeamData>> GetTeamsByName(const std::string& namePrefix) override {
        return Ask<std::vector<TeamData>>(Type::GetTeamsByName, {.name = namePrefix}, "GetTeamsByName");
    }
    Promise<std::vector<TeamData>> GetTopTeams(bool calcRankChanges) override {
        return Ask<std::vector<TeamData>>(Type::GetTeamLeaderboard, {.flag = calcRankChanges}, "GetTopTeams");
    }
    Promise<std::vector<TeamStateData>> GetTeamTopPlayers() override {
        return Ask<std::vector<TeamStateData>>(Type::GetPlayersLeaderboard, {.teamData = Team(teamStateModel->GetTeamId())}, "GetTopPlayers");
    }
    Promise<RankChange> CheckRankChanges() override {
        return GetTopTeams(true).AndThen([own = teamStateModel->GetTeamId()](const std::vector<TeamData>& teams) {
            const int rank = EnumerableExtensions::FirstIndex(teams, [&](const TeamData& team) { return team.id == own; });
            if (rank < 0) return Promise<RankChange>::Failing("the player's team has no rank");
            return Promise<RankChange>::Of({.teamRank = rank, .previousTeamRank = rank + teams[static_cast<size_t>(rank)].rankChange});
        });
    }
    Promise<TopData> RefreshTopIds() override {
        if (!teamStateModel->PlayerHasATeam()) return Promise<TopData>::Failing("Error : the player has no team");
        return regionalService->GetCountryCode().AndThen([this](const std::string& country) {
            Say("CountryCode :" + country);
            const std::string& own = teamStateModel->GetTeamCountry();
            return Ask<TopData>(Type::GetTop, {.teamData = Team(teamStateModel->GetTeamId(), own.empty() ? country : own)}, "RefreshTopIds");
        });
    }
    Promise<TeamStateData> JoinTeam(const std::string& teamId) override {
        return Ask<TeamStateData>(Type::JoinTeam, {.teamData = Team(teamId.empty() ? "0" : teamId)}, "JoinTeam")
            .Then([this](const TeamStateData& joined) { teamStateModel->SetState(joined); });
    }
    Promise<TeamData> GetTeamData(const std::string& teamId) override {
        Promise<TeamData> promise;
        Ask<TeamData>(Type::GetTeam, {.teamData = Team(teamId)}, "GetTeamData")
            .Then([this, promise](const TeamData& team) {
                NotifyTeamScoreIsUpdated(team.score);
                promise.Resolve(team);
            })
            .OnFail([promise](const std::string&) { promise.Fail(std::to_string(RXPrefs::GetValue("TeamScore", 0))); });
        return promise;
    }
    Promise<int> UpdateTeamScore(int scoreToAdd) override {
        if (!teamStateModel->PlayerHasATeam()) return Promise<int>::Failing("Error : Attempted to update team score before a team was joined");
        return Ask<TeamScore>(Type::UpdateScore, {.score = scoreToAdd}, "UpdateTeamScore").AndThen([this](const TeamScore& team) {
            NotifyTeamScoreIsUpdated(team.score);
            return Promise<int>::Of(team.score);
        });
    }
    std::chrono::seconds TimeUntilNextTeamScoreReset() override {
        const auto clock = [](const std::string& text) {
            int hours = 0, minutes = 0, seconds = 0;
            std::sscanf(text.c_str(), "%d:%d:%d", &hours, &minutes, &seconds);
            return std::chrono::hours(hours) + std::chrono::minutes(minutes) + std::chrono::seconds(seconds);
        };
        const std::chrono::seconds day = std::chrono::days(1);
        const std::string now = serverTime->GetAsServerString();  // the server counts days in universal time
        return (clock(generalParameters->GetString("TeamsResetTime", "00:00:00")) - clock(now.substr(now.find('T') + 1)) + day) % day;
    }

private:
    using Type = TeamSyncConnectionHandler::TeamRequestType;
    using Request = TeamSyncConnectionHandler::TeamRequest;

    // Each request settles a promise of its own, whatever else is asked meanwhile.
    template <class T>
    Promise<T> Ask(Type type, Request request, const char* name) {
        Promise<T> promise;
        Routines::Start(connectionHandler->SendRequest(
            type,
            [promise, name](ConnectionHandler::RequestResult result, const std::string& response) {
                Say(fmt::format("Handle{}Response (result={})\nresponse={}", name, ConnectionHandler::NameOf(result),
                                ConnectionHandler::Short(response)));
                if (result != ConnectionHandler::RequestResult::Ok) return promise.Fail(response);
                try {
                    promise.Resolve(FromJson<T>(response));
                } catch (const JsonError& error) { promise.Fail(error.what()); }
            },
            std::move(request)));
        return promise;
    }

    void NotifyTeamScoreIsUpdated(int score) {
        RXPrefs::SetValue("TeamScore", score);
        teamScoreUpdatedSignal->Dispatch(score);
    }

    Inject<TeamStateModel> teamStateModel{this};
    Inject<TeamSyncConnectionHandler> connectionHandler{this};
    Inject<RegionalService> regionalService{this};
    Inject<ServerTime> serverTime{this};
    Inject<GeneralParameterConfigModel> generalParameters{this};
    Inject<TeamScoreUpdatedSignal> teamScoreUpdatedSignal{this};
};

const BindingGroup binding{[](MainContext& context) {
    context.Share<TeamScoreUpdatedSignal, RankChangedSignal>();
    context.Singleton<TeamSyncService, ITeamSyncService>().Shared();
}};

}  // namespace

}  // namespace framework
