/*
 * Shows the publisher's content at named locations and reports what came of it. A PopupHandle is
 * one request: it asks the location manager to show its location, at once or after waiting for it
 * to load, and tells its listeners the outcome. The manager chooses a source by location, settles
 * the promise of the request and turns the callbacks of the sources into signals, which the
 * handles listen to. A handle needs its injected members and a location before it is opened.
 */
#include "platform/ads/locations.h"

#include "core/context/main_context.h"
#include "core/context/routine_runner.h"
#include "engine/time.h"
#include "platform/ravix/publisher_services.h"

namespace framework {

using L = ApplicationLocation;

// Used for closing as well as for loading, so success in a closed result does not mean that
// something has just been shown.
static LocationResult Loaded(const L* location) { return {location, false, true, true, {}}; }
static LocationResult Failed(const L* location, std::string message = {}) { return {location, false, false, false, std::move(message)}; }

// One request

// Can wait some seconds until its place has something to show.
class PopupHandle : public IPopupHandle, public Injectable, public Tracked, public std::enable_shared_from_this<PopupHandle> {
public:
    Signal<const LocationResult&>& Closed() override { return closed_; }
    Signal<const LocationResult&>& Result() { return result_; }  // shown, or failed
    const ApplicationLocation* Location() const override { return location_; }
    void SetLocation(const ApplicationLocation* location) override { location_ = location; }
    std::string Name() const override { return "QuilmPopup"; }
    void Open(float timeout = -1) override {
        if (IsReady()) {
            // Listens before calling Show, so that a source which closes at once is still heard.
            locationClosedSignal->Add<&PopupHandle::OnClosed>(this);
            const Ref<PopupHandle> self(this);
            locationManager->Show(location_)
                .Then([self](const LocationResult& result) {
                    // The answer may come after the handle is gone; the Ref is then false.
                    if (self) self->OnShown(result);
                })
                .OnFail([self](const std::string& error) {
                    Log::Info("PopupHandle for location: {} - open failed because exception: {}", self->location_->Name(), error);
                    self->PopupFailed();
                });
            return;
        }
        Log::Info("PopupHandle for location: {} - not ready for immediate request: {}", location_->Name(), timeout <= 0);
        // A timeout of 5 waits up to five seconds; 0 or the default of -1 fails at once.
        if (timeout > 0) routineRunner->StartCoroutine(WaitAndOpen(this, timeout));
        else {
            Log::Info("PopupHandle for location: {} - open failed because location not ready", location_->Name());
            PopupFailed();
        }
    }
    void Open(std::function<void(const LocationResult&)> result, float timeout) override {
        // Added before Open, because a request that is not ready can fail within that call.
        if (result) result_.AddOnce(this, std::move(result));
        Open(timeout);
    }
    bool IsReady() const override { return locationManager->IsReady(location_); }
    void PopupFailed() { OnShown(Failed(location_)); }

private:
    // Static and with a Ref in place of this, because the handle can disappear during any frame of
    // the wait. That is why self is tested again after the loop.
    static Routine WaitAndOpen(Ref<PopupHandle> self, float timeout) {
        self->locationLoadedSignal->Add<&PopupHandle::OnLoaded>(self.Get());
        // Forgets a load noticed by an earlier wait.
        self->locationLoaded_ = false;
        const double until = Time::Real() + timeout;
        while (self && !self->locationLoaded_ && Time::Real() < until) co_await NextFrame{};
        if (!self) co_return;
        self->locationLoadedSignal->Remove<&PopupHandle::OnLoaded>(self.Get());
        if (!self->locationLoaded_) co_return self->PopupFailed();
        Log::Info("PopupHandle for location: {} - Attempting to show loaded location", self->location_->Name());
        // With -1 there is no second wait: if the location is no longer ready, the request fails
        // here.
        self->Open(-1);
    }
    void OnLoaded(const LocationResult& result) {
        // The signal goes out for every location that loads, so others have to be passed over.
        if (result.location != location_) return;
        Log::Info("PopupHandle for location: {} - location was loaded", location_->Name());
        locationLoaded_ = true;
    }
    void OnShown(const LocationResult& result) {
        const auto self = weak_from_this().lock();  // who hears of it may let go of the request
        result_.Dispatch(result);
        // After a failure no source will report a close, so the listeners of Closed hear of it
        // here. After a success they wait for LocationClosedSignal.
        if (!result.success) OnClosed(result);
    }
    void OnClosed(const LocationResult& result) {
        if (result.location != location_) return;
        const auto self = weak_from_this().lock();
        // Unsubscribes before telling the listeners, so that one of them can open the handle again
        // without losing the new subscription.
        locationClosedSignal->Remove<&PopupHandle::OnClosed>(this);
        closed_.Dispatch(result);
    }

