// Permissions as the publisher's layer asks for them. The game's own questions go through `AndroidAuthorizationBinding`.
#pragma once

#include "core/toolkit/tuple.h"
#include "engine/promise.h"
#include "engine/signal.h"
#include "platform/phone/android.h"

namespace framework {

// What the player allowed when the device asked.
struct PermissionRequestResult {
    std::vector<Tuple<std::string, bool>> permissions;  // each with whether it was granted, in the order of the answers

    static PermissionRequestResult Create(const std::vector<std::string>& names, const std::vector<bool>& granted);
    bool IsGranted(std::string_view name) const;
    std::string ToString() const;
};

class IAndroidPermissionWrapper {
public:
    virtual ~IAndroidPermissionWrapper() = default;
    virtual bool IsPermissionGranted(const std::string& permission) = 0;
    virtual bool ShouldShowRequestPermissionRationale(const std::string& permission) = 0;
    virtual engine::Promise<PermissionRequestResult> RequestPermissions(const std::vector<std::string>& permissions) = 0;
};

class AndroidPermissionsWrapper : public engine::Tracked {
public:
    static AndroidPermissionsWrapper* Instance();  // none if the phone lacks the class; tried again then
    virtual ~AndroidPermissionsWrapper() = default;

    bool CheckSelfPermission(const std::string& permission);
    bool ShouldShowRequestPermissionRationale(const std::string& permission);
    void RequestPermissions(const std::vector<std::string>& permissions);
    // "name;true;other name;false"
    void OnRequestPermissionsResult(const std::string& message);
    void PassOnRequestPermissionsResult(const std::vector<std::string>& names, const std::vector<bool>& granted) {
        OnRequestPermissionsResultEvent.Dispatch(names, granted);
    }
    engine::Signal<const std::vector<std::string>&, const std::vector<bool>&> OnRequestPermissionsResultEvent;

protected:
    // Who hears the results on the side of the phone; none if that fails.
    virtual AndroidPointer MakeDelegate();
    AndroidPointer MakeListener();
    template <class Wrapper>
    static AndroidPermissionsWrapper* InstanceOf();

private:
    bool Connect();
    bool Ask(const char* method, const std::string& permission);
    AndroidPointer java_;
};

// The same with a listener of its own in place of the layer's.
class NoQuilmAndroidPermissionsWrapper : public AndroidPermissionsWrapper {
public:
    static AndroidPermissionsWrapper* Instance();

protected:
    AndroidPointer MakeDelegate() override { return MakeListener(); }
};

class QuilmAndroidPermissionsWrapper : public IAndroidPermissionWrapper {
public:
    bool IsPermissionGranted(const std::string& permission) override;
    bool ShouldShowRequestPermissionRationale(const std::string& permission) override;
    // Asks for nothing by itself: answers with the next result that the layer reports.
    engine::Promise<PermissionRequestResult> RequestPermissions(const std::vector<std::string>& permissions) override;
};

}  // namespace framework
