// What friends send each other, and where they stand on the map.
#pragma once

#include "engine/button.h"
#include "engine/image.h"
#include "engine/text.h"
#include "platform/social/social_signals.h"
#include "presentation/views/game_view.h"
#include "server/liveops/event_system_service.h"
#include "server/liveops/relationships.h"
#include "server/liveops/remote_image_service.h"
#include "server/liveops/requests_manager.h"

namespace framework {

// A badge that counts news: ended events, new requests, or both.
class MessagesView : public MainView {
public:
    enum class MessagesViewCounterType { Events, Requests, All };
    Ref<Text> newCounter;
    MessagesViewCounterType messagesType = MessagesViewCounterType::Events;
    std::vector<Ref<Object>> newMessagesArrivedUI, noNewMessagesUI;  // shown with and without news

    static void Describe(auto& type) { FIELDS(type, newCounter, messagesType, newMessagesArrivedUI, noNewMessagesUI); }
    void Refresh();

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    Inject<RequestStateModel> requestsStateModel{this};
    Inject<RequestReceivedSignal> requestReceivedSignal{this};
    Inject<EventSystemService> eventSystemService{this};
    Inject<EventEndedSignal> eventEndedSignal{this};
};

// Sends a friend something, once until it is answered. Away when that cannot be done.
class SendRequestView : public MainView {
public:
    Ref<Button> sendRequestButton;
    std::shared_ptr<Sprite> requestSent, requestAvailable;
    RequestType requestType = RequestType::invite;
    std::vector<std::string> friendID;  // one; call `Refresh` after a change

    static void Describe(auto& type) {
        FIELDS(type, sendRequestButton, requestSent, requestAvailable, requestType, friendID);
        METHODS(type, OnClick);
    }
    void Refresh();
    void OnClick();

protected:
    void OnRegister() override;

private:
    bool IsSent() const;
    void Show(bool sent);

    Inject<RequestsManager> requestManager{this};
    Inject<RequestStateModel> requestStateModel{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<ISocialService> socialService{this};
};

class FacebookLoginButtonView : public MainView {
public:
    bool HideAfterLogin = true, DisableAfterLogin = false;
    static void Describe(auto& type) {
        FIELDS(type, HideAfterLogin, DisableAfterLogin);
        METHODS(type, Login);
    }
    void Login();
    // On this device, and the game server knows the account.
    bool IsLoggedInAndVerified() const;

protected:
    void OnRegister() override;
    void AddListeners() override { loginCompleted->Add<&FacebookLoginButtonView::OnLogin>(this); }
    virtual void UpdateUIBeforeLogin() {}
    virtual void UpdateUIAfterLogin();

private:
    void OnLogin(bool loggedIn, const std::string& /*user*/) {
        if (loggedIn) UpdateUIAfterLogin();
    }
    Inject<ISocialNetworkService> socialNetwork{this};
    Inject<SocialStateModel> socialStateModel{this};
    Inject<SocialNetworkLoginCompletedSignal> loginCompleted{this};
};

class InviteFriendsButtonView : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, OnClick); }
    void OnClick();

private:
    Inject<ISocialNetworkService> socialNetwork{this};
};

// A map of levels that can show a face at one of them.
class IMapImagesDisplayer {
public:
    virtual ~IMapImagesDisplayer() = default;
    virtual void DisplayImageForLevel(int level, const std::shared_ptr<Texture>& picture) = 0;
};

// Gives the map on its object the faces of the player and her friends, each at the highest level reached.
class SocialMapView : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, ShowImagesOnMap); }
    void ShowImagesOnMap();

protected:
    void OnRegister() override;
    void AddListeners() override { relationshipsUpdateSignal->Add<&SocialMapView::OnRelationshipsUpdated>(this); }

private:
    void OnRelationshipsUpdated();
    void ShowFriends();
    void ShowAt(int level, const std::string& address);

    Inject<RemoteImageService> remoteImageService{this};
    Inject<SocialStateModel> socialStateModel{this};
    Inject<RelationshipStateModel> relationshipStateModel{this};
    Inject<RelationshipsUpdateSignal> relationshipsUpdateSignal{this};
    Inject<ISyncService> syncService{this};
    Ref<IMapImagesDisplayer> map_;
};

}  // namespace framework

NAMES(framework::MessagesView::MessagesViewCounterType, Events, Requests, All)
