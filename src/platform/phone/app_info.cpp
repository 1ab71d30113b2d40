#include "platform/phone/app_info.h"

#include "engine/device.h"
#include "engine/type.h"

namespace framework {

using namespace engine;

class AppInfoService : public IAppInfo {
public:
    static void Describe(auto& type) { type.template Base<IAppInfo>(); }
    std::string ApplicationId() const override { return Device::PackageId(); }
    std::string BundleIdentifier() const override { return Device::PackageId(); }
    std::string BundleVersion() const override { return Device::Version(); }
};
static const Registered<IAppInfo, AppInfoService> registered;

}  // namespace framework
