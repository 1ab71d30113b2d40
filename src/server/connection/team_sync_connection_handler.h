// The game server's requests about teams, sent in the same way as all others.
#pragma once

#include "server/connection/connection_handler.h"

namespace framework {

class TeamSyncConnectionHandler : public ConnectionHandler {
public:
    enum class TeamRequestType { AddTeam = 1, JoinTeam, GetTeamsByName, GetTeamLeaderboard, GetPlayersLeaderboard, GetTop, GetTeam, UpdateScore };
    struct TeamRequest {
        int score = 0;        // to add
        TeamData teamData{};  // which team
        std::string name{};   // the beginning of what is looked for
        bool flag = false;    // with changes of rank
    };
    Routine SendRequest(TeamRequestType type, Callback callback, TeamRequest request);

private:
    Request BuildRequest(TeamRequestType type, const TeamRequest& request) const;
    Inject<TeamStateModel> teamStateModel{this};
};

}  // namespace framework
