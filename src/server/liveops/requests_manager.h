// Invitations, gifts and pleas for help between friends. A friend never has two open ones of the same kind from the player.
#pragma once

#include "server/liveops/relationships.h"

namespace framework {

class RequestsManager : public Injectable {
public:
    int SendRequest(const std::vector<std::string>& friendIds, RequestType requestType);  // to so many
    void SendAllFriendsRequest(RequestType type);
    void UpdateRequestStatus(const std::string& id, RequestStatus newStatus) { requestStateModel->UpdateAppRequestStatus(id, newStatus); }
    bool IsPlayerID(const std::string& friendID) const;
    bool CheckStatus(const std::string& id, RequestStatus status) const { return requestStateModel->CheckRequestStatus(id, status); }
    // Who waits for help, and who has sent a gift.
    std::vector<std::string> RequestsReceivedMessages() const { return Senders(RequestType::askFor); }
    std::vector<std::string> RequestClaimMessages() const { return Senders(RequestType::gift); }

private:
    std::vector<std::string> Senders(RequestType type) const;
    Inject<RequestStateModel> requestStateModel{this};
    Inject<GameDB> gameDB{this};
    Inject<RelationshipStateModel> relationshipStateModel{this};
};

}  // namespace framework
