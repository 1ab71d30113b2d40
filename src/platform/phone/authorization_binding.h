// What the player allows the game on her phone: camera, photos. A singleton over the studio's Android plugin, which explains
// nothing by itself: the game shows its reasons first (`GamePluginManager::RequestPremission`).
//
//     AndroidAuthorizationBinding::Instance()->CheckSelfPermission("android.permission.CAMERA")
#pragma once

#include <array>

#include "core/runtime/singletons.h"
#include "engine/signal.h"
#include "platform/phone/android.h"

namespace framework {

enum class AuthorizationType { None = 0, Camera = 1, PhotoLibrary = 11, AppTracking = 12, Storage = 21 };
enum class AuthorizationStatus { NotDetermined, Restricted, Denied, Authorized };

// The phone's answer, as it sends it.
struct PermissionsResult {
    int requestCode = 0;
    std::vector<std::string> permissions;
    std::vector<bool> grantResults;  // one for each
    static void Describe(auto& type) { FIELDS(type, requestCode, permissions, grantResults); }
    // Of the last answer with that name; none if there is none.
    std::optional<bool> Of(std::string_view permission) const;
};

class AndroidAuthorizationBinding : public BehaviourDefaultSingleton<AndroidAuthorizationBinding>, public ISingletonCreateHandler {
public:
    static constexpr const char *Camera = "android.permission.CAMERA", *ReadStorage = "android.permission.READ_EXTERNAL_STORAGE",
                                *WriteStorage = "android.permission.WRITE_EXTERNAL_STORAGE";
    static constexpr std::array Permissions{Camera, ReadStorage, WriteStorage};
    static void Describe(auto& type) { METHODS(type, onRequestPermissionsResult); }

    // Makes it, too, when the game was restarted and everything is gone.
    static AndroidAuthorizationBinding& Begin();
    void OnSingletonCreated() override { Initialize(nullptr); }
    virtual bool IsInitialized() const { return initialized_; }
    // False if the phone has no such plugin; nothing is allowed then.
    virtual void Initialize(std::function<void(bool)> endAction);

    bool CheckSelfPermission(const std::string& permission) const;
    bool ShouldShowRequestPermissionRationale(const std::string& permission) const;
    void RequestPermissions(const std::vector<std::string>& permissions, int requestCode);
    Signal<const PermissionsResult&> requestPermissionsResultEvent;

    // The same by kind. One request at a time: a later one takes its place.
    virtual AuthorizationStatus GetAuthorizationStatus(AuthorizationType type) const;
    virtual bool ShouldRequestAuthorization(AuthorizationType type, AuthorizationStatus status) const;
    virtual void RequestAuthorization(AuthorizationType type, std::function<void(bool)> requestResultAction);
    static bool IsAuthorizationRequested(AuthorizationType type);
    static void MarkAuthorizationRequested(AuthorizationType type);

    void onRequestPermissionsResult(PermissionsResult result);  // called by the phone

private:
    static constexpr int DefaultRequestCode = 10000;
    Routine Finish(std::function<void(bool)> endAction);
    const char* ConvertPermissionCode(AuthorizationType type) const;  // none: nothing to ask for

    AndroidPointer plugin_;
    bool initialized_ = false;
    AuthorizationType requestingType_ = AuthorizationType::None;
    std::string requestingPermission_;
    std::function<void(bool)> requestingResultAction_;
};

// Elsewhere everything is allowed.
class EngineAuthorizationBinding : public BehaviourDefaultSingleton<EngineAuthorizationBinding> {
public:
    virtual bool IsInitialized() const { return true; }
    virtual void Initialize(std::function<void(bool)> endAction) { endAction(true); }
    virtual AuthorizationStatus GetAuthorizationStatus(AuthorizationType) const { return AuthorizationStatus::Authorized; }
    virtual bool ShouldRequestAuthorization(AuthorizationType, AuthorizationStatus) const { return true; }
    virtual void RequestAuthorization(AuthorizationType, std::function<void(bool)> requestResultAction) { requestResultAction(true); }
};

}  // namespace framework

NAMES(framework::AuthorizationType, None, Camera, PhotoLibrary, AppTracking, Storage)
