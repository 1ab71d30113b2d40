/*
 * Shows the social side of the game: news badges, request and login buttons, and faces on the
 * level map. The views draw themselves on registration; the badge, the login button and the map
 * also follow signals, while the request button has to be told through `Refresh`. State is read
 * from the models each time instead of being kept here, so a redraw can be repeated freely.
 */
#include "presentation/offered/friend_views.h"

#include "presentation/offered/remote_picture.h"

namespace framework {

static const Registered<MessagesView, SendRequestView, FacebookLoginButtonView, InviteFriendsButtonView, SocialMapView> registered;

void MessagesView::OnRegister() {
    MainView::OnRegister();
    Refresh();
}

void MessagesView::AddListeners() {
    requestReceivedSignal->Add(this, [this](const Requests&) { Refresh(); });
    eventEndedSignal->Add(this, [this](const std::string&) { Refresh(); });
}

void MessagesView::Refresh() {
    int count = 0;
    // Each test excludes the opposite type, so `All` passes both. With 2 ended events and 3 new
    // requests, the badge counts 2, 3 or 5.
    if (messagesType != MessagesViewCounterType::Requests) count += static_cast<int>(eventSystemService->GetEndedEvents().size());
    if (messagesType != MessagesViewCounterType::Events) count += requestsStateModel->NewRequestsCount();
    for (const Ref<Object>& one : newMessagesArrivedUI)
        if (one) one->SetActive(count > 0);
    for (const Ref<Object>& one : noNewMessagesUI)
        if (one) one->SetActive(count <= 0);
    // At zero the old number stays in the text; the two lists above show that there is no news.
    if (newCounter && count > 0) newCounter->text = std::to_string(count);
}

void SendRequestView::OnRegister() {
    MainView::OnRegister();
    Refresh();
}

void SendRequestView::Refresh() {
    // The order matters: `front()` further on needs the list not to be empty.
    const bool possible = !friendID.empty() && networkCheck->HasInternetConnection() && socialService->IsAuthenticated() &&
                          !requestManager->IsPlayerID(friendID.front());
    object->SetActive(possible);
    if (possible) Show(IsSent());
}

// Reads `friendID.front()`, so callers check first that there is one. A request in any status but
// `Sent` does not block a new one.
bool SendRequestView::IsSent() const {
    return std::ranges::any_of(requestStateModel->GetAllSharedState(), [this](const RequestStateData& request) {
        return request.receiver == friendID.front() && request.type == requestType && request.status == RequestStatus::Sent;
    });
}

void SendRequestView::Show(bool sent) {
    if (!sendRequestButton) return;
    sendRequestButton->interactable = !sent;
    if (const Ref<Image> image = sendRequestButton->object->Get<Image>()) image->sprite = sent ? requestSent : requestAvailable;
}

void SendRequestView::OnClick() {
    // Asks the model again, as the state may have changed since the last `Refresh`.
    if (friendID.empty() || IsSent()) return;
    requestManager->SendRequest(friendID, requestType);
    // Marks the button at once, without waiting for a result.
    Show(true);
    Log::Info("<b>RequestManagerView:</b> SendRequest fired!");
}

void FacebookLoginButtonView::OnRegister() {
    MainView::OnRegister();
    UpdateUIBeforeLogin();
}

void FacebookLoginButtonView::UpdateUIAfterLogin() {
    // Hiding takes precedence: `DisableAfterLogin` counts only when `HideAfterLogin` is off.
    if (HideAfterLogin) object->SetActive(false);
    else if (const Ref<Button> button = object->Get<Button>(); button && DisableAfterLogin) button->interactable = false;
}

void FacebookLoginButtonView::Login() {
    if (IsLoggedInAndVerified()) Log::Info("already logged in");
    else socialNetwork->Login();
}

bool FacebookLoginButtonView::IsLoggedInAndVerified() const {
    const auto& account = socialNetwork->GetAccount();
    // Being logged in is not enough: the account must also be the one in the player's state. With
    // a different id, `Login` starts a login again.
    const bool verified = account.IsLoggedIn && socialStateModel->GetFacebookId() == account.UserId;
    // Without the ids: they name a person.
    Log::Info("socialNetwork.IsLoggedIn? {}, the account is {}the player's", account.IsLoggedIn, verified ? "" : "not ");
    return verified;
}

void InviteFriendsButtonView::OnClick() {
    // When not logged in, a click only starts the login; inviting takes another click afterwards.
    if (socialNetwork->GetAccount().IsLoggedIn) return socialNetwork->InviteFriends();
    Log::Info("InviteFriendsButtonView - User not authenticated to social network, attempting to log in");
    socialNetwork->Login();
}

void SocialMapView::OnRegister() {
    GameView::OnRegister();
    map_ = object->Get<IMapImagesDisplayer>();
    // The view stays in place without a map, and the methods that show faces return early.
    if (!map_) Log::Error("Cannot find a behaviour implementing the map images displayer interface");
    ShowImagesOnMap();
}

void SocialMapView::OnRelationshipsUpdated() {
    Log::Info("MapView.OnRelationshipsUpdated triggered - Attempt to display friends images");
    ShowFriends();
}

void SocialMapView::ShowImagesOnMap() {
    if (!map_) return;
    // The player's level comes from the sync service, those of friends from their relationship
    // data.
    if (socialStateModel->HasProfileImage()) ShowAt(syncService->GetMaxProgress(), socialStateModel->GetProfileImage().value);
    ShowFriends();
}

void SocialMapView::ShowFriends() {
    // Checked here too, because the signal gets here without passing through `ShowImagesOnMap`.
    if (!map_) return;
    for (const RelationshipStateData& one : relationshipStateModel->GetAllSharedState()) ShowAt(one.progress.maxLevel, one.image.value);
}

void SocialMapView::ShowAt(int level, const std::string& address) {
    if (address.empty() || level <= 0) return;
    // The picture may arrive much later, so the function holds its own reference to the map and
    // tests it before use.
    StartRoutine(ShowWhenHere(remoteImageService->getCachedWWW(address), [map = map_, level](std::shared_ptr<Texture> picture) {
        if (map) map->DisplayImageForLevel(level, picture);
    }));
}

}  // namespace framework
