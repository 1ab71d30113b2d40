// Contests that last some days: their banners, and the name under which the player takes part.
#pragma once

#include "engine/image.h"
#include "engine/input_field.h"
#include "presentation/views/game_view.h"
#include "server/liveops/event_system_service.h"

namespace framework {

// The event that one can join now, with its banner and what there is to win.
class EventAvailableView : public MainView {
public:
    Ref<RawImage> bannerImage, prizeImage;
    static void Describe(auto& type) { FIELDS(type, bannerImage, prizeImage); }
    void OnStart() override;

private:
    Inject<EventSystemService> eventSystemService{this};
    Inject<RemoteImageService> remoteImageService{this};
    Inject<EventConfigModel> eventConfigModel{this};
};

// The banner of the event in which the player takes part.
class EventCurentView : public MainView {
public:
    Ref<RawImage> bannerImage;
    static void Describe(auto& type) { FIELDS(type, bannerImage); }
    void OnStart() override;

private:
    Inject<EventSystemService> eventSystemService{this};
    Inject<RemoteImageService> remoteImageService{this};
};

// Tells testers how events stand.
class EventExtendedView : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, CheckEvents); }
    void CheckEvents();

private:
    Inject<EventSystemService> eventSystemService{this};
};

class EventPlayerNameView : public MainView {
public:
    Ref<InputField> nameTextInput;
    static void Describe(auto& type) {
        FIELDS(type, nameTextInput);
        METHODS(type, OnClick);
    }
    void OnStart() override;
    void OnClick();  // takes part in the event that was there when this came

private:
    Inject<EventSystemService> eventSystemService{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<SocialStateModel> socialStateModel{this};
    std::string event_;
};

}  // namespace framework
