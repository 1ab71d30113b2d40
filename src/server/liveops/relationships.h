// The player's friends as the game server knows them: how far they are, how they do in levels, and what they ask for.
#pragma once

#include "core/runtime/server_time.h"
#include "data/models/general_parameters.h"
#include "data/models/progress_state.h"
#include "platform/social/social_services.h"

namespace framework {

// Holds the records of friends, of scores by level and of requests between players, with the
// models that answer questions about them. A record lists its fields in Describe and names its
// table; its model finds it by id. The lookups shown replace a missing record with a default one,
// so a getter's empty text or 0 can mean either "unknown id" or a real value. Requests build on
// friends: the request model injects the friend model, not the other way round.
enum class RequestType { invite, gift, askFor, failed };
// Sent and Received count as open when RequestsManager::SendRequest looks for an earlier request.
// Once it is Claimed or Expired, the same kind can go to the same friend again.
enum class RequestStatus { Sent, Received, Claimed, Expired };

struct RelationshipStateData {
    std::string id;
    std::vector<SocialNetworkData> socialNetworks;  // the first one gets notes
    std::string name;
    ProgressStateData progress;
    AssetData image;
    int requestCount = 0;
    std::string timeFromLastRequest;
    // The auto parameter makes this a template, so the body has to stay in the header, and one
    // list of fields serves every kind of visitor.
    static void Describe(auto& type) { FIELDS(type, id, socialNetworks, name, progress, image, requestCount, timeFromLastRequest); }
    static std::string GetTableName() { return "relationship_state"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const { return fmt::format("RelationshipStateData: progress={}", ToJson(progress)); }  // nobody's name
};

struct RelationshipsUpdateSignal : Signal<> {};

// For somebody who is no friend the answers are 0 and empty.
class RelationshipStateModel : public SharedStateModel<RelationshipStateData> {
public:
    int GetFriendCount() const { return static_cast<int>(sharedStateItems_.size()); }
    // By value, like the getters of text below: Friend() returns a temporary copy, and a reference
    // into it would dangle as soon as the call ends.
    std::string GetFriendName(std::string_view id) const { return Friend(id).name; }
    int GetFriendMaxLevel(std::string_view id) const { return Friend(id).progress.maxLevel; }
    int GetFriendTopScore(std::string_view id) const { return Friend(id).progress.topScore; }
    std::string GetFriendImage(std::string_view id) const { return Friend(id).image.value; }
    std::string GetFriendFBNetworkId(std::string_view id) const;
    // The one to beat: the next better score, or the best of all when the player has it.
    std::optional<RelationshipStateData> GetNextFriendByScore() const;

protected:
    void ValidateAfterSync() override;

private:
    // Copies the whole record on each call, so reading several values of one friend costs several
    // lookups. For an unknown id the id of the result is empty, too.
    RelationshipStateData Friend(std::string_view id) const { return GetSharedStateItem(id).value_or(RelationshipStateData()); }
    Inject<ProgressStateModel> progressStateModel_{this};
    Inject<RelationshipsUpdateSignal> relationshipsUpdateSignal_{this};
};

// One record for each level, not for each friend: the scores of that level are together in one
// list.
struct RelationshipScoreStateData {
    std::string id;  // the level
    std::vector<ScoreData> scores;
    static void Describe(auto& type) { FIELDS(type, id, scores); }
    static std::string GetTableName() { return "relationship_score_state"; }
    const std::string& GetId() const { return id; }
};

class RelationshipScoreStateModel : public SharedStateModel<RelationshipScoreStateData> {
public:
    // A level without a record and a level without scores both give an empty list. The list is
    // moved out of the temporary record, not copied a second time.
    std::vector<ScoreData> GetScores(std::string_view levelConfigId) const {
        return GetSharedStateItem(levelConfigId).value_or(RelationshipScoreStateData()).scores;
    }
};

// One request has one receiver, though CreateAppRequest takes a list of them. SendRequest compares
// sender, receiver, type and status to find out whether an earlier one is still open.
struct RequestStateData {
    std::string id, sender, receiver, requestNetworkId;
    RequestType type = RequestType::invite;
    RequestStatus status = RequestStatus::Sent;
    GenericProperties data;
    std::string createDate;
    // The parameter is called record here because the struct has a member named type, which a
    // parameter of that name would hide from the field list.
    static void Describe(auto& record) { FIELDS(record, id, sender, receiver, requestNetworkId, type, status, data, createDate); }
    static std::string GetTableName() { return "request_state"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const;
};
using Requests = std::vector<RequestStateData>;

// The list is passed by reference, so a listener that needs the requests after the signal should
// keep a copy.
struct RequestReceivedSignal : Signal<const Requests&> {};

// Requests between friends. One that is not there is an error line and a neutral answer.
class RequestStateModel : public SharedStateModel<RequestStateData> {
public:
    // Builds the whole list to count it. HasNewRequests goes the same way, so asking for both does
    // the work twice.
    int NewRequestsCount() const { return static_cast<int>(NewRequests().size()); }
    bool HasNewRequests() const { return NewRequestsCount() > 0; }
    std::optional<RequestStateData> GetAppRequestData(std::string_view id) const;
    std::string GetSender(std::string_view id) const { return Request(id).sender; }
    std::string GetReceiver(std::string_view id) const { return Request(id).receiver; }
    std::string GetCreateDate(std::string_view id) const { return Request(id).createDate; }
    std::string GetType(std::string_view id) const;
    RequestStatus GetStatus(std::string_view id) const;
    // Takes the id of a friend, whereas GetSender and GetReceiver take the id of a request.
    RequestType GetRequestType(std::string_view senderId) const;  // of the first one that this friend sent
    bool CheckRequestStatus(std::string_view id, RequestStatus status) const;
    bool IsPlayerID(std::string_view friendId) const;

    // RequestsManager::SendRequest removes the receivers who have an open request of this type
    // beforehand, and does not call this with an empty list.
    bool CreateAppRequest(const std::vector<std::string>& receiverIds, RequestType type);
    bool UpdateAppRequestStatus(std::string_view id, RequestStatus newStatus);
    void MarkReceivedRequest(std::string_view id) { SetStatus(id, RequestStatus::Received); }
    void ClaimReceivedRequest(std::string_view id) { SetStatus(id, RequestStatus::Claimed); }
    // A question that can change the status, so it is not const and cannot be asked through a
    // const model.
    bool HasRequestExpired(std::string_view id);  // marks it, too

protected:
    void ValidateAfterSync() override;

private:
    // The default record says invite and Sent, so its type and status do not prove that the
    // request exists. Its empty id tells the difference.
    RequestStateData Request(std::string_view id) const { return GetAppRequestData(id).value_or(RequestStateData()); }
    Requests NewRequests() const;
    std::string NewId(RequestType type) const;
    bool SetStatus(std::string_view id, RequestStatus status);

    Inject<ServerTime> serverTime_{this};
    Inject<RequestReceivedSignal> requestReceivedSignal_{this};
    Inject<ISocialNetworkService> socialNetworkService_{this};
    Inject<RelationshipStateModel> relationshipStateModel_{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel_{this};
};

}  // namespace framework

// Stands outside the namespace, hence the full type names. The enumerators are repeated by hand:
// one that is added above has to be added here as well.
NAMES(framework::RequestType, invite, gift, askFor, failed)
NAMES(framework::RequestStatus, Sent, Received, Claimed, Expired)
