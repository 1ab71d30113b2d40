// Links the player's accounts on networks with the player on the game server, so that another device finds the same player, and
// fetches what friends have reached.
#pragma once

#include <set>

#include "data/models/general_parameters.h"
#include "server/liveops/relationships.h"
#include "server/sync/model_sync_service.h"

namespace framework {

struct SocialSyncStartedSignal : Signal<> {};
struct SocialSyncCompletedSignal : Signal<> {};
struct SocialNetworkServerVerificationCompleteSignal : Signal<SocialNetwork> {};
struct RelationshipsScoresUpdateSignal : Signal<const std::set<std::string>&> {};  // the rows that are new

class ISocialSync {
public:
    virtual ~ISocialSync() = default;
    virtual void RefreshRelationsScores(const std::string& levelConfigId) = 0;
    virtual void RefreshRelationships() = 0;
};

class SocialSync : public Injectable, public Tracked, public ISocialSync {
public:
    void OnInjected() override;
    void ConnectToNetwork(SocialConnectData socialConnectData);
    // The device goes on as another player; "0" begins anew.
    void SwitchUser(const std::string& playerId);
    void RefreshRelationships() override;  // asks the server to look for friends again
    // Once in a while for each level, and whenever there are none.
    void RefreshRelationsScores(const std::string& levelConfigId) override;

private:
    using RequestType = ConnectionHandler::RequestType;
    using RequestResult = ConnectionHandler::RequestResult;
    Routine Connect(SocialConnectData data);
    Routine RequestLink(const SocialConnectData& data);
    void HandleConnectToNetworkResponse(const SocialConnectData& data, RequestResult result, const std::string& response);
    void HandleRelationshipsScores(const std::string& level, RequestResult result, const std::string& response);
    bool ScoresAreDue(const std::string& level) const;

    Inject<SocialStateModel> socialStateModel{this};
    Inject<GameDB> gameDB{this};
    Inject<ModelSyncService> modelSyncService{this};
    Inject<RelationshipScoreStateModel> relationshipScoreStateModel{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel{this};
    Inject<SocialNetworkServerVerificationCompleteSignal> handleSocialServerVerificationSignal{this};
    Inject<SocialSyncStartedSignal> socialSyncStartedSignal{this};
    Inject<SocialSyncCompletedSignal> socialSyncCompletedSignal{this};
    Inject<SyncStatesSignal> syncStatesSignal{this};
    Inject<SyncSharedStateSignal> syncSharedStateSignal{this};
    Inject<RelationshipsScoresUpdateSignal> relationshipsScoresUpdateSignal{this};
    Inject<ConnectionHandler> connectionHandler{this};
};

}  // namespace framework
