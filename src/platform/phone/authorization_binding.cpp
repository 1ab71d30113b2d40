#include "platform/phone/authorization_binding.h"

#include "engine/engine.h"

namespace framework {

static const Registered<AndroidAuthorizationBinding, EngineAuthorizationBinding> registered;
static constexpr const char* requestedFlags = "DeviceAuthorization_RequestedFlags";

std::optional<bool> PermissionsResult::Of(std::string_view permission) const {
    for (size_t i = std::min(permissions.size(), grantResults.size()); i-- > 0;)
        if (permissions[i] == permission) return grantResults[i];
    return std::nullopt;
}

AndroidAuthorizationBinding& AndroidAuthorizationBinding::Begin() {
    const Ref<AndroidAuthorizationBinding> known = Instance();
    return known ? *known : *Object::Create("_Singleton_AndroidAuthorizationBinding")->Add<AndroidAuthorizationBinding>();
}

void AndroidAuthorizationBinding::Initialize(std::function<void(bool)> endAction) {
    if (!initialized_ && !plugin_)
        plugin_ = Android::Class("com.kiwara.deviceauthorization.DeviceAuthorizationBinding")->Call<AndroidPointer>("instance");
    if (initialized_ || !plugin_) {
        if (endAction) endAction(initialized_);
        return;
    }
    plugin_->Call("setEngineMessageReceiverName", object->Name());
    StartRoutine(Finish(std::move(endAction)));
}

Routine AndroidAuthorizationBinding::Finish(std::function<void(bool)> endAction) {
    co_await EndOfFrame{};
    co_await EndOfFrame{};
    initialized_ = true;
    if (endAction) endAction(true);
}

// Newer systems keep a game's pictures, and let her choose one of hers, without a permission: there is none to be had.
static bool NeedsNone(const std::string& permission) {
    constexpr int64_t Android13 = 33;
    return permission != AndroidAuthorizationBinding::Camera && Android::Class("android.os.Build$VERSION")->Call<int64_t>("SDK_INT") >= Android13;
}

bool AndroidAuthorizationBinding::CheckSelfPermission(const std::string& permission) const {
    return plugin_ && (NeedsNone(permission) || plugin_->Call<bool>("checkSelfPermission", permission));
}
bool AndroidAuthorizationBinding::ShouldShowRequestPermissionRationale(const std::string& permission) const {
    return plugin_ && plugin_->Call<bool>("shouldShowRequestPermissionRationale", permission);
}
void AndroidAuthorizationBinding::RequestPermissions(const std::vector<std::string>& permissions, int requestCode) {
    if (plugin_) plugin_->Call("requestPermissions", permissions, int64_t{requestCode});
    else onRequestPermissionsResult({requestCode, permissions, std::vector<bool>(permissions.size())});
}

// By kind

const char* AndroidAuthorizationBinding::ConvertPermissionCode(AuthorizationType type) const {
    if (type == AuthorizationType::Storage) return WriteStorage;
    if (type == AuthorizationType::Camera) return Camera;
    Log::Warning("{0}->ConvertPermissionCode: permission [{1}] is NOT supported or NO need to check", SimpleName(typeid(*this)), NameOf(type));
    return nullptr;
}

AuthorizationStatus AndroidAuthorizationBinding::GetAuthorizationStatus(AuthorizationType type) const {
    const char* const permission = ConvertPermissionCode(type);
    if (!permission || CheckSelfPermission(permission)) return AuthorizationStatus::Authorized;
    return IsAuthorizationRequested(type) ? AuthorizationStatus::Denied : AuthorizationStatus::NotDetermined;
}

bool AndroidAuthorizationBinding::ShouldRequestAuthorization(AuthorizationType type, AuthorizationStatus status) const {
    const char* const permission = ConvertPermissionCode(type);
    if (!permission) return false;
    return status == AuthorizationStatus::NotDetermined ||
           (status == AuthorizationStatus::Denied && ShouldShowRequestPermissionRationale(permission));
}

void AndroidAuthorizationBinding::RequestAuthorization(AuthorizationType type, std::function<void(bool)> requestResultAction) {
    const char* const permission = ConvertPermissionCode(type);
    if (!permission) return requestResultAction(true);
    if (requestingResultAction_)
        Log::Warning("{0}->RequestAuthorization: previous request [{1}] is waiting, will replace.", SimpleName(typeid(*this)),
                     NameOf(requestingType_));
    requestingType_ = type;
    requestingPermission_ = permission;
    requestingResultAction_ = std::move(requestResultAction);
    RequestPermissions({permission}, DefaultRequestCode);
}

static int Bit(AuthorizationType type) { return 1 << (static_cast<int>(type) % 32); }

bool AndroidAuthorizationBinding::IsAuthorizationRequested(AuthorizationType type) { return Settings::Int(requestedFlags) & Bit(type); }
void AndroidAuthorizationBinding::MarkAuthorizationRequested(AuthorizationType type) {
    Settings::Set(requestedFlags, Settings::Int(requestedFlags) | Bit(type));
}

void AndroidAuthorizationBinding::onRequestPermissionsResult(PermissionsResult result) {
    const std::optional<bool> granted = result.Of(requestingPermission_);
    if (requestingResultAction_ && result.requestCode == DefaultRequestCode && granted) {
        MarkAuthorizationRequested(std::exchange(requestingType_, AuthorizationType::None));
        requestingPermission_.clear();
        std::exchange(requestingResultAction_, nullptr)(*granted);
    }
    requestPermissionsResultEvent.Dispatch(result);
}

}  // namespace framework
