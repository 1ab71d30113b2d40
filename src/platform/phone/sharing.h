// Sharing with friends. There is no way to do that yet: both services only write into the log.
#pragma once

#include <string>

#include "engine/log.h"

namespace framework {

class IShareService {
public:
    virtual ~IShareService() = default;
    virtual void Init() = 0;
    virtual void ShareWithImage(const std::string& subject, const std::string& body, const std::string& storeLink, const std::string& headline) = 0;
};

class ShareService : public IShareService {
public:
    static void Describe(auto& type) { type.template Base<IShareService>(); }
    void Init() override { engine::Log::Info("ShareService : Init"); }
    void ShareWithImage(const std::string&, const std::string&, const std::string&, const std::string&) override {
        engine::Log::Error("ShareWithImage is deprecated. Please use ShareVideo, ShareImage or ShareLink according to your need.");
    }
    void ShareScreenshot() {}
    void ShareVideo(const std::string&) {}
    void ShareImage(const std::string&) {}
    void ShareLink(const std::string&) {}
    void ShareAppLink() {}
};

class NullShareServiceProvider : public IShareService {
public:
    void Init() override { engine::Log::Info("NullShareServiceProvider - Initialisaion complete"); }
    void ShareWithImage(const std::string&, const std::string&, const std::string&, const std::string&) override {
        engine::Log::Info("NullShareServiceProvider - Sharing an image");
    }
};

}  // namespace framework
