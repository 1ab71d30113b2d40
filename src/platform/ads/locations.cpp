#include "platform/ads/locations.h"

#include "core/context/main_context.h"
#include "engine/time.h"
#include "platform/ravix/ravix.h"

namespace framework {

namespace {
const Registered<ILocationManager, QuilmLocationManagerProvider> registered;
const BindingGroup binding{[](MainContext& context) { context.PerWish<PopupHandle, IPopupHandle>(); }};

using L = ApplicationLocation;
constexpr const char* Provider = "QuilmLocationManagerProvider";

LocationResult Loaded(const L* location) { return {location, false, true, true, {}}; }
LocationResult Failed(const L* location, std::string message = {}) { return {location, false, false, false, std::move(message)}; }

}  // namespace

void QuilmLocationManagerProvider::OnInjected() {
    RavixCore::PauseGameMusicEvent.Add(this, [this](bool pause) { pauseGameMusicSignal->Dispatch(pause); });
    RavixInterstitials::ReadyEvent.Add(this, [this](bool ready) {
        OnReady("Ravix Interstitial", {"preLevel", "sceneTransitions", "postLevel", "replayLevel", "interstitial", "retry", "fail", "achievementWon",
                                       "backToMainMenu", "genericLocation", "inScene"}, ready);
    });
    RavixCrossPromotion::ReadyEvent.Add(this, [this](bool ready) { OnReady("RavixCrossPromotion", {L::AppLoaded->Name()}, ready); });
    RavixPromotion::ReadyEvent.Add(this, [this](bool ready) { OnReady("RavixPromotion", {L::MoreApps->Name()}, ready); });
}

void QuilmLocationManagerProvider::OnReady(std::string_view kind, std::initializer_list<std::string_view> places, bool ready) {
    if (!ready) return Log::Info("{}:: {} failed to load.", Provider, kind);
    Log::Info("{}:: {} successfully loaded", Provider, kind);
    for (const std::string_view place : places) locationLoadedSignal->Dispatch(Loaded(L::NameToEvent(place)));
}

bool QuilmLocationManagerProvider::IsReady(const L* location) const {
    if (location == L::AppLoaded) return RavixCrossPromotion::IsReady();
    return location == L::MoreApps ? RavixPromotion::IsReady() : RavixInterstitials::IsReady();
}

std::shared_ptr<IPopupHandle> QuilmLocationManagerProvider::Get(const L* location) {
    const auto handle = std::make_shared<PopupHandle>();
    Context::First()->Fill(*handle);
    handle->SetLocation(location);
    return handle;
}

Promise<LocationResult> QuilmLocationManagerProvider::Show(const L* location) {
    Log::Info("{}.Show for location {}", Provider, location->Name());
    const Promise<LocationResult> promise;
    const auto fail = [&](const Promise<LocationResult>& which, std::string_view why) {
        which.Resolve(Failed(location, fmt::format("{}.Show : {}", Provider, why)));
        return which;
    };
    if (const auto earlier = pending_.extract(location)) {
        fail(earlier.mapped(), fmt::format("Terminate last location [{}] that was already requested without result", location->Name()));
        return fail(promise, fmt::format("Terminate location [{}] because last one was already requested without result", location->Name()));
    }
    if (!IsReady(location)) return fail(promise, fmt::format("location [{}] not ready", location->Name()));
    Log::Info("{} : attempting to show {}", Provider, location->Name());
    crashTools->AddBreadCrumb("Quilm.LocationManager.ShowLocation: " + location->Name());
    pending_.emplace(location, promise);
    const bool shown = ShowContent(location);
    if (shown) isLocationActive_ = true;
    else Log::Info("{} - no source for location:{}", Provider, location->Name());
    OnShown({location, shown, shown, false, {}});
    return promise;
}

bool QuilmLocationManagerProvider::ShowContent(const L* location) {
    const auto closed = [self = Ref<QuilmLocationManagerProvider>(this), location] {
        if (!self) return;
        self->isLocationActive_ = false;
        self->locationClosedSignal->Dispatch(Loaded(location));
    };
    if (location == L::MoreApps) return RavixPromotion::ShowStand(location->Name(), closed);
    if (location == L::AppLoaded) return RavixCrossPromotion::Show(location->Name(), closed);
    return RavixInterstitials::Show(location->Name(), closed);
}

void QuilmLocationManagerProvider::OnShown(const LocationResult& result) {
    if (const auto waiting = pending_.extract(result.location)) waiting.mapped().Resolve(result);
    else Log::Error("{}.OnShown : location {} already ended with other reason.", Provider, result.location->Name());
}

// One request

void PopupHandle::Open(std::function<void(const LocationResult&)> result, float timeout) {
    if (result) result_.AddOnce(this, std::move(result));
    Open(timeout);
}

void PopupHandle::Open(float timeout) {
    if (IsReady()) {
        locationClosedSignal->Add<&PopupHandle::OnClosed>(this);
        const Ref<PopupHandle> self(this);
        locationManager->Show(location_)
            .Then([self](const LocationResult& result) {
                if (self) self->OnShown(result);
            })
            .OnFail([self](const std::string& error) {
                Log::Info("PopupHandle for location: {} - open failed because exception: {}", self->location_->Name(), error);
                self->PopupFailed();
            });
        return;
    }
    Log::Info("PopupHandle for location: {} - not ready for immediate request: {}", location_->Name(), timeout <= 0);
    if (timeout > 0) routineRunner->StartCoroutine(WaitAndOpen(this, timeout));
    else {
        Log::Info("PopupHandle for location: {} - open failed because location not ready", location_->Name());
        PopupFailed();
    }
}

Routine PopupHandle::WaitAndOpen(Ref<PopupHandle> self, float timeout) {
    self->locationLoadedSignal->Add<&PopupHandle::OnLoaded>(self.Get());
    self->locationLoaded_ = false;
    const double until = Time::Real() + timeout;
    while (self && !self->locationLoaded_ && Time::Real() < until) co_await NextFrame{};
    if (!self) co_return;
    self->locationLoadedSignal->Remove<&PopupHandle::OnLoaded>(self.Get());
    if (!self->locationLoaded_) co_return self->PopupFailed();
    Log::Info("PopupHandle for location: {} - Attempting to show loaded location", self->location_->Name());
    self->Open(-1);
}

void PopupHandle::OnLoaded(const LocationResult& result) {
    if (result.location != location_) return;
    Log::Info("PopupHandle for location: {} - location was loaded", location_->Name());
    locationLoaded_ = true;
}

void PopupHandle::PopupFailed() { OnShown(Failed(location_)); }

void PopupHandle::OnShown(const LocationResult& result) {
    result_.Dispatch(result);
    if (!result.success) OnClosed(result);
}

void PopupHandle::OnClosed(const LocationResult& result) {
    if (result.location != location_) return;
    const auto self = weak_from_this().lock();  // who hears of it may let go of the request
    locationClosedSignal->Remove<&PopupHandle::OnClosed>(this);
    closed_.Dispatch(result);
}

}  // namespace framework