    Inject<ILocationManager> locationManager{this};
    Inject<IRoutineRunner> routineRunner{this};
    Inject<LocationLoadedSignal> locationLoadedSignal{this};
    Inject<LocationClosedSignal> locationClosedSignal{this};
    Signal<const LocationResult&> result_, closed_;
    // Null until SetLocation; Open reads its name and so needs it set.
    const ApplicationLocation* location_ = nullptr;
    bool locationLoaded_ = false;
};

// All places

static constexpr const char* Provider = "QuilmLocationManagerProvider";

// Keeps two stretches of a request apart: pending_ lasts from the request to its answer,
// isLocationActive_ from a successful show until the source reports the close.
class QuilmLocationManagerProvider : public ILocationManager, public Injectable, public Tracked {
public:
    static void Describe(auto& type) { type.template Base<ILocationManager>(); }
    void OnInjected() override {
        RavixCore::PauseGameMusicEvent.Add(this, [this](bool pause) { pauseGameMusicSignal->Dispatch(pause); });
        // One interstitial serves all these places, so each of them is reported as loaded when it
        // is ready.
        RavixInterstitials::ReadyEvent.Add(this, [this](bool ready) {
            OnReady("Ravix Interstitial",
                    {"preLevel", "sceneTransitions", "postLevel", "replayLevel", "interstitial", "retry", "fail", "achievementWon", "backToMainMenu",
                     "genericLocation", "inScene"},
                    ready);
        });
        RavixCrossPromotion::ReadyEvent.Add(this, [this](bool ready) { OnReady("RavixCrossPromotion", {L::AppLoaded->Name()}, ready); });
        RavixPromotion::ReadyEvent.Add(this, [this](bool ready) { OnReady("RavixPromotion", {L::MoreApps->Name()}, ready); });
    }
    // Two locations have sources of their own, and all others fall to the interstitials.
    // ShowContent makes the same choice, so the two have to be changed together.
    bool IsReady(const L* location) const override {
        if (location == L::AppLoaded) return RavixCrossPromotion::IsReady();
        return location == L::MoreApps ? RavixPromotion::IsReady() : RavixInterstitials::IsReady();
    }
    bool IsViewVisible() const override { return isLocationActive_; }
    std::shared_ptr<IPopupHandle> Get(const L* location) override {
        const auto handle = std::make_shared<PopupHandle>();
        // Fills the injected members, which IsReady and Open use.
        Context::First()->Fill(*handle);
        handle->SetLocation(location);
        return handle;
    }
    Promise<LocationResult> Show(const L* location) override {
        Log::Info("{}.Show for location {}", Provider, location->Name());
        const Promise<LocationResult> promise;
        // Failures resolve the promise with a failed result instead of rejecting it, so callers
        // receive them in Then and not in OnFail.
        const auto fail = [&](const Promise<LocationResult>& which, std::string_view why) {
            which.Resolve(Failed(location, fmt::format("{}.Show : {}", Provider, why)));
            return which;
        };
        // Happens if Show is called again for a location before the first call has reached
        // OnShown. Both requests then fail, and as extract has removed the entry, a later one can
        // go ahead.
        if (const auto earlier = pending_.extract(location)) {
            fail(earlier.mapped(), fmt::format("Terminate last location [{}] that was already requested without result", location->Name()));
            return fail(promise, fmt::format("Terminate location [{}] because last one was already requested without result", location->Name()));
        }
        if (!IsReady(location)) return fail(promise, fmt::format("location [{}] not ready", location->Name()));
        Log::Info("{} : attempting to show {}", Provider, location->Name());
        crashTools->AddBreadCrumb("Quilm.LocationManager.ShowLocation: " + location->Name());
        // Entered before ShowContent, so that a request for the same location made during that
        // call finds it.
        pending_.emplace(location, promise);
        const bool shown = ShowContent(location);
        if (shown) isLocationActive_ = true;
        else Log::Info("{} - no source for location:{}", Provider, location->Name());
        // Settles the promise before it is returned. The later close comes through
        // LocationClosedSignal.
        OnShown({location, shown, shown, false, {}});
        return promise;
    }

private:
    void OnReady(std::string_view kind, std::initializer_list<std::string_view> places, bool ready) {
        // Handles that are waiting are not told; they go on until their timeout.
        if (!ready) return Log::Info("{}:: {} failed to load.", Provider, kind);
        Log::Info("{}:: {} successfully loaded", Provider, kind);
        // A name that nobody has used yet becomes a location here.
        for (const std::string_view place : places) locationLoadedSignal->Dispatch(Loaded(L::NameToEvent(place)));
    }
    bool ShowContent(const L* location) {
        // The source may call back after the provider is gone, hence the Ref and its test. The
        // flag is cleared before the signal goes out, so listeners who ask IsViewVisible get
        // false.
        const auto closed = [self = Ref<QuilmLocationManagerProvider>(this), location] {
            if (!self) return;
            self->isLocationActive_ = false;
            self->locationClosedSignal->Dispatch(Loaded(location));
        };
        if (location == L::MoreApps) return RavixPromotion::ShowStand(location->Name(), closed);
        if (location == L::AppLoaded) return RavixCrossPromotion::Show(location->Name(), closed);
        return RavixInterstitials::Show(location->Name(), closed);
    }
    void OnShown(const LocationResult& result) {
        // The entry is taken out before the promise is resolved, so a callback can request the
        // same location again. It is missing if a nested request has already ended it.
        if (const auto waiting = pending_.extract(result.location)) waiting.mapped().Resolve(result);
        else Log::Error("{}.OnShown : location {} already ended with other reason.", Provider, result.location->Name());
    }

    Inject<ICrashTools> crashTools{this};
    Inject<PauseGameMusicSignal> pauseGameMusicSignal{this};
    Inject<LocationLoadedSignal> locationLoadedSignal{this};
    Inject<LocationClosedSignal> locationClosedSignal{this};
    // Holds at most one request for each location. Pointers will do as keys because a name has a
    // single object.
    std::map<const ApplicationLocation*, Promise<LocationResult>> pending_;
    bool isLocationActive_ = false;  // something is on the screen
};

static const Registered<ILocationManager, QuilmLocationManagerProvider> registered;
static const BindingGroup bindings{[](MainContext& context) {
    context.PerWish<PopupHandle, IPopupHandle>();
    // The provider and the handles have to get the same signal objects, or news of a loaded or
    // closed location would not reach the handle.
    context.Share<LocationLoadedSignal, LocationShownSignal, LocationClosedSignal>();
}};

}  // namespace framework
