/*
 * Turns a request type and its data into an HTTP call to the game server, and the answer into one
 * result code. `SendRequest` packs its arguments into a builder; `Send` calls that for each try,
 * leaves the exchange to `Attempt` and hands the last outcome to the callback. `Attempt` lets
 * `Evaluate` judge what came back, or probes the network if there was only an error. `Init` has to
 * run first, because it sets the address and versions that requests use. Analytics reports go
 * straight to a single `Attempt`.
 */
#include "server/connection/connection_handler.h"

#include "core/context/main_context.h"
#include "core/runtime/configuration_service.h"
#include "core/util/encoding.h"
#include "engine/device.h"
#include "server/connection/network_check.h"
#include "server/connection/player_info.h"

namespace framework {

namespace {

const BindingGroup binding{[](MainContext& context) { context.PerWish<ConnectionHandler>().Shared(); }};

// Has to end in a slash: `Init` may fall back to it after the step that adds a missing one.
constexpr std::string_view DefaultUrl = "https://game.glamvine.example/";
const std::string Blank = " ";  // the body of requests that say everything in their address

// Empties the values but keeps the keys: `socialToken=abc&playerName=x` becomes
// `socialToken=&playerName=x`. Without a following `&` the count gets so large that `erase` cuts
// to the end of the text.
std::string WithoutSecrets(std::string url) {
    for (const std::string_view key : {"socialToken=", "registerToken="})
        if (const size_t at = url.find(key); at != std::string::npos) url.erase(at + key.size(), url.find('&', at) - at - key.size());
    return url;
}

std::string Tag() { return StringLoggingExtensions::Bold(StringLoggingExtensions::Colored("ConnectionHandler", Colors::green)); }

}  // namespace

// The server's own numbers are cast into the enum unchecked, so a value may have no name; 418 then
// reads "418".
std::string ConnectionHandler::NameOf(RequestResult result) {
    const std::string_view name = engine::NameOf(result);
    return name.empty() ? std::to_string(static_cast<int>(result)) : std::string(name);
}

std::string ConnectionHandler::Escaped(std::string_view text) { return Url::Escape(text); }

void ConnectionHandler::Init(GameDB* database) {
    database_ = database;
    const ConfigurationService configuration;
    // A missing setting is told by the marker `Missing`, so a setting that is present but empty
    // stays empty and does not get the default.
    const auto read = [&](std::string_view key, std::string_view otherwise) {
        const std::string value = configuration.GetConfigParam(key);
        return value == ConfigurationService::Missing ? std::string(otherwise) : value;
    };
    url_ = read("server", DefaultUrl);
    // Request paths are appended without a slash of their own.
    if (!url_.ends_with('/')) url_ += '/';
    // Tokens and names travel: only testers may send them in the open.
    if (!url_.starts_with("https://") && !Device::Development()) {
        Log::Error("ConnectionHandler: the game server is only asked by https, not at {}", url_);
        url_ = DefaultUrl;
    }
    clientVersion_ = read("clientVersion", "1.0");
    clientConfigVersion_ = read("clientConfigVersion", "1.0");
}

// Without a database the value is empty, but its key still stands in the address, as in
// `?lastStateUpdate=`.
std::string ConnectionHandler::SyncInfo(std::string_view key) const { return database_ ? Url::Plain(database_->LoadSyncInfo(key)) : ""; }

// Fills in path, body, log name and log text. The body also picks the method that the log shows:
// none is a GET, any other a POST, which is why some cases send `Blank`.
ConnectionHandler::Request ConnectionHandler::BuildRequest(RequestType type, const std::string& data, const SocialConnectData& identity,
                                                           const std::string& uploadTableName) const {
    const std::string id = Url::Plain(PlayerInfoService::PlayerId()), player = "players/" + id;
    // These are lambdas so that the database and the event model are read only by the cases that
    // need them.
    const auto what = [&] { return Url::Plain(data); };
    const auto since = [&] { return "?lastStateUpdate=" + SyncInfo("lastStateUpdate"); };
    const auto shared = [&] { return "&lastSharedUpdate=" + SyncInfo("lastSharedStateUpdate") + "&maxProgress=" + SyncInfo("maxProgress"); };
    // The address takes the event's name through `Url::Plain`, while the model looks up the bucket
    // by the name as it was given.
    const auto leaderboard = [&] { return fmt::format("events/{}/bucket/{}/leaderboard/", what(), eventStateModel->GetPlayerBucket(data)); };
    switch (type) {
        using enum RequestType;
        case Login:
            return {fmt::format("players/login?playerId={}&platform={}", id, Device::Platform() == "Android" ? "Android" : "Other"), Blank,
                    "LoginRequest"};
        case GetData: return {player + since() + "&lastConfigUpdate=" + SyncInfo("lastConfigUpdate") + shared(), {}, "GetDataRequest"};
        case SyncData: return {player + since() + shared(), data, "SaveRequest", Short(data)};
        case ConnectToSocialNetwork: {
            // The body exists only on a first connection; later ones carry everything in the
            // address and have no body at all.
            const std::string first = identity.firstTimeConnect ? "FirstTimeConnect" : "";
            return {fmt::format("{}/socialstate?type={}&id={}&socialToken={}&playerName={}&playerEmail={}&playerImage={}", player,
                                engine::NameOf(identity.network), Escaped(identity.userId), Escaped(identity.userToken), Escaped(identity.userName),
                                Escaped(identity.email), Escaped(identity.photoUrl)),
                    first.empty() ? std::nullopt : std::optional(first), "ConnectToNetworkRequest", first};
        }
        case GetVersion: return {"version", {}, "GetVersionRequest"};
        case GetAvatar: return {"players/" + what() + "/avatar", {}, "GetAvatarRequest"};
        case UploadConfig: return {"admin/gamedata/" + Url::Plain(uploadTableName), data, "UploadConfigDataRequest", data.substr(0, 100)};
        case GetRelationshipsScores: return {player + "/realtionshipsScore/" + what(), {}, "GetRelationshipsScoresRequest"};
        case PushNotificationData: return {player + "/pushToken?registerToken=" + what(), {}, "GetTokenRequest"};
        case GetServerTime: return {"serverTime", {}, "GetServerTime"};
        case RefreshRelationships: return {player + "/refreshRelationships", Blank, "RefreshRelationshipsRequest"};
        case EventSystemRegistration: return {fmt::format("events/{}/{}?playerName={}", what(), player, PlayerName()), Blank, "RegisterEventRequest"};
        case GetTopLeaderboardRequest: return {leaderboard() + "top", {}, "TopEventLeaderboardRequest"};
        case GetRankAndNeighboursRequest:
            return {leaderboard() + "neighbors?score=" + std::to_string(eventStateModel->GetEventScore(data)), {}, "RankAndNeighboursRequest"};
        case GetCountry: return {"country", {}, "GetCountryRequest"};
    }
    // Reached by a number without a case, such as 4, which the enum leaves out.
    throw std::invalid_argument("no such request");
}

// Not a coroutine itself: its parameters are gone once it returns, so the builder captures copies
// of them and `Send` works from those.
Routine ConnectionHandler::SendRequest(RequestType type, Callback callback, std::string data, SocialConnectData identity,
                                       std::string uploadTableName) {
    const Ref<ConnectionHandler> self(this);
    const Build build = [=] { return self->BuildRequest(type, data, identity, uploadTableName); };
    return Send(self, build, std::move(callback), std::string(engine::NameOf(type)));
}

// Static, with the handler passed as a `Ref`, because the routine goes on long after the call.
// `outcome` lives in this routine's frame, where `Attempt` can write to it while this one waits.
Routine ConnectionHandler::Send(Ref<ConnectionHandler> self, Build build, Callback callback, std::string name) {
    Outcome outcome;
    for (int tries = 1;; ++tries) {
        co_await Attempt(self, build(), &outcome);
        if (!outcome.CanBeTriedAgain()) break;
        // The limit counts the first try as well: with 3, there are at most three attempts and two
        // waits of half a second between them.
        if (tries == MaxRequestRetries) {
            Log::Info("Failed to perform request {} times. Canceling request.", MaxRequestRetries);
            break;
        }
        co_await RealSeconds{RequestFailWaitTime};
        if (!name.empty()) Log::Info("Request [{}] failed with result [{}] retrying #{}", name, NameOf(outcome.result), tries);
    }
    // Success, a final refusal and used-up tries all end here, which gives the single answer.
    callback(outcome.result, outcome.text);
}

// One exchange without repetition. `outcome` must outlive the routine; both ways out fill in its
// code and its text.
Routine ConnectionHandler::Attempt(Ref<ConnectionHandler> self, Request request, Outcome* outcome) {
    HttpRequest::Headers headers = self->Headers();
    headers["Content-Length"] = std::to_string(request.body.value_or("").size());
    self->LogRequest(request, headers);
    const std::shared_ptr<HttpRequest> http = HttpRequest::Send(self->url_ + request.path, headers, request.body);
    co_await http->Finished();
    // Only an error with no body at all leads to the probe below. An error with a body shows that
    // a server answered, and an empty body without an error is still judged by its headers.
    if (http->Error().empty() || !http->Text().empty()) {
        outcome->result = Evaluate(*http);
        outcome->text = http->Error().empty() ? http->Text() : http->Error();
        co_return;
    }
    bool online = false;
    co_await CheckInternetConnection(&online);
    Log::Info("Request result - {}", online ? "can't reach server" : "no internet");
    *outcome = {online ? RequestResult::CantReachServer : RequestResult::NoInternet, http->Error()};
}

// An error object in the body counts more than the header, and that more than the status.
ConnectionHandler::RequestResult ConnectionHandler::Evaluate(const HttpRequest& request) {
    using enum RequestResult;
    // This code may be tried again, unlike `OkWithErrorInside` below.
    if (!request.Error().empty()) return InternalServerError;
    // The text has to match exactly, without spaces between the braces and the key.
    if (request.Text().find(R"({"error":{)") != std::string::npos) return OkWithErrorInside;
    const HttpRequest::Headers& headers = request.AnswerHeaders();
    if (headers.empty()) {
        Log::Info("Response has no headers, no error field, no server error item in message (can't identify status) - handling as CantReachServer");
        return CantReachServer;
    }
    int status = request.Status();
    // If `RXSTATUS` holds a number, it decides alone: 100 becomes `Ok`, and others pass as they
    // are, so 17 arrives as `ClientUpdateRequired`. If it is unreadable, the 0 keeps the HTTP
    // status from counting and the result is `InternalServerError`.
    if (const auto own = headers.find("RXSTATUS"); own != headers.end()) {
        const std::optional<int> number = StringExtensions::ToInt(own->second);
        if (number) return *number == 100 ? Ok : static_cast<RequestResult>(*number);
        status = 0;
    }
    if (status == 100 || status == 200) return Ok;
    if (status == 301) return MovedPermanently;
    const auto line = headers.find("STATUS");
    Log::Info("Got response status: \"{}\" (handling as internal server error)", line == headers.end() ? "" : line->second);
    return InternalServerError;
}

// Any text in the answer counts as being online. `available` is written only after the probe has
// finished.
Routine ConnectionHandler::CheckInternetConnection(bool* available) {
    const std::shared_ptr<HttpRequest> probe = HttpRequest::Send(NetworkCheck::NetworkCheckUrl());
    co_await probe->Finished();
    *available = !probe->Text().empty();
    Log::Info("Check internet connection result = {}", TextOf(*available));
}

HttpRequest::Headers ConnectionHandler::Headers() const {
    return {{"token", database_ ? database_->LoadSyncInfo("token") : ""},
            {"clientVersion", clientVersion_},
            {"clientConfigVersion", clientConfigVersion_},
            {"Content-Type", "application/json"}};
}

// Leaves out the `token` header and empties the tokens in the address. For the body it prints
// `logBody`, which a request may shorten or leave empty.
void ConnectionHandler::LogRequest(const Request& request, const HttpRequest::Headers& headers) const {
    std::string list;
    for (const auto& [name, value] : headers)
        if (name != "token") list += fmt::format("\"{}\"=\"{}\" ", name, value);
    Log::Info("{}: SERVER REQUEST: {} {} info: \nUrl={}\nHeaders: {}\nBody: {}", Tag(), request.name, request.body ? "(POST)" : "(GET)",
              WithoutSecrets(url_ + request.path), list, request.body ? request.logBody : "none");
}

Routine ConnectionHandler::SendAnalyticsReport(HerixAnalyticsEventType eventType, std::string data, std::string customEndPoint) {
    // Indexed by the event type, so the order must follow the enum. `CustomReport`, which has no
    // entry, is dealt with before the lookup.
    static constexpr std::pair<const char*, const char*> kinds[] = {{"analytics/levelReport", "AnalyticsLevelReport"},
                                                                    {"analytics/reviveReport", "AnalyticsReviveReport"},
                                                                    {"analytics/cinemaReport", "AnalyticsCinemaReport"}};
    const Ref<ConnectionHandler> self(this);
    Request request{"", data, "", data};
    if (eventType == HerixAnalyticsEventType::CustomReport) {
        if (customEndPoint.empty()) {
            Log::Error("Custom end point missing for a custom analytics report");
            co_return;
        }
        request.path = customEndPoint;
        request.name = fmt::format("{0}(endPoint:{1})", "AnalyticsCustomReport", customEndPoint);
    } else std::tie(request.path, request.name) = kinds[static_cast<size_t>(eventType)];
    // Filled by `Attempt` and then dropped: a failed report is neither repeated nor passed on.
    Outcome outcome;
    co_await Attempt(self, request, &outcome);
}

}  // namespace framework
