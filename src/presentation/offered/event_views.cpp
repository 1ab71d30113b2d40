/*
 * Fills contest banners and signs the player up, in each case for the first event in the service's
 * list. The views read that list once, when they start, and leave the pictures to routines that
 * show them after loading. The name view keeps only the event's id from its start and uses it at
 * the click, so a list that changes in between does not change what is joined.
 */
#include "presentation/offered/event_views.h"

#include "presentation/offered/remote_picture.h"

namespace framework {

static const Registered<EventAvailableView, EventCurentView, EventExtendedView, EventPlayerNameView> registered;

void EventAvailableView::OnStart() {
    MainView::OnStart();
    const std::vector<EventConfigData> events = eventSystemService->GetAvailableEvents();
    const Assets pictures = events.empty() ? Assets() : eventConfigModel->GetAssets(events.front().id);
    // The first picture is the banner, the second the prize. With fewer than two, neither is
    // loaded.
    if (pictures.size() < 2) return;
    StartRoutine(ShowWhenHere(remoteImageService->LoadRemoteImage(pictures[0]), bannerImage));
    StartRoutine(ShowWhenHere(remoteImageService->LoadRemoteImage(pictures[1]), prizeImage));
}

void EventCurentView::OnStart() {
    MainView::OnStart();
    const std::vector<EventConfigData> events = eventSystemService->GetAvailableEvents();
    // The emptiness checks stand before the `front()` calls below, which need an element.
    if (!eventSystemService->HaveCurrentEvents() || events.empty() || events.front().assets.empty()) return;
    StartRoutine(ShowWhenHere(remoteImageService->getCachedWWW(events.front().assets.front().value), bannerImage));
}

void EventExtendedView::CheckEvents() {
    const auto text = [this] {
        switch (eventSystemService->CheckEventState()) {
            case EventDispatch::noInternet: return "No Internet Available";
            case EventDispatch::showCurrent: return "Show Current Available";
            case EventDispatch::showAvailable: return "Show Available events";
            case EventDispatch::noEvents: return "No Events Available";
            default: return "Request to server failed";
        }
    };
    // A warning, because `DebugLoadingView` drops messages of the kind Info.
    Log::Warning("EventExtendedView {}", text());
}

void EventPlayerNameView::OnStart() {
    MainView::OnStart();
    const std::vector<EventConfigData> events = eventSystemService->GetAvailableEvents();
    // Without an event the id stays empty, and `OnClick` then does nothing.
    if (!events.empty()) event_ = events.front().id;
}

void EventPlayerNameView::OnClick() {
    if (!networkCheck->HasInternetConnection() || event_.empty() || !nameTextInput) return;
    const std::string& name = nameTextInput->Value();
    if (name.empty() || name == " " || ToLetters(name).size() >= 100) return;
    // The name is set first, so the model already has it when the registration starts.
    socialStateModel->SetPlayerName(name);
    eventSystemService->RegisterToEvent(event_);
}

}  // namespace framework
