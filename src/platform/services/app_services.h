// What the application knows of itself, and what it can share: nothing yet, by no way.
#pragma once

#include "engine/device.h"
#include "engine/log.h"
#include "platform/services/device_services.h"

namespace framework {

class AppInfoService : public IAppInfo {
public:
    // The description is told of the interface explicitly, beside the C++ inheritance.
    static void Describe(auto& type) { type.template Base<IAppInfo>(); }
    std::string ApplicationId() const override { return engine::Device::PackageId(); }
    // The same package id as ApplicationId, so the two cannot differ.
    std::string BundleIdentifier() const override { return engine::Device::PackageId(); }
    std::string BundleVersion() const override { return engine::Device::Version(); }
};

class ShareService : public IShareService {
public:
    static void Describe(auto& type) { type.template Base<IShareService>(); }
    void Init() override { engine::Log::Info("ShareService : Init"); }
    // All four arguments are ignored and the result is void, so a caller learns of the refusal
    // from the log alone.
    void ShareWithImage(const std::string&, const std::string&, const std::string&, const std::string&) override {
        engine::Log::Error("ShareWithImage is deprecated. Please use ShareVideo, ShareImage or ShareLink according to your need.");
    }
    // None of these five is declared in IShareService, so they can be called only through a
    // ShareService itself.
    void ShareScreenshot() {}
    void ShareVideo(const std::string&) {}
    void ShareImage(const std::string&) {}
    void ShareLink(const std::string&) {}
    void ShareAppLink() {}
};

}  // namespace framework
