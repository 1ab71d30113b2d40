// The publisher's content at named places of the game. One request for a place at a time; every request is answered.
#pragma once

#include "engine/inject.h"
#include "platform/ads/publishing.h"
#include "platform/services/routine_runner.h"

namespace framework {

class QuilmLocationManagerProvider : public ILocationManager, public Injectable, public Tracked {
public:
    static void Describe(auto& type) { type.template Base<ILocationManager>(); }
    void OnInjected() override;
    bool IsReady(const ApplicationLocation* location) const override;
    bool IsViewVisible() const override { return isLocationActive_; }
    std::shared_ptr<IPopupHandle> Get(const ApplicationLocation* location) override;
    Promise<LocationResult> Show(const ApplicationLocation* location) override;

private:
    void OnReady(std::string_view kind, std::initializer_list<std::string_view> places, bool ready);
    bool ShowContent(const ApplicationLocation* location);
    void OnShown(const LocationResult& result);

    Inject<ICrashTools> crashTools{this};
    Inject<PauseGameMusicSignal> pauseGameMusicSignal{this};
    Inject<LocationLoadedSignal> locationLoadedSignal{this};
    Inject<LocationClosedSignal> locationClosedSignal{this};
    std::map<const ApplicationLocation*, Promise<LocationResult>> pending_;
    bool isLocationActive_ = false;  // something is on the screen
};

// Can wait some seconds until its place has something to show.
class PopupHandle : public IPopupHandle, public Injectable, public Tracked, public std::enable_shared_from_this<PopupHandle> {
public:
    Signal<const LocationResult&>& Closed() override { return closed_; }
    Signal<const LocationResult&>& Result() { return result_; }  // shown, or failed
    const ApplicationLocation* Location() const override { return location_; }
    void SetLocation(const ApplicationLocation* location) override { location_ = location; }
    std::string Name() const override { return "QuilmPopup"; }
    void Open(float timeout = -1) override;
    void Open(std::function<void(const LocationResult&)> result, float timeout) override;
    bool IsReady() const override { return locationManager->IsReady(location_); }
    void PopupFailed();

private:
    static Routine WaitAndOpen(Ref<PopupHandle> self, float timeout);
    void OnLoaded(const LocationResult& result);
    void OnShown(const LocationResult& result);
    void OnClosed(const LocationResult& result);

    Inject<ILocationManager> locationManager{this};
    Inject<IRoutineRunner> routineRunner{this};
    Inject<LocationLoadedSignal> locationLoadedSignal{this};
    Inject<LocationClosedSignal> locationClosedSignal{this};
    Signal<const LocationResult&> result_, closed_;
    const ApplicationLocation* location_ = nullptr;
    bool locationLoaded_ = false;
};

}  // namespace framework
