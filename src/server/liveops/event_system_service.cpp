#include "server/liveops/event_system_service.h"

#include "core/context/main_context.h"
#include "core/util/collection_extensions.h"
#include "server/connection/player_info.h"
#include "server/connection/server_answer.h"
#include "server/sync/model_sync_service.h"

namespace framework {

namespace {

const BindingGroup binding{[](MainContext& context) { context.Share<EventEndedSignal, EventSystemService>(); }};

constexpr const char* TableName = "event_state";

void Say(const std::string& text) { Log::Info("{}: {}", StringLoggingExtensions::Colored("EventSystemService", Colors::blue), text); }

DateTime TimeOf(const std::string& text) { return DateTime::Parse(text).value_or(DateTime()); }

// What leaderboards answer with.
struct Leaderboard {
    std::vector<LeaderboardPlayerData> topLeaderboard, neighborsLeaderboard;
    int rank = -1;
    static void Describe(auto& type) { FIELDS(type, topLeaderboard, neighborsLeaderboard, rank); }
};

}  // namespace

void EventSystemService::OnInjected() {
    PopulateNextEvents();
    LoadAvailableEventBannersToCache();
}

void EventSystemService::PopulateNextEvents() {
    nextEvents_ = eventConfigModel->GetAllConfigs();
    std::erase_if(nextEvents_, [now = Now()](const EventConfigData& event) { return TimeOf(event.endTime) <= now; });
    std::ranges::stable_sort(nextEvents_, {}, [](const EventConfigData& event) { return TimeOf(event.startTime); });
}

std::vector<EventConfigData> EventSystemService::GetAvailableEvents() {
    if (!nextEvents_.empty() && TimeOf(nextEvents_.front().endTime) < Now()) {
        const std::string ended = nextEvents_.front().id;
        PopulateNextEvents();
        Say("Event ended : " + ended);
        eventEndedSignal->Dispatch(ended);
    }
    if (nextEvents_.empty() || TimeOf(nextEvents_.front().startTime) >= Now()) return {};
    return {nextEvents_.front()};
}

std::vector<EventStateData> EventSystemService::GetCurrentEvents() {
    const auto available = GetAvailableEvents();
    if (available.empty() || eventStateModel->IsConcluded(available.front().id)) return {};
    return {*eventStateModel->GetEvent(available.front().id)};
}

EventDispatch EventSystemService::CheckEventState() {
    if (!networkCheck->HasInternetConnection()) return EventDispatch::noInternet;
    return HaveCurrentEvents() ? EventDispatch::showCurrent : HaveAvailableEvents() ? EventDispatch::showAvailable : EventDispatch::noEvents;
}

std::vector<EventStateData> EventSystemService::GetEndedEvents() const {
    auto events = eventStateModel->GetUnConcludedEvents();
    std::erase_if(events, [&](const EventStateData& event) {
        return !eventConfigModel->EventExists(event.id) || eventConfigModel->GetEventEndDate(event.id) >= Now();
    });
    return events;
}

void EventSystemService::Send(RequestType type, const std::string& eventID, std::string name, ConnectionHandler::Callback callback) {
    Routines::Start(connectionHandler->SendRequest(
        type,
        [name, callback](RequestResult result, const std::string& response) {
            Say(fmt::format("{} (result={})\nresponse={}", name, ConnectionHandler::NameOf(result), ConnectionHandler::Short(response)));
            callback(result, response);
        },
        eventID));
}

Promise<EventStateData> EventSystemService::RegisterToEvent(const std::string& eventID) {
    Promise<EventStateData> promise;
    Send(RequestType::EventSystemRegistration, eventID, "HandleRegisterToEventResponse",
         [this, promise](RequestResult result, const std::string& response) {
             if (result == RequestResult::Ok) return StoreRegistration(response, promise);
             modelSyncService->HandleErrorResponse(result, response);
             promise.Fail(response);
         });
    return promise;
}

void EventSystemService::StoreRegistration(const std::string& response, const Promise<EventStateData>& promise) {
    std::string id;
    try {
        id = ServerAnswer::IdOf(response);
    } catch (const JsonError& error) { Log::Warning("EventSystemService: the registration cannot be read: {}", error.what()); }
    if (!id.empty()) {
        Log::Info("Saving sharedItem: table={} id={}", TableName, id);
        gameDB->SaveSharedState(TableName, id, response);
        syncSharedStateSignal->Dispatch({TableName});
    }
    if (const auto event = eventStateModel->GetEvent(id)) return promise.Resolve(*event);
    Log::Error("EventSystemService: HandleRegisterToEventResponse : Could not load new registered event");
    promise.Fail("Could not load event");
}

Promise<EventLeaderboardData> EventSystemService::GetTopLeaderboard(const std::string& eventID) {
    Promise<EventLeaderboardData> promise;
    Send(RequestType::GetTopLeaderboardRequest, eventID, "HandleGetTopLeaderboardResponse",
         [promise](RequestResult result, const std::string& response) {
             EventLeaderboardData board;
             if (result == RequestResult::Ok) try {
                     board.leaderboardData = FromJson<Leaderboard>(response).topLeaderboard;
                 } catch (const JsonError& error) { Log::Warning("EventSystemService: the leaderboard cannot be read: {}", error.what()); }
             const int64_t own = PlayerInfoService::NumericalPlayerId();
             const auto row = std::ranges::find(board.leaderboardData, own, &LeaderboardPlayerData::playerId);
             if (row != board.leaderboardData.end()) board.rank = row->rank;
             promise.Resolve(board);
         });
    return promise;
}

Promise<EventLeaderboardData> EventSystemService::GetRankAndNeighbours(const std::string& eventID) {
    Promise<EventLeaderboardData> promise;
    Send(RequestType::GetRankAndNeighboursRequest, eventID, "HandleGetRankAndNeighboursResponse",
         [this, promise](RequestResult result, const std::string& response) {
             if (result == RequestResult::Ok) try {
                     const auto board = FromJson<Leaderboard>(response);
                     return promise.Resolve({board.rank, board.neighborsLeaderboard});
                 } catch (const JsonError& error) { return promise.Fail(error.what()); }
             modelSyncService->HandleErrorResponse(result, response);
             promise.Fail(response);
         });
    return promise;
}

void EventSystemService::UpdateEventScore(const std::string& eventID, int score) {
    auto event = eventStateModel->GetEvent(eventID);
    if (!event || event->score >= score) return;
    event->score = score;
    eventStateModel->SaveEvent(*event);
    Say(fmt::format("Updated Event:{0} score:{1}", eventID, score));
}

std::string EventSystemService::GetRandomLevelForEvent(std::string_view eventID) const {
    const auto levels = eventConfigModel->GetLevels(eventID);
    return levels.empty() ? "" : IListExtensions::GetRandomItem(levels);
}

std::chrono::seconds EventSystemService::TimeUntilEventEnds(std::string_view eventId) const {
    return eventConfigModel->GetEventEndDate(eventId) - Now();
}

std::string EventSystemService::TimeUntilEventEndsFormatted(std::string_view eventId, std::string_view dailyTimeFormat,
                                                            std::string_view intraDayTimeFormat) const {
    const std::chrono::seconds left = TimeUntilEventEnds(eventId);
    if (left.count() < 0) return "";
    const std::chrono::hh_mm_ss clock(left);
    const int64_t hours = clock.hours().count();
    if (hours >= 24) return fmt::format(fmt::runtime(dailyTimeFormat), hours / 24);
    return fmt::format(fmt::runtime(intraDayTimeFormat), hours, clock.minutes().count(), clock.seconds().count());
}

void EventSystemService::LoadAvailableEventBannersToCache() {
    Say("Loading available event banners to cache...");
    for (const EventConfigData& event : GetAvailableEvents())
        for (const AssetData& asset : event.assets)
            if (asset.assetType == AssetType::ServerImage) remoteImageService->LoadRemoteImage(asset);
}

}  // namespace framework
