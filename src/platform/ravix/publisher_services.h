// The publisher's layer at the start of the game, its screens and the back key, its question for the player's age, and marks
// for its reports of crashes.
#pragma once

#include "core/lifecycle_signals.h"
#include "engine/inject.h"
#include "engine/promise.h"
#include "platform/ravix/ravix.h"

namespace framework {

struct QuilmSessionStartSignal : Signal<> {};
struct QuilmRestartAppSignal : Signal<> {};
struct PauseGameMusicSignal : Signal<bool> {};

class IQuilmCoreInitializer {
public:
    virtual ~IQuilmCoreInitializer() = default;
    virtual Promise<> Init() = 0;
};
// Sets the layer up. Its session and its first advertising may come later, in any order.
class QuilmCoreInitializer : public IQuilmCoreInitializer, public Injectable, public Tracked {
public:
    static void Describe(auto& type) { type.template Base<IQuilmCoreInitializer>(); }
    Promise<> Init() override;
    bool Ready() const { return sessionStarted_ && openAdsFinished_ && consentProcessDone_; }

private:
    void CallQuilmReady();
    Inject<FirstSceneLoadedSignal> firstSceneLoadedSignal{this};
    Promise<> initializedPromise_;
    bool sessionStarted_ = false, openAdsFinished_ = false, consentProcessDone_ = false;
};
class NullQuilmCoreInitializer : public IQuilmCoreInitializer {
public:
    Promise<> Init() override { return Promise<>::Done(); }
};

class IQuilmCoreServices {
public:
    virtual ~IQuilmCoreServices() = default;
    virtual bool OnBackPressed() = 0;  // true: a screen of the publisher's took the press
};
class NullQuilmCoreServices : public IQuilmCoreServices {
public:
    bool OnBackPressed() override { return false; }
};

class ICrashTools {
public:
    virtual ~ICrashTools() = default;
    virtual void AddBreadCrumb(const std::string& text) = 0;
    virtual void ClearAllBreadCrumbs() = 0;
};
class NullQuilmCrashTools : public ICrashTools {
public:
    void AddBreadCrumb(const std::string& text) override { Log::Info("NullQuilmCrashTools.AddBreadCrumb: {}", text); }
    void ClearAllBreadCrumbs() override { Log::Info("NullQuilmCrashTools.ClearAllBreadCrumbs"); }
};

class IAudience {
public:
    virtual ~IAudience() = default;
    virtual void SetBirthYear(int birthYear) = 0;
    virtual int GetAge() const = 0;  // -1: unknown
    virtual AudienceMode GetAudienceMode() const = 0;
};
class QuilmAudienceProvider : public IAudience {
public:
    // The age gate keeps the year of birth under the same key, earlier versions the age.
    static constexpr const char* PlayerAge = "QuilmAudienceProvider_playerAge";
    void SetBirthYear(int birthYear) override;
    int GetAge() const override;
    AudienceMode GetAudienceMode() const override;
};

}  // namespace framework
