#include "platform/phone/simulated_phone.h"

#include "engine/device.h"
#include "engine/engine.h"
#include "engine/log.h"
#include "engine/routines.h"
#include "platform/phone/authorization_binding.h"

namespace framework {

using namespace engine;

struct SimulatedPhone::Part : AndroidObject {
    explicit Part(Methods all) : methods(std::move(all)) {}
    AndroidValue Run(std::string_view method, const AndroidValues& arguments) override {
        if (const auto found = methods.find(method); found != methods.end()) return found->second(arguments);
        Log::Warning("the simulated phone cannot {}", method);
        return {};
    }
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
}

AndroidPointer SimulatedPhone::Make(Methods methods) const { return std::make_shared<Part>(std::move(methods)); }

AndroidPointer SimulatedPhone::Class(std::string_view name) {
    const auto found = classes_.find(name);
    return found == classes_.end() ? nullptr : found->second;
}

// The system

void SimulatedPhone::AddSystem() {
    const AndroidPointer activity = Make({
        {"getPackageName", [](auto&) -> AndroidValue { return Device::PackageId(); }},
        {"startActivity", [this](auto& arguments) -> AndroidValue {
             lastScreen = std::get<AndroidPointer>(arguments[0])->template Call<std::string>("toString");
             // Who goes to the settings does so to allow what she had refused.
             if (lastScreen.starts_with("android.settings.APPLICATION_DETAILS_SETTINGS"))
                 for (const char* name : AndroidAuthorizationBinding::Permissions)
                     if (const std::string key = std::string("SimulatedPhone_") + name; Settings::Int(key) != NotAsked) Settings::Set(key, Granted);
             return {};
         }}});
    classes_["com.glamvine.engine.Player"] = Make({{"currentActivity", [activity](auto&) -> AndroidValue { return activity; }}});
    classes_["android.os.Build$VERSION"] = Make({{"SDK_INT", [this](auto&) -> AndroidValue { return version; }}});
    classes_["android.provider.Settings"] = Make(
        {{"ACTION_APPLICATION_DETAILS_SETTINGS", [](auto&) -> AndroidValue { return std::string("android.settings.APPLICATION_DETAILS_SETTINGS"); }}});
    const auto word = [this](const std::string& text) { return Make({{"toString", [text](auto&) -> AndroidValue { return text; }}}); };
    classes_["android.net.Uri"] = Make({{"parse", [word](auto& arguments) -> AndroidValue { return word(Text(arguments[0])); }}});
    classes_["android.content.Intent"] = Make({{"new", [word](auto& arguments) -> AndroidValue {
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

static Routine Tell(std::string receiver, std::function<PermissionsResult()> ask) {
    co_await RealSeconds{1};  // she reads the question
    Android::SendMessage(receiver, "onRequestPermissionsResult", ToJson(ask()));
}

void SimulatedPhone::AddPermissions() {
    const auto state = [](const AndroidValue& permission) { return Settings::Int("SimulatedPhone_" + Text(permission)); };
    const auto receiver = std::make_shared<std::string>();
    const AndroidPointer plugin = Make({
        {"setEngineMessageReceiverName", [receiver](auto& arguments) -> AndroidValue {
             *receiver = Text(arguments[0]);
             return {};
         }},
        {"checkSelfPermission", [state](auto& arguments) -> AndroidValue { return state(arguments[0]) == Granted; }},
        {"shouldShowRequestPermissionRationale", [state](auto& arguments) -> AndroidValue { return state(arguments[0]) == Refused; }},
        {"requestPermissions", [this, receiver](auto& arguments) -> AndroidValue {
             PermissionsResult result{static_cast<int>(std::get<int64_t>(arguments[1])), std::get<std::vector<std::string>>(arguments[0]), {}};
             Routines::Start(Tell(*receiver, [this, result]() mutable {
                 for (const std::string& permission : result.permissions) result.grantResults.push_back(Answer(permission));
                 return result;
             }));
             return {};
         }}});
    classes_["com.kiwara.deviceauthorization.DeviceAuthorizationBinding"] = Make({{"instance", [plugin](auto&) -> AndroidValue { return plugin; }}});
}

}  // namespace framework
