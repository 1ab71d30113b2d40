/*
 * Starts the publisher's layer and connects it to the game's interfaces for age, crash marks and
 * the back key. Init subscribes to the layer's events, sets the layer up and resolves its promise
 * at once, without waiting for them. Ready turns true later, when a session has started, the
 * opening ads have finished and the layer was found.
 */
#include "platform/ravix/publisher_services.h"

#include "core/context/main_context.h"
#include "core/util/date_time.h"
#include "core/util/value_extensions.h"
#include "engine/command.h"
#include "engine/device.h"
#include "engine/engine.h"

namespace framework {

static bool IsStandalone() { return ApplicationExtensions::IsStandalone(Device::Platform()); }

// The start

static void Say(std::string_view step) { Log::Info("RX_DEBUG:: QuilmCoreInitializer: {}", step); }

Promise<> QuilmCoreInitializer::Init() {
    Say("Init");
    firstSceneLoadedSignal->AddOnce(this, [](const std::string&) { Say("Init -> _firstSceneLoaded = TRUE"); });
    Say("ListenToRavixEvents[OnNewRavixSessionEvent]");
    // Both listeners are added before RavixCore::Setup, so an event raised during the set-up is
    // not missed.
    RavixCore::OnNewRavixSessionEvent.Add(this, [this] {
        sessionStarted_ = true;
        CallQuilmReady();
    });
    Say("ListenToRavixEvents[OnShowingOpenAdsHasFinished]");
    RavixOpenAds::OnShowingOpenAdsHasFinished.Add(this, [this] {
        openAdsFinished_ = true;
        CallQuilmReady();
    });
    // Standalone skips the layer, so consentProcessDone_ stays false and Ready with it, yet the
    // promise still resolves.
    if (IsStandalone()) Say("Init -> Standalone - initializedPromise");
    else {
        consentProcessDone_ = RavixPrivacySettings::Exists();
        if (!consentProcessDone_)
            Say("InitQuilmCore -> registerPrivacyMethod => registerPrivacyMethod == NULL - Setup: could not find Register in RavixPrivacySettings");
        RavixCore::Setup();
    }
    initializedPromise_.Resolve();
    return initializedPromise_;
}

// Both events lead here, and the one that comes last passes the check. A further session event
// passes it again.
void QuilmCoreInitializer::CallQuilmReady() {
    Say(fmt::format("CallQuilmReady -> _onQuilmReady = {}, _onOpenAdsFinished = {}, _consentProcessDone = {}", sessionStarted_, openAdsFinished_,
                    consentProcessDone_));
    if (!Ready()) return;
    Say("CallQuilmReady -> CALL: OnQuilmReady");
    Say("OnQuilmReady!!!");
}

// The player's age

static int ThisYear() { return DateTime::Now().Parts().tm_year + 1900; }

void QuilmAudienceProvider::SetBirthYear(int birthYear) {
    // Only the years are subtracted: born in 2010 and asked in 2024 gives 14, even before the
    // birthday.
    const int age = ThisYear() - birthYear;
    Settings::Set(PlayerAge, age);
    RavixPrivacySettings::SetAge(age);
}

int QuilmAudienceProvider::GetAge() const {
    constexpr int Oldest = 150;
    const int stored = Settings::Int(PlayerAge, -1);
    // One key holds either an age or a year, told apart by size: in 2024 a stored 2010 gives 14, a
    // stored 14 stays 14, and -1 stays unknown.
    return stored > Oldest ? ThisYear() - stored : stored;
}

AudienceMode QuilmAudienceProvider::GetAudienceMode() const {
    // Before the set-up ShouldShowAgeGate gives false, so the answer is CHILDREN.
    return RavixPrivacySettings::ShouldShowAgeGate() ? AudienceMode::MIXED_UNKNOWN : AudienceMode::CHILDREN;
}

// Behind interfaces

class QuilmCoreServices : public IQuilmCoreServices {
public:
    static void Describe(auto& type) { type.template Base<IQuilmCoreServices>(); }
    bool OnBackPressed() override { return RavixCore::OnBackPressed(); }
};

class QuilmCrashTools : public ICrashTools {
public:
    static void Describe(auto& type) { type.template Base<ICrashTools>(); }
    void AddBreadCrumb(const std::string& crumb) override {
        if (!IsStandalone()) RavixCrashTool::AddBreadCrumb(crumb);
    }
    void ClearAllBreadCrumbs() override {
        if (!IsStandalone()) RavixCrashTool::ClearAllBreadCrumbs();
    }
};

class RestartAppCommand : public Command {
public:
    void Execute() override { Engine::Restart(); }
};

static const Registered<IQuilmCoreServices, QuilmCoreServices, IQuilmCoreInitializer, QuilmCoreInitializer, ICrashTools, QuilmCrashTools> registered;
static const BindingGroup bindings{[](MainContext& context) {
    context.Share<QuilmSessionStartSignal, QuilmRestartAppSignal, PauseGameMusicSignal>();
    context.PerWish<QuilmAudienceProvider, IAudience>();
}};
static const CommandGroup commands{[](MainContext& context) { context.On<QuilmRestartAppSignal>().Run<RestartAppCommand>(); }};

}  // namespace framework
