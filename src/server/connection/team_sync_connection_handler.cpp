#include "server/connection/team_sync_connection_handler.h"

#include "core/context/main_context.h"
#include "core/util/encoding.h"

namespace framework {

namespace {
const BindingGroup binding{[](MainContext& context) { context.PerWish<TeamSyncConnectionHandler>().Shared(); }};
}

Routine TeamSyncConnectionHandler::SendRequest(TeamRequestType type, Callback callback, TeamRequest request) {
    const Ref<TeamSyncConnectionHandler> self(this);
    const Build build = [=] { return self->BuildRequest(type, request); };
    return Send(self, build, std::move(callback), "");
}

ConnectionHandler::Request TeamSyncConnectionHandler::BuildRequest(TeamRequestType type, const TeamRequest& request) const {
    const std::string team = "teams/" + Url::Plain(request.teamData.id);
    const std::string player = fmt::format("playerName={}&playerImage={}", PlayerName(), Url::Escape(socialStateModel->GetProfileImage().value));
    switch (type) {
        using enum TeamRequestType;
        case AddTeam: return {"teams?" + player, ToJson(request.teamData), "AddTeamRequest"};
        case JoinTeam: return {team + "/players?" + player, " ", "JoinTeamRequest"};
        case GetTeamsByName: return {"teams?query=" + Url::Escape(request.name), {}, "GetTeamsByNameRequest"};
        case GetTeamLeaderboard: return {"teams/leaderboard?rankChange=" + TextOf(request.flag), {}, "GetTopTeamsRequest"};
        case GetPlayersLeaderboard: return {team + "/leaderboard", {}, "GetTopPlayersRequest"};
        case GetTop: return {team + "/top?country=" + Url::Plain(request.teamData.teamInfo.countryId), {}, "GetTopRequest"};
        case GetTeam: return {team, {}, "GetTeamRequest"};
        case UpdateScore:
            return {fmt::format("teams/{}/score?score={}", Url::Plain(teamStateModel->GetTeamId()), request.score), " ", "UpdateScoreRequest"};
    }
    throw std::invalid_argument("no such request");
}

}  // namespace framework
