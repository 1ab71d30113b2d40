#include "server/sync/model_sync_service.h"

#include <cctype>

#include "core/util/encoding.h"
#include "data/elements/data_element.h"
#include "engine/device.h"
#include "engine/levels.h"
#include "kernel/app/framework_resources.h"
#include "kernel/commands/start_commands.h"
#include "kernel/context/main_context.h"
#include "server/sync/server_answer.h"

namespace framework {

namespace {

const BindingGroup signals{"BindModelEvents", [](MainContext& context) {
    context.Singleton<ModelSyncStartSignal>().Shared();
    context.Singleton<ConnectionDisconnectedSignal>().Shared();
    context.Singleton<ModelSyncCompletedSignal>().Shared();
    context.Singleton<ConnectionAllowUserToSwitchUserSignal>().Shared();
    context.Singleton<ConnectionAllowUserToStartNewGameSignal>();
}};
const BindingGroup sync{"BindModelSync", [](MainContext& context) {
    context.Singleton<ModelSyncService, ISyncService, ModelSyncService>().Shared();
    context.Singleton<ServerResponseSignal>().Shared();
    context.Singleton<ServerTime>().Shared();
}};
const StartWaits connection{[](Context& context) { return context.Get<ModelSyncService>()->TryConnectToServer(); }};

constexpr float TimeBetweenUploads = 5, TimeBetweenTries = 5, LongHold = 30;
constexpr const char* LongAgo = "2015-01-01T12:00:00Z";

using State = ModelSyncService::SyncLoopState;
using RequestType = ConnectionHandler::RequestType;

std::string Short(std::string_view text) { return StringExtensions::SSubstring(text, 200); }
bool InUploadTool() { return Levels::Name().find("Upload") != std::string::npos; }

}  // namespace

void ModelSyncService::Say(std::string_view text) const {
    static const std::string tag = StringLoggingExtensions::Bold(StringLoggingExtensions::Colored("ModelSync", Colors::teal));
    Log::Info("{}: {}", tag, text);
}

void ModelSyncService::OnInjected() { networkConnectionChangedSignal->Add<&ModelSyncService::HearConnection>(this); }

// The flow

Promise<> ModelSyncService::TryConnectToServer() {
    if (InUploadTool()) {
        Log::Info("Running in upload mode - skipping connection with the server...");
        promise_.Resolve();
        return promise_;
    }
    const DataElement::Pointer document = FrameworkResources::GetConfiguration("connection");
    const auto text = [&](const char* key, std::string otherwise) { return document->ContainsKey(key) ? TextOf(document->At(key)) : otherwise; };
    const std::string wanted = text("syncType", "Continuous");
    syncType_ = SyncType::OnDemand;
    bool known = false;
    for (const auto& [name, type] : Names<SyncType>::list)
        if (std::ranges::equal(name, wanted, {}, [](char c) { return std::tolower(c); }, [](char c) { return std::tolower(c); })) syncType_ = type, known = true;
    if (!known)
        Log::Error("Wrong configuraton in connection config file, the {0} key is not of the type SyncType \n Message received:{1}", "syncType", wanted);
    syncLoopLength_ = StringExtensions::ToFloat(text("syncLoopLength", "")).value_or(syncLoopLength_);
    dataSyncEnabled_ = StringExtensions::ToBool(text("syncEnabled", "")).value_or(true);
    if (syncType_ == SyncType::Off) {
        promise_.Resolve();
        return promise_;
    }
    Context::First()->Get<NetworkCheck>();  // begins to look for a connection
    Routines::Start(WaitForStart());
    Routines::Start(syncType_ == SyncType::Continuous ? AsyncLoop() : StartOnDemandMode(false));
    return promise_;
}

Routine ModelSyncService::WaitForState(SyncLoopState state) {
    Say(fmt::format("Waiting for state={} (current={})", NameOf(state), NameOf(syncState_)));
    int seconds = 0;
    for (; syncState_ != state && static_cast<float>(seconds) < syncLoopLength_; ++seconds) co_await RealSeconds{1};
    Say(fmt::format("ModelSyncService state: {0} Waited for state={1} {2} seconds.", NameOf(syncState_), NameOf(state), seconds));
}

Routine ModelSyncService::WaitForStart() {
    co_await WaitForState(State::Connected);
    if (syncState_ == State::Connected) co_return;
    timedOut_ = true;
    Say("ModelSync - Timing out...");
    promise_.Resolve();
    modelSyncCompletedSignal->Dispatch();
}

Routine ModelSyncService::AsyncLoop() {
    for (;;) {
        if (timedOut_) {
            co_await RealSeconds{TimeBetweenTries};
            timedOut_ = false;
        }
        switch (syncState_) {
            case State::LoggingIn: co_await TryLogin(); break;
            case State::GettingSync: co_await TryGetPlayerData(); break;
            case State::Connected:
                co_await WaitWhileInState(TimeBetweenUploads, State::Connected);
                if (syncState_ == State::Connected) co_await TrySyncData();
                break;
            case State::DisconnectedOnHold: co_await WaitWhileInState(1, State::DisconnectedOnHold); break;
        }
    }
}

Routine ModelSyncService::StartOnDemandMode(bool sync) {
    timedOut_ = false;
    while (!timedOut_) {
        if (syncState_ == State::LoggingIn) co_await TryLogin();
        else if (syncState_ == State::GettingSync) co_await TryGetPlayerData();
        else break;
    }
    if (sync && syncState_ == State::Connected) co_await TrySyncData();
}

Routine ModelSyncService::WaitWhileInState(float seconds, SyncLoopState state) {
    for (; seconds > 0 && syncState_ == state; seconds -= 1) co_await RealSeconds{std::min(seconds, 1.f)};
}

void ModelSyncService::SyncData() {
    if (syncType_ != SyncType::OnDemand)
        return Log::Warning("SyncData will only work when syncType is OnDemand, sync type is now {}", NameOf(syncType_));
    if (!dataSyncEnabled_) return Log::Warning("DataSync is disabled, will not attempt to sync player state");
    timedOut_ = false;
    if (syncState_ == State::Connected) {
        Routines::Start(TrySyncData());
    } else if (!loggedIn_) {
        syncState_ = State::LoggingIn;
        Routines::Start(StartOnDemandMode(true));
    } else
        Log::Warning("Sync Data was called before sync state is ready, listen to the ModelSyncCompletedSignal to know when it is safe to sync data. "
                     "Current Sync State:{}", NameOf(syncState_));
}

void ModelSyncService::BeginAgain() {
    syncState_ = State::LoggingIn;
    modelSyncStartSignal->Dispatch();
}

void ModelSyncService::RestartFlow(bool sync) {
    syncState_ = State::GettingSync;
    modelSyncStartSignal->Dispatch();
    Routines::Start(StartOnDemandMode(sync));
}

void ModelSyncService::ResumeConnectionAfterHold() {
    BeginAgain();
    if (syncType_ == SyncType::OnDemand) Routines::Start(StartOnDemandMode(false));
}

// Requests

Routine ModelSyncService::TryLogin() {
    Say("TryLogin");
    gameDB_->SaveSyncInfo("token", "");
    return connectionHandler_->SendRequest(RequestType::Login, [this](RequestResult result, const std::string& text) { HandleLoginResponse(result, text); });
}

Routine ModelSyncService::TryGetPlayerData() {
    Say("TryGetPlayerData");
    return connectionHandler_->SendRequest(RequestType::GetData, [this](RequestResult result, const std::string& text) { HandleGetdataResponse(result, text); });
}

Routine ModelSyncService::TrySyncData() {
    const std::string updates = UploadDocument();
    Say("TrySyncData updates:\n" + Short(updates));
    return connectionHandler_->SendRequest(
        RequestType::SyncData, [this](RequestResult result, const std::string& text) { HandleSyncStateResponse(result, text); }, updates);
}

void ModelSyncService::GetServerTime() {
    Routines::Start(connectionHandler_->SendRequest(
        RequestType::GetServerTime, [this](RequestResult result, const std::string& text) { HandleServerTimeResponse(result, text); }));
}

// Everything that changed since the last upload that arrived.
std::string ModelSyncService::UploadDocument() {
    const SyncUpdates rows = gameDB_->GetOutdatedData();
    JsonWriter out;
    out.BeginObject();
    out.Key("playerData");
    out.BeginObject();
    for (const auto& [id, data] : rows.playerData) {
        out.Key(id);
        out.Plain(data.empty() ? "{}" : data);
    }
    out.EndObject();
    if (!rows.listStateData.empty()) {
        out.Key("listStateData");
        out.BeginObject();
        for (const auto& [table, texts] : rows.listStateData) {
            out.Key(table);
            out.BeginArray();
            for (const std::string& text : texts) out.Plain(text);
            out.EndArray();
        }
        out.EndObject();
    }
    out.EndObject();
    return out.Take();
}

// Answers

bool ModelSyncService::TooLate() const {
    if (timedOut_) Log::Warning("ModelSync - Stopping sync flow due to time out");
    return timedOut_;
}

std::optional<ServerAnswer> ModelSyncService::Read(RequestResult result, const std::string& response) {
    if (result == RequestResult::Ok) try {
            return ServerAnswer::Read(response);
        } catch (const JsonError& error) {
            Log::Warning("ModelSync - the server's answer cannot be read: {}", error.what());
            result = RequestResult::InternalServerError;
        }
    HandleErrorResponse(result, response);
    return std::nullopt;
}

void ModelSyncService::HandleLoginResponse(RequestResult result, const std::string& response) {
    if (TooLate()) return;
    Say("HandleLoginResponse (result=" + ConnectionHandler::NameOf(result) + ")");
    const auto answer = Read(result, response);
    if (!answer) return;
    const std::string *const player = answer->Value("playerId"), *const token = answer->Value("token");
    if (!player || !token || player->find_first_not_of("0123456789") != std::string::npos) return HandleErrorResponse(RequestResult::InternalServerError, "no player or token");
    Say("Got playerId:" + *player);
    RXPrefs::SetValue("playerId", *player);
    Say("Got a token");
    gameDB_->SaveSyncInfo("token", *token);
    syncState_ = State::GettingSync;
}

// Rows first, the times of the last update after them: whatever happens in between, nothing is missing afterwards.
void ModelSyncService::HandleGetdataResponse(RequestResult result, const std::string& response) {
    if (TooLate()) return;
    Say("HandleGetdataResponse (result=" + ConnectionHandler::NameOf(result) + ")\nresponse=" + Short(response));
    const auto answer = Read(result, response);
    if (!answer) return;
    ForgetFormerPlayer(*answer);
    SyncedNames configs, states;
    for (const ServerAnswer::Table& table : answer->gameData) {
        Say("Got config updates for config: " + table.name);
        for (const ServerAnswer::Row& row : table.rows) {
            Say("Saving config: table=" + table.name + " id=" + row.id + " data=" + Short(row.json));
            gameDB_->SaveConfig(table.name, row.id, row.json);
            configs.push_back(table.name);
        }
    }
    const SyncedNames shared = StoreSharedRows(*answer);
    for (const ServerAnswer::Row& row : answer->playerData) {
        if (row.json == "{}") continue;
        gameDB_->SyncState(row.id, row.json);
        states.push_back(row.id);
    }
    gameDB_->Flush();
    StoreSyncInfo(*answer, {"lastStateUpdate", "lastConfigUpdate", "lastSharedStateUpdate", "createdDate"});
    if (const std::string* const time = answer->Value("lastConfigUpdate")) serverTime_->Set(*time);
    if (const std::string* const progress = answer->Value("maxProgress")) {
        Say("ModelSync - got MaxProgress:" + *progress);
        if (const int reached = StringExtensions::ToInt(*progress).value_or(0); reached > GetMaxProgress()) ReportMaxProgress(reached);
        else Say("ModelSync - got a lower remote maxProgress, ignoring it");
    }

    if (!configs.empty()) syncConfigsSignal->Dispatch(configs);
    if (!shared.empty()) syncSharedStateSignal->Dispatch(shared);
    if (!states.empty()) syncStatesSignal->Dispatch(states);
    loggedIn_ = true;
    syncState_ = State::Connected;
    if (const std::string* const full = answer->Value("runFullSync"); full && *full == "true") {
        Say("ModelSync - Running full sync");
        gameDB_->SetStateDataAsOutdated();
        Routines::Start(TrySyncData());
    }
    Say("Sending event OnModelSyncCompleted");
    modelSyncCompletedSignal->Dispatch();
    promise_.Resolve();
}

SyncedNames ModelSyncService::StoreSharedRows(const ServerAnswer& answer) {
    SyncedNames names;
    for (const ServerAnswer::Table& table : answer.sharedData) {
        Say("Got sharedItem updates for sharedItem: " + table.name);
        for (const ServerAnswer::Row& row : table.rows) {
            Say("Saving sharedItem: table=" + table.name + " id=" + row.id);  // its text may name friends
            gameDB_->SaveSharedState(table.name, row.id, row.json);
            names.push_back(table.name);
        }
    }
    return names;
}

void ModelSyncService::StoreSyncInfo(const ServerAnswer& answer, std::initializer_list<const char*> keys) {
    for (const char* const key : keys)
        if (const std::string* const value = answer.Value(key)) {
            Say(fmt::format("Got {}:{}", key, *value));
            gameDB_->SaveSyncInfo(key, *value);
        }
}

void ModelSyncService::HandleSyncStateResponse(RequestResult result, const std::string& response) {
    if (TooLate()) return;
    const auto answer = Read(result, response);
    if (!answer) return;
    if (const SyncedNames shared = StoreSharedRows(*answer); !shared.empty()) syncSharedStateSignal->Dispatch(shared);
    gameDB_->SetSyncStatus(SyncStatus::InProgress, SyncStatus::Updated);
    StoreSyncInfo(*answer, {"lastStateUpdate", "lastSharedStateUpdate", "createdDate", "maxProgress"});
    if (const std::string* const time = answer->Value("serverTime")) serverTime_->Set(*time);
}

void ModelSyncService::HandleServerTimeResponse(RequestResult result, const std::string& response) {
    const auto answer = Read(result, response);
    const std::string* const time = answer ? answer->Value("serverTime") : nullptr;
    if (time) serverTime_->Set(*time);
}

// Errors

void ModelSyncService::HandleErrorResponse(RequestResult result, const std::string& response) {
    Say(StringLoggingExtensions::Italics("ModelSync.HandleErrorResponse (result=" + ConnectionHandler::NameOf(result) + ")\nresponse: " + Short(response)));
    switch (result) {
        using enum FlowDisconnectReason;
        case RequestResult::NoInternet: return Hold(NoInternet);
        case RequestResult::CantReachServer: return Hold(CantReachServer);
        case RequestResult::UnAuthorized: return Hold(ExpiredToken);
        case RequestResult::InternalServerError: return Hold(ServerInternalError);
        case RequestResult::OkWithErrorInside: break;
        default: return Hold(reason_);
    }
    const ServerErrorData error = ServerErrorData::Read(response);
    Say("Handling server error message: " + error.ToString());
    if (error.code == 500 && error.message == "User not foundPlayer not found" && RXPrefs::GetValue("playerId", "0") != "0") {
        Say("ModelSync.HandleErrorResponse() - PlayerId not found on server => staring new game");
        RXPrefs::SetValue("playerId", "0");
        gameDB_->SaveSyncInfo("lastStateUpdate", "");
        BeginAgain();
        return connectionDisconnectedSignal->Dispatch(reason_);
    }
    Hold(error.code == 17 ? FlowDisconnectReason::ClientUpdateStarted : error.code == 401 ? FlowDisconnectReason::ExpiredToken : reason_);
}

void ModelSyncService::Hold(FlowDisconnectReason reason) {
    reason_ = reason;
    syncState_ = State::DisconnectedOnHold;
    connectionDisconnectedSignal->Dispatch(reason);
    if (syncType_ != SyncType::Off && reason != FlowDisconnectReason::ClientUpdateStarted) Routines::Start(ResumeLater(++holds_));
}

Routine ModelSyncService::ResumeLater(int hold) {
    co_await RealSeconds{reason_ == FlowDisconnectReason::ExpiredToken ? TimeBetweenTries : LongHold};
    if (hold == holds_ && syncState_ == State::DisconnectedOnHold) ResumeConnectionAfterHold();
}

void ModelSyncService::HearConnection(bool connected) {
    const bool waits = reason_ == FlowDisconnectReason::NoInternet || reason_ == FlowDisconnectReason::CantReachServer;
    if (connected && waits && syncState_ == State::DisconnectedOnHold) ResumeConnectionAfterHold();
}

void ModelSyncService::ShowErrorDialog(const std::string& title, const std::string& message, const std::string& button) {
    GeneralDialogData dialog;
    dialog.title = title;
    dialog.message = message;
    dialog.hasCloseButton = false;
    if (!button.empty()) dialog.buttons = {std::make_shared<DialogButtonData>(button, [this] { ResumeConnectionAfterHold(); })};
    generalDialog_->Show(dialog, true, false, false);
}

// Progress and players

int ModelSyncService::GetMaxProgress() { return StringExtensions::ToInt(gameDB_->LoadSyncInfo("maxProgress")).value_or(0); }
void ModelSyncService::ReportMaxProgress(int maxProgress) { gameDB_->SaveSyncInfo("maxProgress", std::to_string(maxProgress)); }

void ModelSyncService::SwitchUserAndRestartFlow(const std::string& newPlayerId) {
    // What the former player has not uploaded yet is not the new one's.
    gameDB_->SetSyncStatus(SyncStatus::Outdated, SyncStatus::Updated);
    gameDB_->SetSyncStatus(SyncStatus::InProgress, SyncStatus::Updated);
    syncState_ = State::LoggingIn;
    gameDB_->SaveSyncInfo("token", "");
    RXPrefs::SetValue("SwitchPlayerInProgress", true);
    RXPrefs::SetValue("playerId", newPlayerId);
    gameDB_->SaveSyncInfo("lastStateUpdate", LongAgo);
    gameDB_->SaveSyncInfo("lastSharedStateUpdate", LongAgo);
    timedOut_ = false;
    modelSyncStartSignal->Dispatch();
    if (syncType_ != SyncType::Continuous) Routines::Start(StartOnDemandMode(true));
}

// With the new player's first data, records that the server does not have for this one begin anew.
void ModelSyncService::ForgetFormerPlayer(const ServerAnswer& answer) {
    if (!RXPrefs::GetValue("SwitchPlayerInProgress", false)) return;
    gameDB_->SetStateDataAsOutdated();
    SyncedNames forgotten;
    for (const auto& [id, data] : gameDB_->GetOutdatedData().playerData) {
        const auto sent = std::ranges::find(answer.playerData, id, &ServerAnswer::Row::id);
        if (sent != answer.playerData.end() && sent->json != "{}") continue;
        gameDB_->SyncState(id, "{}");
        forgotten.push_back(id);
    }
    gameDB_->SetSyncStatus(SyncStatus::InProgress, SyncStatus::Updated);
    RXPrefs::SetValue("SwitchPlayerInProgress", false);
    if (!forgotten.empty()) syncStatesSignal->Dispatch(forgotten);
}

// The upload tool

std::string ModelSyncService::ServerTableName(std::string_view tableName) {
    std::string words(tableName.substr(0, tableName.size() - (tableName.ends_with("_config") || tableName.ends_with("_Config") ? 7 : 0)));
    if (words.empty()) throw std::invalid_argument("Error - empty or null input as table name");
    std::string name;
    for (size_t i = 0; i < words.size(); ++i) {
        const bool begins = words[i] == '_' && i + 1 < words.size() && std::islower(static_cast<unsigned char>(words[i + 1]));
        if (begins) ++i;
        name += begins || i == 0 ? static_cast<char>(std::toupper(static_cast<unsigned char>(words[i]))) : words[i];
    }
    return name;
}

Routine ModelSyncService::UploadRow(std::string id, std::string row, bool packed, std::string table) {
    if (!InUploadTool() || !Device::Development()) {
        Log::Error("Uploading is only allowed in the upload tool");
        return EnumerableAction::WrapAction([] {});
    }
    if (packed) row = fmt::format(R"({{"id":"{}","data":"{}"}})", id, Base64::Encode(row));
    return connectionHandler_->SendRequest(
        RequestType::UploadConfig,
        [this](RequestResult result, const std::string& response) {
            if (result == RequestResult::Ok) return Say("HandleUploadConfigRepsonse (result=Ok)\nresponse=" + Short(response));
            Log::Error("Error response: {} response: {}", ConnectionHandler::NameOf(result), Short(response));
            HandleErrorResponse(result, response);
        },
        "[" + row + "]", {}, table);
}

}  // namespace framework
