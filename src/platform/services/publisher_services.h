// The publisher's layer at the start of the game, its screens and the back key, its question for the player's age, and marks
// for its reports of crashes.
#pragma once

#include "core/lifecycle_signals.h"
#include "engine/inject.h"
#include "platform/ads/publishing.h"
#include "platform/ravix/ravix.h"

namespace framework {

class QuilmCoreServices : public IQuilmCoreServices {
public:
    static void Describe(auto& type) { type.template Base<IQuilmCoreServices>(); }
    bool OnBackPressed() override { return RavixCore::OnBackPressed(); }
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

class IAudience {
public:
    virtual ~IAudience() = default;
    virtual void SetBirthYear(int birthYear) = 0;
    virtual int GetAge() const = 0;  // -1: unknown
    virtual AudienceMode GetAudienceMode() const = 0;
    static void Describe(auto&) {}
};

class QuilmAudienceProvider : public IAudience {
public:
    // The age gate keeps the year of birth under the same key, earlier versions the age.
    static constexpr const char* PlayerAge = "QuilmAudienceProvider_playerAge";
    void SetBirthYear(int birthYear) override;
    int GetAge() const override;
    AudienceMode GetAudienceMode() const override;
};

class QuilmCrashTools : public ICrashTools {
public:
    static void Describe(auto& type) { type.template Base<ICrashTools>(); }
    void AddBreadCrumb(const std::string& crumb) override;
    void ClearAllBreadCrumbs() override;
};

}  // namespace framework
