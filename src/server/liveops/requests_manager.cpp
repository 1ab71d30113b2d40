/*
 * Sends requests to friends and lists who has sent some to the player. Before sending, the stored
 * requests are read from the database and compared with the wanted receivers; the request model
 * creates the requests for those who are left.
 */
#include "server/liveops/requests_manager.h"

#include "core/context/main_context.h"
#include "core/util/collection_extensions.h"
#include "server/connection/player_info.h"

namespace framework {

namespace {
const BindingGroup binding{[](MainContext& context) { context.Share<RequestsManager>(); }};
}

int RequestsManager::SendRequest(const std::vector<std::string>& friendIds, RequestType requestType) {
    const Requests known = gameDB->LoadSharedState<RequestStateData>();
    const std::string own = PlayerInfoService::PlayerId();
    std::vector<std::string> receivers = friendIds;
    std::erase_if(receivers, [&](const std::string& id) {
        return std::ranges::any_of(known, [&](const RequestStateData& request) {
            // With an open gift to the first of two friends, a new gift goes to the second alone
            // and the answer is 1. An open gift does not stop a plea for help, since the type has
            // to match as well.
            const bool open = request.status == RequestStatus::Sent || request.status == RequestStatus::Received;
            return open && request.sender == own && request.receiver == id && request.type == requestType;
        });
    });
    // When nobody is left the model is not called, and the answer is 0.
    if (!receivers.empty()) requestStateModel->CreateAppRequest(receivers, requestType);
    return static_cast<int>(receivers.size());
}

void RequestsManager::SendAllFriendsRequest(RequestType type) {
    SendRequest(ICollectionExtensions::Select(relationshipStateModel->GetAllSharedState(), [](const auto& one) { return one.id; }), type);
}

bool RequestsManager::IsPlayerID(const std::string& friendID) const {
    const bool own = requestStateModel->IsPlayerID(friendID);
    Log::Info("RequestManagerServiceView: This is {}player id.", own ? "" : "NOT ");
    return own;
}

// A friend appears once for each matching request, so the list can name the same sender more than
// once.
std::vector<std::string> RequestsManager::Senders(RequestType type) const {
    std::vector<std::string> senders;
    for (const RequestStateData& request : requestStateModel->GetAllSharedState())
        if (request.status == RequestStatus::Received && request.type == type) senders.push_back(request.sender);
    return senders;
}

}  // namespace framework
