// What the application knows of itself.
#pragma once

#include <string>

namespace framework {

class IAppInfo {
public:
    virtual ~IAppInfo() = default;
    virtual std::string ApplicationId() const = 0;
    virtual std::string BundleIdentifier() const = 0;
    virtual std::string BundleVersion() const = 0;
};

class NullAppInfoService : public IAppInfo {
public:
    std::string ApplicationId() const override { return "NullAppInfoService"; }
    std::string BundleIdentifier() const override { return "NullBundleIdentifier"; }
    std::string BundleVersion() const override { return "0"; }
};

}  // namespace framework
