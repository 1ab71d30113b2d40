#include "platform/phone/simulated_phone.h"

#include <sstream>

#include "engine/device.h"
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/routines.h"
#include "platform/phone/authorization_binding.h"

namespace framework {

using namespace engine;

// Calls that need no answer are only heard.
struct SimulatedPhone::Part : AndroidObject {
    Part(SimulatedPhone& owner, Methods all) : phone(owner), methods(std::move(all)) {}
    AndroidValue Run(std::string_view method, const AndroidValues& arguments) override {
        if (phone.heard) phone.heard(Spoken(method, arguments));
        const auto found = methods.find(method);
        return found == methods.end() ? AndroidValue() : found->second(arguments);
    }
    static std::string Spoken(std::string_view method, const AndroidValues& arguments) {
        std::string text(method);
        for (const AndroidValue& argument : arguments) {
            if (const auto* const word = std::get_if<std::string>(&argument)) text += " " + *word;
            else if (const auto* const number = std::get_if<int64_t>(&argument)) text += fmt::format(" {}", *number);
            else if (const auto* const fraction = std::get_if<double>(&argument)) text += fmt::format(" {}", *fraction);
            else if (const auto* const flag = std::get_if<bool>(&argument)) text += *flag ? " true" : " false";
        }
        return text;
    }
    SimulatedPhone& phone;
    Methods methods;
};

static const std::string& Text(const AndroidValue& value) { return std::get<std::string>(value); }

SimulatedPhone& SimulatedPhone::Instance() {
    static PerRun<SimulatedPhone> phone;
    return *phone;
}

SimulatedPhone::SimulatedPhone() {
    AddSystem();
    AddPermissions();
    AddPublisher();
}

AndroidPointer SimulatedPhone::Make(Methods methods) { return std::make_shared<Part>(*this, std::move(methods)); }

AndroidPointer SimulatedPhone::Class(std::string_view name) {
    const auto found = classes_.find(name);
    return found == classes_.end() ? nullptr : found->second;
}

// The system

void SimulatedPhone::AddSystem() {
    const AndroidPointer network = Make({}),
                         connectivity =
                             Make({{"getActiveNetwork", [this, network](auto&) -> AndroidValue { return online ? network : AndroidPointer(); }}});
    const AndroidPointer activity =
        Make({{"getSystemService", [connectivity](auto&) -> AndroidValue { return connectivity; }},
              {"getPackageName", [](auto&) -> AndroidValue { return Device::PackageId(); }},
              {"startActivity", [this](auto& arguments) -> AndroidValue {
                   lastScreen = std::get<AndroidPointer>(arguments[0])->template Call<std::string>("toString");
                   // Who goes to the settings does so to allow what she had refused.
                   if (lastScreen.starts_with("android.settings.APPLICATION_DETAILS_SETTINGS"))
                       for (const char* name : AndroidAuthorizationBinding::Permissions)
                           if (const std::string key = std::string("SimulatedPhone_") + name; Settings::Int(key) != NotAsked)
                               Settings::Set(key, Granted);
                   return {};
               }}});
    classes_["com.glamvine.engine.Player"] = Make({{"currentActivity", [activity](auto&) -> AndroidValue { return activity; }}});
    classes_["android.os.Build$VERSION"] = Make({{"SDK_INT", [this](auto&) -> AndroidValue { return version; }}});
    classes_["android.provider.Settings"] = Make({{"ACTION_APPLICATION_DETAILS_SETTINGS", [](auto&) -> AndroidValue {
                                                       return std::string("android.settings.APPLICATION_DETAILS_SETTINGS");
                                                   }}});
    // Nothing else is installed, and the browser opens all addresses.
    const AndroidPointer common = Make({{"canOpenUrl", [](auto& arguments) -> AndroidValue { return Text(arguments[0]).starts_with("http"); }},
                                        {"getCurrentLanguage", [this](auto&) -> AndroidValue { return language; }}});
    classes_["com.kiwara.kiwacommonplugin.KiwaCommonPlugin"] = Make({{"instance", [common](auto&) -> AndroidValue { return common; }}});
    const auto word = [this](const std::string& text) { return Make({{"toString", [text](auto&) -> AndroidValue { return text; }}}); };
    classes_["android.net.Uri"] = Make({{"parse", [word](auto& arguments) -> AndroidValue { return word(Text(arguments[0])); }}});
    classes_["android.content.Intent"] =
        Make({{"new", [word](auto& arguments) -> AndroidValue {
                   return word(Text(arguments[0]) + " " + std::get<AndroidPointer>(arguments[1])->template Call<std::string>("toString"));
               }}});
}

// What she allows

bool SimulatedPhone::Answer(const std::string& permission) {
    const std::string key = "SimulatedPhone_" + permission;
    const int former = Settings::Int(key);
    if (former == Granted || former == RefusedForGood) return former == Granted;
    const int now = Random::Float() < willing ? Granted : former == NotAsked ? Refused : RefusedForGood;
    Settings::Set(key, now);
    return now == Granted;
}

static Routine AfterReading(std::function<void()> answer) {
    co_await RealSeconds{1};
    answer();
}

void SimulatedPhone::AddPermissions() {
    const auto is = [](int state) {
        return [state](const AndroidValues& arguments) -> AndroidValue { return Settings::Int("SimulatedPhone_" + Text(arguments[0])) == state; };
    };
    const Methods asked{{"checkSelfPermission", is(Granted)}, {"shouldShowRequestPermissionRationale", is(Refused)}};
    const auto receiver = std::make_shared<std::string>();
    Methods methods{
        {"setEngineMessageReceiverName",
         [receiver](auto& arguments) -> AndroidValue {
             *receiver = Text(arguments[0]);
             return {};
         }},
        {"requestPermissions", [this, receiver](auto& arguments) -> AndroidValue {
             PermissionsResult result{static_cast<int>(std::get<int64_t>(arguments[1])), std::get<std::vector<std::string>>(arguments[0]), {}};
             Routines::Start(AfterReading([this, receiver, result]() mutable {
                 for (const std::string& permission : result.permissions) result.grantResults.push_back(Answer(permission));
                 Android::SendMessage(*receiver, "onRequestPermissionsResult", ToJson(result));
             }));
             return {};
         }}};
    methods.insert(asked.begin(), asked.end());
    const AndroidPointer plugin = Make(std::move(methods));
    classes_["com.kiwara.deviceauthorization.DeviceAuthorizationBinding"] = Make({{"instance", [plugin](auto&) -> AndroidValue { return plugin; }}});

    // The publisher's layer asks in its own way: names and answers stand in one line.
    const std::string publisherClass = "com.vellmor.quilmkit.core.utils.permissions.AndroidPermissionsWrapper";
    classes_[publisherClass] =
        Make({{"new", [this, asked](auto& made) -> AndroidValue {
                   Methods wrapper = asked;
                   wrapper["requestPermissions"] = [this, delegate = std::get<AndroidPointer>(made[1])](auto& arguments) -> AndroidValue {
                       Routines::Start(AfterReading([this, delegate, names = Text(arguments[0])] {
                           std::istringstream in(names);
                           std::string result;
                           for (std::string name; std::getline(in, name, ';');) result += name + (Answer(name) ? ";true;" : ";false;");
                           delegate->Call("onRequestPermissionsResult", result);
                       }));
                       return {};
                   };
                   return Make(std::move(wrapper));
               }}});
    classes_["com.vellmor.quilmkit.engine.EngineAndroidPermissionsDelegate"] =
        Make({{"new", [this](auto&) -> AndroidValue {
                   const auto listener = std::make_shared<AndroidPointer>(Android::Nothing());
                   return Make({{"setListener",
                                 [listener](auto& arguments) -> AndroidValue {
                                     *listener = std::get<AndroidPointer>(arguments[0]);
                                     return {};
                                 }},
                                {"onRequestPermissionsResult",
                                 [listener](auto& arguments) -> AndroidValue { return (*listener)->Run("onRequestPermissionsResult", arguments); }}});
               }}});
}

// The publisher's layer

static constexpr const char* publisher = "RavixPluginsSceneObject";

static Routine Send(std::string message, std::string text, float seconds) {
    co_await RealSeconds{seconds};
    Android::SendMessage(publisher, message, text);
}
static void SendLater(const std::string& message, const std::string& text = {}, float seconds = 0.1f) {
    Routines::Start(Send(message, text, seconds));
}
static std::string Json(bool value) { return value ? "true" : "false"; }

void SimulatedPhone::Offer(const std::string& content, bool ready) {
    if (ready) offered_.insert(content);
    else offered_.erase(content);
    Android::SendMessage(publisher, content + "Ready", Json(ready));
}

AndroidPointer SimulatedPhone::MakeScreen(const std::string& content, const char* isReady, const char* show) {
    return Make({{isReady, [this, content](auto&) -> AndroidValue { return offered_.contains(content); }},
                 {show, [this, content](auto&) -> AndroidValue {
                      if (!offered_.contains(content)) return false;
                      SendLater(content + "Closed", content == "rewardedAds" ? Json(Random::Float() < willing) : "", 2);
                      return true;
                  }}});
}

AndroidPointer SimulatedPhone::MakeGameService() {
    return Make({{"signIn",
                  [this](auto&) -> AndroidValue {
                      signedIn_ = account;
                      SendLater("signedIn", Json(signedIn_));
                      return {};
                  }},
                 {"signOut",
                  [this](auto&) -> AndroidValue {
                      signedIn_ = false;
                      SendLater("signedOut");
                      return {};
                  }},
                 {"isSignedIn", [this](auto&) -> AndroidValue { return signedIn_; }},
                 {"showNoInternetNotice", [](auto&) -> AndroidValue {
                      Device::Toast("No internet connection");
                      return {};
                  }}});
}

void SimulatedPhone::AddPublisher() {
    const AndroidPointer privacy =
        Make({{"getConsentStr", [this](auto&) -> AndroidValue { return consent; }}, {"showPrivacySettings", [](auto&) -> AndroidValue {
                                                                                         SendLater("privacySettingsClosed");
                                                                                         return {};
                                                                                     }}});
    const std::pair<const char*, AndroidPointer> modules[] = {{"getAnalytics", Make({})},
                                                              {"getCrashTool", Make({})},
                                                              {"getPrivacySettings", privacy},
                                                              {"getSocial", MakeGameService()},
                                                              {"getInterstitials", MakeScreen("interstitials", "isReady", "show")},
                                                              {"getCrossPromotion", MakeScreen("crossPromotion", "isReady", "show")},
                                                              {"getPromotion", MakeScreen("promotion", "isStandReady", "showStand")},
                                                              {"getRewardedAds", MakeScreen("rewardedAds", "isReady", "show")}};
    Methods getters;
    for (const auto& [getter, module] : modules) getters[getter] = [module](auto&) -> AndroidValue { return module; };
    const AndroidPointer manager = Make(std::move(getters));
    const AndroidPointer layer =
        Make({{"getServiceManager", [manager](auto&) -> AndroidValue { return manager; }}, {"setup", [](auto&) -> AndroidValue {
                                                                                                SendLater("newSession");
                                                                                                SendLater("openAdsFinished");
                                                                                                return {};
                                                                                            }}});
    classes_["com.vellmor.quilmkit.engine.CommunicationInterface"] = Make({{"getInstance", [layer](auto&) -> AndroidValue { return layer; }}});
}

}  // namespace framework
