/*
 * Carries permission questions to a Java object and brings its answers back as a signal.
 * InstanceOf builds a wrapper on first use and keeps it once Connect has made the Java side: the
 * delegate first, then the object that takes it. A result comes back to the listener as one
 * string, which OnRequestPermissionsResult splits and dispatches as two lists of equal length. The
 * framework's class at the end uses the same instance and turns the next dispatch into the value
 * of a promise.
 */
#include "platform/ravix/permissions_wrapper.h"

#include <sstream>

#include "core/context/main_context.h"
#include "core/util/string_extensions.h"
#include "engine/engine.h"

namespace framework {

static const BindingGroup binding{
    [](MainContext& context) { context.Singleton<QuilmAndroidPermissionsWrapper, IAndroidPermissionWrapper>().Shared(); }};

// Pairs names and answers by index. If granted is shorter, at throws std::out_of_range; surplus
// answers are ignored.
PermissionRequestResult PermissionRequestResult::Create(const std::vector<std::string>& names, const std::vector<bool>& granted) {
    PermissionRequestResult result;
    for (size_t i = 0; i < names.size(); ++i) result.permissions.emplace_back(names[i], granted.at(i));
    return result;
}
// The first entry with this name decides. A name that is not in the result counts as refused.
bool PermissionRequestResult::IsGranted(std::string_view name) const {
    const auto found = std::ranges::find_if(permissions, [&](const auto& permission) { return permission.Item1() == name; });
    return found != permissions.end() && found->Item2();
}
std::string PermissionRequestResult::ToString() const { return TextOf(permissions); }

template <class Wrapper>
AndroidPermissionsWrapper* AndroidPermissionsWrapper::InstanceOf() {
    // The static belongs to the template instance, so each Wrapper type has an object of its own.
    static PerRun<std::unique_ptr<AndroidPermissionsWrapper>> instance;
    if (!*instance) {
        // Connect runs on the finished object because it calls the virtual MakeDelegate, which a
        // base constructor could not send to the derived class. A wrapper that fails to connect is
        // destroyed here and leaves the slot empty.
        auto made = std::make_unique<Wrapper>();
        if (made->Connect()) *instance = std::move(made);
    }
    return instance->get();
}
AndroidPermissionsWrapper* AndroidPermissionsWrapper::Instance() { return InstanceOf<AndroidPermissionsWrapper>(); }
AndroidPermissionsWrapper* NoQuilmAndroidPermissionsWrapper::Instance() { return InstanceOf<NoQuilmAndroidPermissionsWrapper>(); }

AndroidPointer AndroidPermissionsWrapper::MakeDelegate() {
    const auto delegate = Android::Class("com.vellmor.quilmkit.engine.EngineAndroidPermissionsDelegate")->Call<AndroidPointer>("new");
    if (delegate) delegate->Call("setListener", MakeListener());
    return delegate;
}

AndroidPointer AndroidPermissionsWrapper::MakeListener() {
    struct Listener : AndroidObject {
        // The method name is ignored: whichever method is called, its first argument must be the
        // result string. An empty wrapper drops the result.
        AndroidValue Run(std::string_view, const AndroidValues& arguments) override {
            if (wrapper) wrapper->OnRequestPermissionsResult(std::get<std::string>(arguments.at(0)));
            return {};
        }
        Ref<AndroidPermissionsWrapper> wrapper;
    };
    const auto listener = std::make_shared<Listener>();
    listener->wrapper = this;
    return listener;
}

bool AndroidPermissionsWrapper::Connect() {
    const AndroidPointer delegate = MakeDelegate();
    if (!delegate) return Log::Error("failed to create delegate java object."), false;
    java_ = Android::Class("com.vellmor.quilmkit.core.utils.permissions.AndroidPermissionsWrapper")
                ->Call<AndroidPointer>("new", Android::CurrentActivity(), delegate);
    if (!java_) Log::Error("was not able to initiate java object.");
    return java_ != nullptr;
}

// False means either a no from the phone or no Java object; the log tells them apart.
bool AndroidPermissionsWrapper::Ask(const char* method, const std::string& permission) {
    if (java_) return java_->Call<bool>(method, permission);
    Log::Error("java object is not initiated.");
    return false;
}
bool AndroidPermissionsWrapper::CheckSelfPermission(const std::string& permission) { return Ask("checkSelfPermission", permission); }
bool AndroidPermissionsWrapper::ShouldShowRequestPermissionRationale(const std::string& permission) {
    return Ask("shouldShowRequestPermissionRationale", permission);
}
void AndroidPermissionsWrapper::RequestPermissions(const std::vector<std::string>& permissions) {
    // The names A and B go over as A;B, so a name must not hold a semicolon.
    if (java_) java_->Call("requestPermissions", fmt::format("{}", fmt::join(permissions, ";")));
}

void AndroidPermissionsWrapper::OnRequestPermissionsResult(const std::string& message) {
    std::vector<std::string> names;
    std::vector<bool> granted;
    std::istringstream in(message);
    // Each round takes a name and its answer. A;true;B gives A alone: B has no answer, so the loop
    // ends before storing it. An answer that does not read as a boolean counts as refused.
    for (std::string name, answer; std::getline(in, name, ';') && std::getline(in, answer, ';');) {
        names.push_back(name);
        granted.push_back(StringExtensions::ToBool(answer).value_or(false));
    }
    PassOnRequestPermissionsResult(names, granted);
}

// For the framework

static bool Asked(std::string_view what, bool (AndroidPermissionsWrapper::*ask)(const std::string&), const std::string& permission) {
    Log::Info("QuilmAndroidPermissionsWrapper: {} :{}", what, permission);
    AndroidPermissionsWrapper* const wrapper = AndroidPermissionsWrapper::Instance();
    return wrapper && (wrapper->*ask)(permission);
}
bool QuilmAndroidPermissionsWrapper::IsPermissionGranted(const std::string& permission) {
    return Asked("IsPermissionGranted", &AndroidPermissionsWrapper::CheckSelfPermission, permission);
}
bool QuilmAndroidPermissionsWrapper::ShouldShowRequestPermissionRationale(const std::string& permission) {
    return Asked("ShouldShowRequestPermissionRationale", &AndroidPermissionsWrapper::ShouldShowRequestPermissionRationale, permission);
}

Promise<PermissionRequestResult> QuilmAndroidPermissionsWrapper::RequestPermissions(const std::vector<std::string>& permissions) {
    Log::Info("QuilmAndroidPermissionsWrapper: RequestPermissions: {}", TextOf(permissions));
    Promise<PermissionRequestResult> promise;
    // AddOnce ties the promise to the next dispatch alone. The permissions asked for are only
    // logged, so the result may name others.
    if (AndroidPermissionsWrapper* const wrapper = AndroidPermissionsWrapper::Instance())
        wrapper->OnRequestPermissionsResultEvent.AddOnce(
            wrapper, [promise](const auto& names, const auto& granted) { promise.Resolve(PermissionRequestResult::Create(names, granted)); });
    return promise;
}

}  // namespace framework
