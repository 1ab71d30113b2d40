// Friends, accounts and the phone's game service: what the contexts do when one of them has news.
#pragma once

#include "core/context/game_command.h"
#include "platform/social/social_services.h"
#include "platform/social/social_signals.h"
#include "server/liveops/match_state.h"
#include "server/liveops/team_sync_service.h"

namespace framework {

// For contexts that want them: no signal of the framework runs these two.
class ReportMaxProgressCommand : public Command {
public:
    void Execute() override;

private:
    Payload<int> levelReached{this};
    Inject<ISyncService> syncService{this};
};

// Brings the player's score of the match to the team.
class RefreshTeamStateCommand : public GameCommand {
public:
    void Execute() override;

private:
    Inject<ITeamSyncService> teamSyncService{this};
    Inject<TeamStateModel> teamStateModel{this};
    Inject<MatchStateModel> matchStateModel{this};
};

}  // namespace framework
