// Asks the game server: builds the request, sends it, tries again when the way is bad, and says in one code what came of it.
// Errors are codes, never exceptions, and whoever asks is answered exactly once.
//
//     Routines::Start(connection->SendRequest(ConnectionHandler::RequestType::GetVersion, [](auto result, const std::string& text) {
//         if (result == ConnectionHandler::RequestResult::Ok) ...
//     }));
//
// Within a routine wait for a function of your own that returns this: see ARCHITECTURE.md on `co_await`.
// Requests of one handler may overlap. Tokens never stand in the log.
#pragma once

#include "data/db/game_db.h"
#include "data/models/small_states.h"
#include "data/models/social_state.h"
#include "engine/http.h"
#include "engine/inject.h"

namespace framework {

// One account on a network, to be linked with the player.
struct SocialConnectData {
    SocialNetwork network = SocialNetwork::NoNetwork;
    std::string email, photoUrl, userName, userId, userToken;
    bool firstTimeConnect = false, initiatedByUser = false;
};

enum class HerixAnalyticsEventType { LevelReport, ReviveReport, CinemaReport, CustomReport };

class ConnectionHandler : public Injectable, public Tracked {
public:
    enum class RequestType {
        Login = 1,
        GetData,
        SyncData,
        ConnectToSocialNetwork = 5,
        GetVersion,
        GetAvatar,
        UploadConfig,
        GetRelationshipsScores,
        PushNotificationData,
        GetServerTime,
        RefreshRelationships,
        EventSystemRegistration,
        GetTopLeaderboardRequest,
        GetRankAndNeighboursRequest,
        GetCountry
    };
    // The server may answer with other numbers, too.
    enum class RequestResult {
        NoInternet,
        OkWithErrorInside,
        CantReachServer,
        ClientUpdateRequired = 17,
        Continue = 100,
        Ok = 200,
        MovedPermanently = 301,
        BadRequest = 400,
        UnAuthorized = 401,
        NotFound = 404,
        InternalServerError = 500
    };
    using Callback = std::function<void(RequestResult result, const std::string& text)>;
    static constexpr int MaxRequestRetries = 3;
    static constexpr float RequestFailWaitTime = 0.5f;

    void OnInjected() override { Init(gameDB.Get()); }
    // Without a database, before the start has got that far, requests carry no token.
    void Init(GameDB* database);

    Routine SendRequest(RequestType type, Callback callback, std::string data = {}, SocialConnectData identity = {},
                        std::string uploadTableName = {});
    // One try, and nobody waits for the answer.
    Routine SendAnalyticsReport(HerixAnalyticsEventType eventType, std::string data, std::string customEndPoint = {});

    static std::string NameOf(RequestResult result);                                                     // its number, if it has no name
    static std::string Short(std::string_view text) { return StringExtensions::SSubstring(text, 200); }  // for the log

protected:
    struct Request {
        std::string path;                 // below the server's address
        std::optional<std::string> body;  // none: only asks
        std::string name;                 // in the log
        std::string logBody{};
    };
    struct Outcome {
        RequestResult result = RequestResult::Ok;
        std::string text;
        bool CanBeTriedAgain() const {
            return result == RequestResult::NoInternet || result == RequestResult::CantReachServer || result == RequestResult::InternalServerError;
        }
    };
    // Built anew for each try: a new token or player may have come meanwhile.
    using Build = std::function<Request()>;
    static Routine Send(Ref<ConnectionHandler> self, Build build, Callback callback, std::string name);
    static Routine Attempt(Ref<ConnectionHandler> self, Request request, Outcome* outcome);

    std::string PlayerName() const { return Escaped(socialStateModel->GetPlayerName()); }
    static std::string Escaped(std::string_view text);
    Inject<SocialStateModel> socialStateModel{this};

private:
    Request BuildRequest(RequestType type, const std::string& data, const SocialConnectData& identity, const std::string& uploadTableName) const;
    std::string SyncInfo(std::string_view key) const;
    HttpRequest::Headers Headers() const;
    void LogRequest(const Request& request, const HttpRequest::Headers& headers) const;
    static RequestResult Evaluate(const HttpRequest& request);
    static Routine CheckInternetConnection(bool* available);

    Inject<GameDB> gameDB{this};
    Inject<EventStateModel> eventStateModel{this};
    GameDB* database_ = nullptr;
    std::string url_, clientVersion_, clientConfigVersion_;
};

}  // namespace framework

NAMES(framework::ConnectionHandler::RequestType, Login, GetData, SyncData, ConnectToSocialNetwork, GetVersion, GetAvatar, UploadConfig,
      GetRelationshipsScores, PushNotificationData, GetServerTime, RefreshRelationships, EventSystemRegistration, GetTopLeaderboardRequest,
      GetRankAndNeighboursRequest, GetCountry)
NAMES(framework::ConnectionHandler::RequestResult, NoInternet, OkWithErrorInside, CantReachServer, ClientUpdateRequired, Ok, MovedPermanently,
      BadRequest, UnAuthorized, NotFound, InternalServerError)
