/*
 * Passes the game's calls to the Java modules of the publisher's layer, and the layer's events
 * back to signals and waiting callbacks. RavixCore::Setup must run first: it creates the host
 * object and gives its name to the phone, which then reaches RavixCallbacks on it. Module calls go
 * through Ask or Show, which find the module by its getter. A request that ends later leaves its
 * callback in the shared state, one place for each kind, and the closing event takes it out
 * through Finish.
 */
#include "platform/ravix/ravix.h"

#include <sstream>

#include "core/logging/core_logger.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "engine/object.h"
#include "engine/resources.h"
#include "platform/phone/android.h"

namespace framework {

using namespace engine;

namespace {

struct State {
    // Also the sign that Setup has run: Module, OnBackPressed and Popup do nothing without it.
    Ref<Object> host;  // hears the phone; none before the set-up
    bool suggestedRating = false;
    // Each holds one callback at most; a new request of the same kind replaces one still waiting.
    std::function<void()> interstitial, crossPromotion, stand, privacy, signOut;  // who waits for their end
    std::function<void(bool)> video, signIn;
    std::map<std::string, std::string> remoteValues;
};
PerRun<State> state;

// Values is deduced from waiting alone; type_identity_t keeps the other arguments out of the
// deduction, so they simply convert.
template <class... Values>
void Finish(std::function<void(Values...)>& waiting, std::type_identity_t<Values>... values) {
    // The place is emptied before the call, so a callback that shows the next ad can put a new one
    // there without losing it, and a second closing event finds nothing to call.
    if (const auto call = std::exchange(waiting, nullptr)) call(values...);
}

template <class... Values>
void Say(fmt::format_string<Values...> text, Values&&... values) {
    CoreLogger::LogDebug("Ravix", text, std::forward<Values>(values)...);
}

// Hears the phone by the names of its methods.
class RavixCallbacks : public Component {
public:
    // The strings are what the phone calls and need not match the C++ names: InterstitialClosed
    // answers to interstitialsClosed. A changed string cuts that event off.
    static void Describe(auto& type) {
        using R = RavixCallbacks;
        type.template Method<&R::PauseGameMusic>("pauseGameMusic").template Method<&R::NewSession>("newSession");
        type.template Method<&R::RemoteFetched>("remoteFetchCompleted").template Method<&R::OpenAdsFinished>("openAdsFinished");
        type.template Method<&R::InterstitialsReady>("interstitialsReady").template Method<&R::InterstitialClosed>("interstitialsClosed");
        type.template Method<&R::CrossPromotionReady>("crossPromotionReady").template Method<&R::CrossPromotionClosed>("crossPromotionClosed");
        type.template Method<&R::PromotionReady>("promotionReady").template Method<&R::PromotionClosed>("promotionClosed");
        type.template Method<&R::RewardedAdsReady>("rewardedAdsReady").template Method<&R::RewardedAdClosed>("rewardedAdsClosed");
        type.template Method<&R::PrivacyClosed>("privacySettingsClosed");
        type.template Method<&R::SignedIn>("signedIn").template Method<&R::SignedOut>("signedOut");
    }
    void PauseGameMusic(bool pause) { RavixCore::PauseGameMusicEvent.Dispatch(pause); }
    void NewSession() { RavixCore::OnNewRavixSessionEvent.Dispatch(); }
    void RemoteFetched(bool success) {
        // Cleared before the dispatch, so a listener that reads a value at once asks the layer
        // afresh. After a failed fetch the old values stay.
        if (success) state->remoteValues.clear();
        RavixAnalytics::OnRemoteFetchCompletedEvent.Dispatch(success);
    }
    void OpenAdsFinished() { RavixOpenAds::OnShowingOpenAdsHasFinished.Dispatch(); }
    void InterstitialsReady(bool ready) { RavixInterstitials::ReadyEvent.Dispatch(ready); }
    void InterstitialClosed() { Finish(state->interstitial); }
    void CrossPromotionReady(bool ready) { RavixCrossPromotion::ReadyEvent.Dispatch(ready); }
    void CrossPromotionClosed() { Finish(state->crossPromotion); }
    void PromotionReady(bool ready) { RavixPromotion::ReadyEvent.Dispatch(ready); }
    void PromotionClosed() { Finish(state->stand); }
    void RewardedAdsReady(bool ready) { RavixRewardedAds::ReadyEvent.Dispatch(ready); }
    void RewardedAdClosed(bool watched) { Finish(state->video, watched); }
    void PrivacyClosed() { Finish(state->privacy); }
    void SignedIn(bool success) { Finish(state->signIn, success); }
    void SignedOut() { Finish(state->signOut); }
};
const Registered<RavixCallbacks> registered;

AndroidPointer Layer() { return Android::Class("com.vellmor.quilmkit.engine.CommunicationInterface")->Call<AndroidPointer>("getInstance"); }

// Null off Android, and also where the layer or its manager cannot be had.
AndroidPointer Manager() {
    const AndroidPointer layer = Device::Platform() == "Android" ? Layer() : nullptr;
    return layer ? layer->Call<AndroidPointer>("getServiceManager") : nullptr;
}

// None before the set-up. Where the layer does not exist its modules are empty: they refuse everything.
AndroidPointer Module(const char* getter) {
    // Callers rely on null for this case: Show returns without taking the callback, and SignIn
    // answers false at once.
    if (!state->host) return nullptr;
    const AndroidPointer manager = Manager();
    const AndroidPointer module = manager ? manager->Call<AndroidPointer>(getter) : nullptr;
    return module ? module : Android::Nothing();
}

// The first argument names the getter on the manager, not the module itself. With no module the
// result is a default one, such as false or an empty string.
template <class Result = void, class... Arguments>
Result Ask(const char* module, const char* method, const Arguments&... arguments) {
    const AndroidPointer found = Module(module);
    return found ? found->Call<Result>(method, arguments...) : Result();
}

// After true, closed waits for the closing event. False after the set-up means closed has already
// been called with the refused values; false before the set-up means it was not called.
template <class... Values>
bool Show(const char* module, const char* method, const std::string& location, std::function<void(Values...)>& waiting,
          std::type_identity_t<std::function<void(Values...)>> closed, std::type_identity_t<Values>... refused) {
    const AndroidPointer found = Module(module);
    if (!found) return false;
    // Stored before the call, in case the closing event arrives while the call is still running.
    waiting = std::move(closed);
    if (found->Call<bool>(method, location)) return true;
    Finish(waiting, refused...);
    return false;
}

std::string Json(const RavixAnalytics::Parameters& parameters) {
    JsonWriter out;
    out.BeginObject();
    for (const auto& [key, value] : parameters) {
        out.Key(key);
        std::visit([&out](const auto& plain) { out.Value(plain); }, value);
    }
    out.EndObject();
    return out.Take();
}

}  // namespace

// Core

void RavixCore::Setup() {
    if (state->host) return Log::Warning("RavixCore::Setup:: was called already in this lifecycle.");
    Say("RavixCore::Setup");
    const Ref<Object> host = state->host = Object::Create("RavixPluginsSceneObject");
    host->KeepAcrossLevels();
    // The list names component types, separated by white space. The second resource is tried when
    // the first is missing; with neither, the loop does not run.
    std::shared_ptr<TextResource> included = TextResource::Load("RavixIncludedServices");
    if (!included) included = TextResource::Load("RavixIncludedServices_gp");
    std::istringstream names(included ? included->text : "");
    for (std::string name; names >> name;) {
        const Type* const type = Type::Find(name);
        if (type && type->makeComponent) host->Add(*type);
        if (type) Say("RavixCore::Setup: Added {} to RavixPluginsSceneObject", name);
        else Say("RavixCore::Setup: Couldn't find {}", name);
    }
    host->Add<RavixCallbacks>();
    // Comes after RavixCallbacks is on the host, because the phone may call the host by this name
    // from now on. Exists also guards the arrow on Layer().
    if (RavixPrivacySettings::Exists()) Layer()->Call("setup", host->Name());
}

bool RavixCore::OnBackPressed() {
    const AndroidPointer manager = state->host ? Manager() : nullptr;
    return manager && manager->Call<bool>("onBackPressed");
}

// Analytics

void RavixAnalytics::LogEvent(int64_t targets, const std::string& eventName, const Parameters& parameters, bool timed, bool isInternal) {
    Say("RavixAnalytics::LogEvent:eventName={}", eventName);
    // Returns before the layer is asked, so the event leaves nothing but log lines.
    if (eventName == "ad_impression")
        return Log::Warning(
            "RavixAnalytics::LogEvent: eventName is ad_impression. This is a reserved event name and should not be used. "
            "It will not be sent.");
    Ask("getAnalytics", "logEvent", targets, eventName, Json(parameters), timed, isInternal);
}

void RavixAnalytics::EndLogEvent(const std::string& eventName, const Parameters& parameters) {
    Say("RavixAnalytics::EndLogEvent:eventName={}", eventName);
    Ask("getAnalytics", "endLogEvent", eventName, Json(parameters));
}

std::string RavixAnalytics::GetStringValue(const std::string& key) {
    Say("RavixAnalytics::GetStringValue:key={}", key);
    // The brackets make an empty entry for a new key. An empty value is asked for again on each
    // call, while a found one is answered from here until RemoteFetched clears the map.
    std::string& value = state->remoteValues[key];
    if (value.empty()) value = Ask<std::string>("getAnalytics", "getStringValue", key);
    return value;
}

// What fills the screen

bool RavixInterstitials::IsReady() { return Ask<bool>("getInterstitials", "isReady"); }
bool RavixInterstitials::Show(const std::string& location, std::function<void()> onContinueAction) {
    Say("RavixInterstitials::Show:location={}", location);
    // The qualifier is needed: inside this member the plain name would find
    // RavixInterstitials::Show itself.
    return framework::Show("getInterstitials", "show", location, state->interstitial, std::move(onContinueAction));
}

bool RavixCrossPromotion::IsReady() { return Ask<bool>("getCrossPromotion", "isReady"); }
bool RavixCrossPromotion::Show(const std::string& location, std::function<void()> onContinueAction) {
    return framework::Show("getCrossPromotion", "show", location, state->crossPromotion, std::move(onContinueAction));
}

bool RavixPromotion::IsReady() { return Ask<bool>("getPromotion", "isStandReady"); }
bool RavixPromotion::ShowStand(const std::string& location, std::function<void()> onContinueAction) {
    Say("RavixPromotion::ShowStand:location={}", location);
    return framework::Show("getPromotion", "showStand", location, state->stand, std::move(onContinueAction));
}

bool RavixRewardedAds::IsReady() { return Ask<bool>("getRewardedAds", "isReady", std::string("default")); }
bool RavixRewardedAds::Show(const std::string& location, std::function<void(bool)> onResultAction) {
    Say("RavixRewardedAds::Show:location={}", location);
    // The last argument is what a refused ad reports: not watched.
    return framework::Show("getRewardedAds", "show", location, state->video, std::move(onResultAction), false);
}

// Privacy

bool RavixPrivacySettings::Exists() { return Manager() != nullptr; }

void RavixPrivacySettings::ShowPrivacySettings(std::function<void()> action) {
    Say("RavixPrivacySettings::ShowPrivacySettings:");
    // Set first, as PrivacyClosed may come while the call runs.
    state->privacy = std::move(action);
    Ask("getPrivacySettings", "showPrivacySettings");
}

void RavixPrivacySettings::SetAge(int years) {
    Say("RavixPrivacySettings::SetAge:");
    Ask("getPrivacySettings", "setAge", int64_t{years});
}

ConsentType RavixPrivacySettings::CustomConsentGetConsent() {
    Say("RavixPrivacySettings::CustomConsentGetConsent:");
    // A text that matches no ConsentType becomes UNKNOWN.
    return ValueOf<ConsentType>(Ask<std::string>("getPrivacySettings", "getConsentStr")).value_or(ConsentType::UNKNOWN);
}

bool RavixPrivacySettings::ShouldShowAgeGate() {
    Say("RavixPrivacySettings::ShouldShowAgeGate:");
    return Ask<bool>("getPrivacySettings", "shouldShowAgeGate");
}

void RavixRateUs::Popup() {
    // Opens the store once for this State. The host is checked first, so a call before the set-up
    // does not use up that one time.
    if (!state->host || std::exchange(state->suggestedRating, true)) return;
    Say("RavixRateUs::Popup");
    Android::StartActivity("android.intent.action.VIEW", "market://details?id=" + Device::PackageId());
}

// The game service

static bool Online() {
    const auto network = Android::CurrentActivity()->Call<AndroidPointer>("getSystemService", std::string("connectivity"));
    // Android returns null when no network is active. A network alone does not prove that the
    // internet can be reached.
    return network && network->Call<AndroidPointer>("getActiveNetwork");
}

static void SayNoInternet() { Ask("getSocial", "showNoInternetNotice"); }

void RavixSocial::SignIn(bool force, std::function<void(bool)> onSignInAction) {
    // Offline, the callback is neither stored nor called, and the notice appears only for a forced
    // sign-in.
    if (!Online()) {
        if (force) SayNoInternet();
        return;
    }
    state->signIn = std::move(onSignInAction);
    // Before the set-up no event could answer, so the waiting callback gets false now.
    if (Module("getSocial")) Ask("getSocial", "signIn", force);
    else Finish(state->signIn, false);
}

void RavixSocial::SignOut(std::function<void()> onSignOutAction) {
    if (!Online()) return SayNoInternet();
    state->signOut = std::move(onSignOutAction);
    if (Module("getSocial")) Ask("getSocial", "signOut");
    else Finish(state->signOut);
}

bool RavixSocial::IsSignedIn() { return Ask<bool>("getSocial", "isSignedIn"); }
void RavixSocial::SetPlayerScore(int64_t score, const std::string& leaderboardId) { Ask("getSocial", "setPlayerScore", score, leaderboardId); }
void RavixSocial::ReportProgress(const std::string& achievementId, double progress) { Ask("getSocial", "reportProgress", achievementId, progress); }
void RavixSocial::ResetAllAchievements() { Ask("getSocial", "resetAllAchievements"); }

void RavixSocial::ShowLeaderboard(const std::string& leaderboardId) {
    // IsSignedIn is asked only when offline: a player who is signed in may open the list without a
    // network.
    if (Online() || IsSignedIn()) Ask("getSocial", "showLeaderboard", leaderboardId);
    else SayNoInternet();
}
void RavixSocial::ShowAchievements() {
    if (Online() || IsSignedIn()) Ask("getSocial", "showAchievements");
    else SayNoInternet();
}

// Marks for reports of crashes

void RavixCrashTool::AddBreadCrumb(const std::string& crumb) {
    Say("RavixCrashTool::AddBreadCrumb:crumb={}", crumb);
    // Before the set-up the crumb goes no further than the log.
    Ask("getCrashTool", "addBreadCrumb", crumb);
}
void RavixCrashTool::ClearAllBreadCrumbs() {
    // The layer is not called, so crumbs added earlier are left as they are.
    Say("RavixCrashTool:: this is an obsolete method for Firebase Crashlytics, will be removed in the future...");
}

}  // namespace framework
