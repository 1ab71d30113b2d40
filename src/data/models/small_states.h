// When the player was asked to rate the game, when energy last came back, and how the player does in events.
#pragma once

#include "core/util/date_time.h"
#include "data/models/models.h"
#include "data/models/records.h"

namespace framework {

struct RateUsStateData {
    int satisfactionPoints = 0;  // towards being asked
    bool neverShow = false;
    // Holds the text of a default DateTime until a first display is recorded.
    std::string lastDisplayed = DateTime().ToString();
    std::string lastUpdateVersion;  // of the game when it was last shown
    static void Describe(auto& type) { FIELDS(type, satisfactionPoints, neverShow, lastDisplayed, lastUpdateVersion); }
    static constexpr std::string_view GetStateName() { return "rateUsState"; }
    std::string ToLogString() const { return "RateUsState: " + ToJson(*this); }
};

class RateUsStateModel : public StateModel<RateUsStateData> {
public:
    int SatisfactionPoints() const { return data_.satisfactionPoints; }
    bool NeverShow() const { return data_.neverShow; }
    // Text that does not parse gives a default DateTime, the same value that a new record starts
    // from, so callers need no error path.
    DateTime LastDisplayed() const { return DateTime::Parse(data_.lastDisplayed).value_or(DateTime()); }
    const std::string& LastUpdateVersion() const { return data_.lastUpdateVersion; }
    // Replaces the total rather than adding to it; whoever awards points has to add them to
    // SatisfactionPoints() first.
    void SetSatisfactionPoints(int points) { Set(data_.satisfactionPoints, points); }
    void SetNeverShow(bool neverShow) { Set(data_.neverShow, neverShow); }
    void SetLastDisplayed(DateTime time) { Set(data_.lastDisplayed, time.ToString()); }
    void SetLastUpdateVersion(const std::string& version) { Set(data_.lastUpdateVersion, version); }
    void ResetSatisfactionPoints() { SetSatisfactionPoints(0); }
};

struct EnergyStateData {
    std::string lastChargeTime = DateTime().ToString();
    static void Describe(auto& type) { FIELDS(type, lastChargeTime); }
    static constexpr std::string_view GetStateName() { return "energyState"; }
};

class EnergyStateModel : public StateModel<EnergyStateData> {
public:
    const std::string& LastChargeTime() const { return data_.lastChargeTime; }
    // Takes the text unchecked, and LastChargeTime() returns it unparsed, so both writer and
    // reader must agree on the format of DateTime::ToString.
    void SetLastChargeTime(const std::string& time) { Set(data_.lastChargeTime, time); }
};

struct EventStateData {
    std::string id;
    int score = 0, progressionIndex = 0;
    std::string playerName;
    int bucket = 0;  // the player's group on the event's leaderboard
    bool isConcluded = false;
    static void Describe(auto& type) { FIELDS(type, id, score, progressionIndex, playerName, bucket, isConcluded); }
    static std::string GetTableName() { return "event_state"; }
    const std::string& GetId() const { return id; }
    // Masks the name in a copy, so the log never shows it in full while the record itself keeps
    // it.
    std::string ToLogString() const {
        EventStateData shown = *this;
        shown.playerName = Hidden(playerName);
        return ToJson(shown);
    }
};

struct EventConcludedSignal : Signal<const std::string&> {};  // the event

class EventStateModel : public SharedStateModel<EventStateData> {
public:
    std::optional<EventStateData> GetEvent(std::string_view eventId) const { return GetSharedStateItem(eventId); }
    bool IsConcluded(std::string_view eventId) const;  // also of one that is not there
    std::vector<EventStateData> GetUnConcludedEvents() const;
    // An unknown event gives 0, the score of a default record, so 0 does not prove that the event
    // exists; GetEvent does tell the two apart.
    int GetEventScore(std::string_view eventId) const { return GetEvent(eventId).value_or(EventStateData()).score; }
    // Bucket 0 is likewise the answer for an unknown event.
    int GetPlayerBucket(std::string_view eventId) const { return GetEvent(eventId).value_or(EventStateData()).bucket; }
    void SetConcluded(const std::string& eventId);
    // Takes a whole row. Start from the copy that GetEvent returns, as SetConcluded does, so that
    // the other fields keep their values.
    void SaveEvent(const EventStateData& event) { Save(event); }

private:
    Inject<EventConcludedSignal> eventConcludedSignal_{this};
};

}  // namespace framework
