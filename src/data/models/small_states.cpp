/*
 * Looks up shared event rows and marks them concluded, working on a copy that is saved first and
 * announced by signal afterwards.
 */
#include "data/models/small_states.h"

namespace framework {

bool EventStateModel::IsConcluded(std::string_view eventId) const {
    const EventStateData* const event = Find(eventId);
    return !event || event->isConcluded;
}

std::vector<EventStateData> EventStateModel::GetUnConcludedEvents() const {
    std::vector<EventStateData> events = sharedStateItems_;
    std::erase_if(events, [](const EventStateData& event) { return event.isConcluded; });
    return events;
}

// A row that is already concluded stops at the log, so it is neither saved nor announced a second
// time.
void EventStateModel::SetConcluded(const std::string& eventId) {
    std::optional<EventStateData> event = GetEvent(eventId);
    if (!event) return Log::Error("EventStateModel: Cannot find an event with the specified id : {}", eventId);
    if (event->isConcluded) return Log::Error("EventStateModel: Event is already concluded : {}", eventId);
    event->isConcluded = true;
    SaveEvent(*event);
    eventConcludedSignal_->Dispatch(eventId);
}

}  // namespace framework
