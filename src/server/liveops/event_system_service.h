// Contests that last for some days. One is offered at a time: the first that has begun, until it ends. Who registers gets a row
// on the game server, plays for points and is placed among others.
#pragma once

#include "data/models/event_config.h"
#include "data/models/small_states.h"
#include "engine/promise.h"
#include "server/connection/connection_handler.h"
#include "server/liveops/remote_image_service.h"
#include "server/sync/model_sync_service.h"

namespace framework {

struct EventEndedSignal : Signal<const std::string&> {};  // the event

struct EventLeaderboardData {
    int rank = -1;  // -1: not placed
    std::vector<LeaderboardPlayerData> leaderboardData;
};

// What an event screen should show.
enum class EventDispatch { noInternet, showCurrent, showAvailable, noEvents, requestFailed };

class EventSystemService : public Injectable, public Tracked {
public:
    void OnInjected() override;

    std::vector<EventConfigData> GetAvailableEvents();  // one at most; tells when the last one has ended
    std::vector<EventStateData> GetCurrentEvents();     // the player's part in it
    bool HaveAvailableEvents() { return !GetAvailableEvents().empty(); }
    bool HaveCurrentEvents() { return !GetCurrentEvents().empty(); }
    EventDispatch CheckEventState();
    std::vector<EventStateData> GetEndedEvents() const;  // that the player has not concluded

    Promise<EventStateData> RegisterToEvent(const std::string& eventID);
    Promise<EventLeaderboardData> GetTopLeaderboard(const std::string& eventID);
    Promise<EventLeaderboardData> GetRankAndNeighbours(const std::string& eventID);
    void UpdateEventScore(const std::string& eventID, int score);  // only a better one
    std::string GetRandomLevelForEvent(std::string_view eventID) const;

    std::chrono::seconds TimeUntilEventEnds(std::string_view eventId) const;
    // The formats get the days as {0}, or hours, minutes and seconds as {0}, {1} and {2}. Empty after the end.
    std::string TimeUntilEventEndsFormatted(std::string_view eventId, std::string_view dailyTimeFormat, std::string_view intraDayTimeFormat) const;
    void LoadAvailableEventBannersToCache();

private:
    using RequestType = ConnectionHandler::RequestType;
    using RequestResult = ConnectionHandler::RequestResult;
    DateTime Now() const { return serverTime->GetLocalTime(); }
    void PopulateNextEvents();
    void Send(RequestType type, const std::string& eventID, std::string name, ConnectionHandler::Callback callback);
    void StoreRegistration(const std::string& response, const Promise<EventStateData>& promise);

    Inject<ServerTime> serverTime{this};
    Inject<EventConfigModel> eventConfigModel{this};
    Inject<EventStateModel> eventStateModel{this};
    Inject<ConnectionHandler> connectionHandler{this};
    Inject<ModelSyncService> modelSyncService{this};
    Inject<GameDB> gameDB{this};
    Inject<SyncSharedStateSignal> syncSharedStateSignal{this};
    Inject<RemoteImageService> remoteImageService{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<EventEndedSignal> eventEndedSignal{this};
    std::vector<EventConfigData> nextEvents_;
};

}  // namespace framework
