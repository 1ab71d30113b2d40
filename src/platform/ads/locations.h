// The publisher's content at named places of the game. One request for a place at a time; every request is answered.
#pragma once

#include "core/framework.h"
#include "engine/promise.h"
#include "engine/signal.h"
#include "platform/ads/application_location.h"

namespace framework {

struct RequestAppShelfSignal : Signal<> {};
struct RequestInterstitialSignal : Signal<const ApplicationLocation*> {};  // none: between two scenes
struct LocationLoadedSignal : Signal<const LocationResult&> {};
struct LocationShownSignal : Signal<const LocationResult&> {};
struct LocationClosedSignal : Signal<const LocationResult&> {};
struct InterstitialShownSignal : Signal<const LocationResult&> {};
struct InterstitialDoneSignal : Signal<const LocationResult&> {};

// A request to show one place.
class IPopupHandle {
public:
    virtual ~IPopupHandle() = default;
    virtual Signal<const LocationResult&>& Closed() = 0;
    virtual const ApplicationLocation* Location() const = 0;
    virtual void SetLocation(const ApplicationLocation* location) = 0;
    virtual std::string Name() const = 0;
    virtual void Open(float timeout = -1) = 0;
    virtual void Open(std::function<void(const LocationResult&)> result, float timeout) = 0;
    virtual bool IsReady() const = 0;
};

// Waits for ever: neither its signal nor a callback is ever called.
class NullPopupHandle : public IPopupHandle {
public:
    Signal<const LocationResult&>& Closed() override { return closed_ = {}; }
    const ApplicationLocation* Location() const override { return location_; }
    void SetLocation(const ApplicationLocation* location) override { location_ = location; }
    std::string Name() const override { return "Null Popup"; }
    void Open(float) override { Log::Info("NullPopupHandle.Open"); }
    void Open(std::function<void(const LocationResult&)>, float timeout) override { Open(timeout); }
    bool IsReady() const override { return false; }

private:
    Signal<const LocationResult&> closed_;
    const ApplicationLocation* location_ = nullptr;
};

class ILocationManager {
public:
    virtual ~ILocationManager() = default;
    virtual bool IsReady(const ApplicationLocation* location) const = 0;
    virtual bool IsViewVisible() const = 0;
    virtual std::shared_ptr<IPopupHandle> Get(const ApplicationLocation* location) = 0;
    virtual Promise<LocationResult> Show(const ApplicationLocation* location) = 0;
};

class NullLocations : public ILocationManager {
public:
    bool IsReady(const ApplicationLocation*) const override { return false; }
    bool IsViewVisible() const override { return false; }
    std::shared_ptr<IPopupHandle> Get(const ApplicationLocation*) override { return std::make_shared<NullPopupHandle>(); }
    Promise<LocationResult> Show(const ApplicationLocation*) override { return never_; }

private:
    Promise<LocationResult> never_;
};

}  // namespace framework
