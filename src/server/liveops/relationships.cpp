#include "server/liveops/relationships.h"

#include <fmt/chrono.h>

#include "core/context/main_context.h"
#include "server/connection/player_info.h"

namespace framework {

static const BindingGroup friends{[](MainContext& context) {
    context.Share<PlayerInfoService, RelationshipsUpdateSignal, RequestReceivedSignal, RelationshipStateModel, RelationshipScoreStateModel,
                  RequestStateModel>();
}};

// Friends

std::string RelationshipStateModel::GetFriendFBNetworkId(std::string_view id) const {
    const RelationshipStateData found = Friend(id);
    const std::string network = found.socialNetworks.empty() ? "" : found.socialNetworks.front().id;
    Log::Info("Friend State {}", Hidden(network));
    return network;
}

std::optional<RelationshipStateData> RelationshipStateModel::GetNextFriendByScore() const {
    const int score = progressStateModel_->GetTopScore();
    const RelationshipStateData *better = nullptr, *best = nullptr;
    for (const RelationshipStateData& other : sharedStateItems_) {
        const int theirs = other.progress.topScore;
        if (theirs >= score && (!better || theirs <= better->progress.topScore)) better = &other;
        if (theirs < score && (!best || theirs > best->progress.topScore)) best = &other;
    }
    if (better || best) return better ? *better : *best;
    Log::Info("RelationshipStateModel.GetNextFriendByScore - Could not find any friends");
    return std::nullopt;
}

void RelationshipStateModel::ValidateAfterSync() {
    Log::Info("Received new relationship data");
    relationshipsUpdateSignal_->Dispatch();
}

// Requests

std::string RequestStateData::ToLogString() const {
    RequestStateData shown = *this;
    shown.requestNetworkId = Hidden(requestNetworkId);
    return ToJson(shown);
}

std::optional<RequestStateData> RequestStateModel::GetAppRequestData(std::string_view id) const {
    const auto request = GetSharedStateItem(id);
    if (!request) Log::Error("RequestStateModel: RequestStateData for ID: {} is does not exist!", id);
    return request;
}

std::string RequestStateModel::GetType(std::string_view id) const {
    const auto request = GetAppRequestData(id);
    return request ? std::string(NameOf(request->type)) : "";
}

RequestStatus RequestStateModel::GetStatus(std::string_view id) const {
    const auto request = GetAppRequestData(id);
    return request ? request->status : RequestStatus::Expired;
}

RequestType RequestStateModel::GetRequestType(std::string_view senderId) const {
    if (const RequestStateData* const request = FirstWith(sharedStateItems_, &RequestStateData::sender, senderId)) return request->type;
    Log::Error("RequestStateModel: RequestStateData for ID: {} is does not exist!", senderId);
    return RequestType::failed;
}

bool RequestStateModel::CheckRequestStatus(std::string_view id, RequestStatus status) const {
    const auto request = GetAppRequestData(id);
    return !request || request->status == status;
}

bool RequestStateModel::IsPlayerID(std::string_view friendId) const {
    const std::string own = PlayerInfoService::PlayerId();
    Log::Info("RequestStateModel - Comparing friendID: {} to playerID: {}! ", friendId, own);
    return friendId == own;
}

Requests RequestStateModel::NewRequests() const {
    Requests news = sharedStateItems_;
    std::erase_if(news, [own = PlayerInfoService::PlayerId()](const RequestStateData& request) {
        return request.receiver != own || request.status != RequestStatus::Sent;
    });
    return news;
}

// The time of day on a clock of twelve hours, and a number that tells requests of the same second apart.
std::string RequestStateModel::NewId(RequestType type) const {
    const std::string now = fmt::format("{:%Y%m%d_%I%M%S}", DateTime::Now().Parts());
    for (int number = Random::Int(100, 999);; ++number) {
        const std::string id = fmt::format("{}_{}_{}", now, NameOf(type), number);
        if (!Find(id)) return id;
    }
}

bool RequestStateModel::CreateAppRequest(const std::vector<std::string>& receiverIds, RequestType type) {
    std::vector<std::string> recipients;
    const std::string own = PlayerInfoService::PlayerId();
    for (const std::string& receiver : receiverIds) {
        const std::string network = relationshipStateModel_->GetFriendFBNetworkId(receiver);
        if (!network.empty()) recipients.push_back(network);
        Log::Info("RequestStateModel - AppReques of type {} is sent from: {} to: {}", NameOf(type), own, receiver);
        Save({NewId(type),
              own,
              receiver,
              socialNetworkService_->GetAccount().UserId,
              type,
              RequestStatus::Sent,
              {},
              serverTime_->GetLocalTime().ToString()});
    }
    Log::Info("{}", recipients.size());

    struct Words {
        std::string_view key, message, title;
    };
    static constexpr Words words[] = {{"Invite", "Invite friends to play together!", "Invite friends"},
                                      {"SendGift", "Send gift to friends!", "Send gift"},
                                      {"AskForHelp", "Ask your friends for lives!", "Ask friends"}};
    std::string message, title;
    if (type != RequestType::failed) {
        const Words& texts = words[static_cast<size_t>(type)];
        message = generalParameterConfigModel_->GetString(std::string(texts.key) + "Message", texts.message);
        title = generalParameterConfigModel_->GetString(std::string(texts.key) + "Title", texts.title);
    }
    socialNetworkService_->FacebookNotificationRequest(message, title, "", recipients);
    return true;
}

bool RequestStateModel::SetStatus(std::string_view id, RequestStatus status) {
    std::optional<RequestStateData> request = GetAppRequestData(id);
    if (!request) return false;
    request->status = status;
    return Save(*request);
}

bool RequestStateModel::UpdateAppRequestStatus(std::string_view id, RequestStatus newStatus) {
    if (!SetStatus(id, newStatus)) return false;
    Log::Info("RequestStateModel - AppRequest status update sent to: {}. New status: {}", id, NameOf(newStatus));
    return true;
}

bool RequestStateModel::HasRequestExpired(std::string_view id) {
    const auto request = GetAppRequestData(id);
    if (!request) return true;
    const std::chrono::hours limit(generalParameterConfigModel_->GetInt("RequestExpirationTime", 0));
    return serverTime_->GetLocalTime() - ServerTime::ToLocal(request->createDate) > limit && SetStatus(id, RequestStatus::Expired);
}

void RequestStateModel::ValidateAfterSync() {
    Log::Info("RequestStateModel: Dispatched RequestReceivedSignal");
    if (const Requests news = NewRequests(); !news.empty()) requestReceivedSignal_->Dispatch(news);
}

}  // namespace framework
