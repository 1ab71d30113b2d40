#include "engine/device.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <cmath>
#include <ctime>
#include <filesystem>

#include "engine/engine.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/routines.h"
#include "engine/time.h"

namespace engine {

namespace fs = std::filesystem;

static PerRun<std::string> lastUrl;

std::string Device::Language() {
    if (!Engine::Options().language.empty()) return Engine::Options().language;
    const char* set = nullptr;
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (!set || !*set) set = std::getenv(name);
    const std::string locale = set ? set : "en";
    if (locale.starts_with("zh")) return locale.find("TW") != std::string::npos || locale.find("HK") != std::string::npos ? "zh_hant" : "zh_hans";
    return locale.size() >= 2 && locale != "C" && !locale.starts_with("C.") && locale != "POSIX" ? locale.substr(0, 2) : "en";
}

std::string Device::Platform() { return Engine::Options().platform; }
std::string Device::Model() { return "Desktop"; }

std::string Device::SystemName() {
    utsname name{};
    return uname(&name) == 0 ? std::string(name.sysname) + " " + name.release : "unknown";
}

bool Device::Development() { return Engine::Options().development; }
std::string Device::Version() { return "1.0.0"; }

void Device::OpenUrl(const std::string& url) {
    *lastUrl = url;
    // Handed over as one word, never through a shell; only kinds of addresses that a browser or mail program takes.
    const bool harmless = url.starts_with("https://") || url.starts_with("http://") || url.starts_with("mailto:");
    if (Engine::Options().show != StartOptions::Show::Window || !harmless) return;
    const pid_t child = fork();
    if (child == 0) {
        if (fork() == 0) execlp("xdg-open", "xdg-open", url.c_str(), static_cast<char*>(nullptr));
        _exit(0);
    }
}

const std::string& Device::LastUrl() { return *lastUrl; }

void Device::Toast(const std::string& text) { Log::Info("(note on the screen) {}", text); }

std::string Device::AlbumFolder() { return Files::DataFolder() + "/Album"; }

bool Device::SaveToAlbum(const std::string& file) {
    const auto bytes = Files::Read(file);
    if (!bytes || !Files::MakeFolder(AlbumFolder())) return false;
    const fs::path from(file);
    std::string to = AlbumFolder() + "/" + from.filename().string();
    for (int number = 2; Files::Exists(to); ++number)
        to = AlbumFolder() + "/" + from.stem().string() + "-" + std::to_string(number) + from.extension().string();
    return Files::Write(to, *bytes);
}

static Routine Choose(std::function<void(const std::string&)> chosen) {
    co_await NextFrame{};
    std::string newest;
    fs::file_time_type time{};
    std::error_code error;
    for (const auto& entry : fs::directory_iterator(Device::AlbumFolder(), error))
        if (newest.empty() || entry.last_write_time(error) >= time) {
            newest = entry.path().string();
            time = entry.last_write_time(error);
        }
    chosen(newest);
}

void Device::PickFromAlbum(std::function<void(const std::string&)> chosen) { Routines::Start(Choose(std::move(chosen))); }

std::vector<DeviceCamera::Kind> DeviceCamera::All() { return {{"Back camera", false}, {"Front camera", true}}; }

DeviceCamera::DeviceCamera(const std::string& name, int width, int height)
    : picture_(std::make_shared<Texture>(width, height)), front_(name == "Front camera") {}

// Soft bands that drift, warm for the front camera and cool for the back one.
std::shared_ptr<Texture> DeviceCamera::Feed() {
    if (!playing_ || frame_ == Time::Frame()) return picture_;
    frame_ = Time::Frame();
    const std::span<Pixel> pixels = picture_->Pixels();
    const int width = picture_->Width(), height = picture_->Height();
    const auto shift = static_cast<float>(Time::ExactUnscaled());
    for (int x = 0; x < width; ++x) {
        const float wave = 0.5f + 0.5f * std::sin(static_cast<float>(x) * 0.02f + shift);
        const auto light = static_cast<uint8_t>(120 + 80 * wave), dark = static_cast<uint8_t>(90 + 60 * wave);
        const Pixel color = front_ ? Pixel{light, dark, dark, 255} : Pixel{dark, dark, light, 255};
        for (int y = 0; y < height; ++y) pixels[static_cast<size_t>(y * width + x)] = color;
    }
    picture_->Upload();
    return picture_;
}

}  // namespace engine
