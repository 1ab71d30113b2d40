/*
 * Starts the publisher's layer, keeps the player's age and passes crash marks on. Init listens for
 * the layer's events before setting it up, and each event calls CallQuilmReady, which gets past
 * its test once all three flags are set. On a standalone platform the layer is not set up and
 * crash marks are dropped, yet the promise of Init resolves all the same.
 */
#include "platform/services/publisher_services.h"

#include "core/context/main_context.h"
#include "core/util/date_time.h"
#include "core/util/value_extensions.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "platform/services/device_signals.h"

namespace framework {

namespace {
const Registered<IQuilmCoreServices, QuilmCoreServices, IQuilmCoreInitializer, QuilmCoreInitializer, ICrashTools, QuilmCrashTools>
                 registered;
const BindingGroup services{[](MainContext& context) {
    context.PerWish<QuilmAudienceProvider, IAudience>();
    context.Share<VibrationSignal, NotificationClickedSignal, NotificationsReceivedSignal>();
}};

bool IsStandalone() { return ApplicationExtensions::IsStandalone(Device::Platform()); }
void Say(std::string_view step) { Log::Info("RX_DEBUG:: QuilmCoreInitializer: {}", step); }

// The time is cut to whole days because year_month_day is made from days.
int ThisYear() { return static_cast<int>(std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(DateTime::Now().Time())).year()); }

}  // namespace

// The start

Promise<> QuilmCoreInitializer::Init() {
    Say("Init");
    firstSceneLoadedSignal->AddOnce(this, [](const std::string&) { Say("Init -> _firstSceneLoaded = TRUE"); });
    Say("ListenToRavixEvents[OnNewRavixSessionEvent]");
    // Both listeners are added before RavixCore::Setup, so an event raised during Setup is not
    // missed.
    RavixCore::OnNewRavixSessionEvent.Add(this, [this] {
        sessionStarted_ = true;
        CallQuilmReady();
    });
    Say("ListenToRavixEvents[OnShowingOpenAdsHasFinished]");
    RavixOpenAds::OnShowingOpenAdsHasFinished.Add(this, [this] {
        openAdsFinished_ = true;
        CallQuilmReady();
    });
    if (IsStandalone()) Say("Init -> Standalone - initializedPromise");
    else {
        // Set before Setup, as an event raised in there already reads it. On a standalone platform
        // it stays false, and so does Ready().
        consentProcessDone_ = RavixPrivacySettings::Exists();
        if (!consentProcessDone_)
            Say("InitQuilmCore -> registerPrivacyMethod => registerPrivacyMethod == NULL - Setup: could not find Register in RavixPrivacySettings");
        RavixCore::Setup();
    }
    // Does not wait for the session or the advertising; whoever needs those has to ask Ready().
    initializedPromise_.Resolve();
    return initializedPromise_;
}

void QuilmCoreInitializer::CallQuilmReady() {
    Say(fmt::format("CallQuilmReady -> _onQuilmReady = {}, _onOpenAdsFinished = {}, _consentProcessDone = {}", sessionStarted_, openAdsFinished_,
                    consentProcessDone_));
    // If the session comes first, the advertising is still missing and this returns; the later
    // event gets through.
    if (!Ready()) return;
    Say("CallQuilmReady -> CALL: OnQuilmReady");
    Say("OnQuilmReady!!!");
}

// The player's age

void QuilmAudienceProvider::SetBirthYear(int birthYear) {
    // A difference of years: born in 2010, the player counts as 14 throughout 2024, even before
    // the birthday.
    const int age = ThisYear() - birthYear;
    Settings::Set(PlayerAge, age);
    RavixPrivacySettings::SetAge(age);
}

int QuilmAudienceProvider::GetAge() const {
    constexpr int Oldest = 150;
    const int stored = Settings::Int(PlayerAge, -1);
    // Above 150 the stored number is a year of birth: in 2024 a stored 2010 gives 14. A stored 14
    // is returned as it is, and with nothing stored the result is -1.
    return stored > Oldest ? ThisYear() - stored : stored;
}

AudienceMode QuilmAudienceProvider::GetAudienceMode() const {
    // The stored age plays no part; the layer's answer alone decides.
    return RavixPrivacySettings::ShouldShowAgeGate() ? AudienceMode::MIXED_UNKNOWN : AudienceMode::CHILDREN;
}

// Crashes

void QuilmCrashTools::AddBreadCrumb(const std::string& crumb) {
    if (!IsStandalone()) RavixCrashTool::AddBreadCrumb(crumb);
}
void QuilmCrashTools::ClearAllBreadCrumbs() {
    if (!IsStandalone()) RavixCrashTool::ClearAllBreadCrumbs();
}

}  // namespace framework
