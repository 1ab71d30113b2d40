#include "engine/device.h"

#include <sys/utsname.h>
#include <unistd.h>

#include <algorithm>
#include <ctime>
#include <filesystem>
#include <optional>

#include "engine/engine.h"
#include "engine/files.h"
#include "engine/log.h"
#include "engine/routines.h"
#include "engine/time.h"

namespace engine {

namespace fs = std::filesystem;

static PerRun<std::optional<Device::Orientation>> held;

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

Device::Orientation Device::Held() { return held->value_or(Orientation::LandscapeLeft); }
void Device::SetHeld(Orientation how) { *held = how; }

void Device::OpenUrl(const std::string& url) {
    // Handed over as one word, never through a shell; only kinds of addresses that a browser or mail program takes.
    const bool harmless = url.starts_with("https://") || url.starts_with("http://") || url.starts_with("mailto:");
    if (Engine::Options().show != StartOptions::Show::Window || !harmless) return;
    const pid_t child = fork();
    if (child == 0) {
        if (fork() == 0) execlp("xdg-open", "xdg-open", url.c_str(), static_cast<char*>(nullptr));
        _exit(0);
    }
}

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
    // One picture came with the device.
    if (newest.empty()) newest = Files::ShippedPath("KiwaCommon/CommonTools/Textures/texture_loading_indicator.png");
    chosen(newest);
}

void Device::PickFromAlbum(std::function<void(const std::string&)> chosen) { Routines::Start(Choose(std::move(chosen))); }

std::vector<DeviceCamera::Kind> DeviceCamera::All() { return {{"Back camera", false}, {"Front camera", true}}; }

DeviceCamera::DeviceCamera(const std::string& name, int width, int height)
    : picture_(std::make_shared<Texture>(width, height)), front_(name == "Front camera") {}

// Soft lights out of focus that drift by, warm for the front camera and cool for the back one. Twice as wide as the picture, whose left half
// follows on its right one.
static std::vector<Pixel> Lights(int width, int height, bool warm) {
    const Color top = warm ? Color(0.98f, 0.72f, 0.62f) : Color(0.45f, 0.62f, 0.9f),
                low = warm ? Color(0.72f, 0.38f, 0.55f) : Color(0.3f, 0.36f, 0.66f);
    std::vector<Color> wide(static_cast<size_t>(width * 2 * height));
    for (int y = 0; y < height; ++y)
        std::fill_n(wide.begin() + y * width * 2, width * 2, Mix(low, top, static_cast<float>(y) / static_cast<float>(height)));
    uint32_t chance = 7;
    const auto next = [&chance](int below) { return static_cast<int>((chance = chance * 1664525 + 1013904223) >> 8) % below; };
    for (int i = 0; i < 40; ++i) {
        const int radius = height / 24 + next(height / 9 + 1), x0 = next(width * 2), y0 = next(height);
        const float light = 0.08f + 0.02f * static_cast<float>(next(8));
        for (int y = std::max(y0 - radius, 0); y < std::min(y0 + radius, height); ++y)
            for (int x = x0 - radius; x < x0 + radius; ++x) {
                if ((x - x0) * (x - x0) + (y - y0) * (y - y0) > radius * radius) continue;
                Color& spot = wide[static_cast<size_t>(y * width * 2 + (x + width * 2) % (width * 2))];
                spot = Mix(spot, Color(1, 0.96f, 0.85f), light);
            }
    }
    std::vector<Pixel> pixels(wide.size());
    const auto byte = [](float part) { return static_cast<uint8_t>(part * 255); };
    std::ranges::transform(wide, pixels.begin(), [&](const Color& one) { return Pixel{byte(one.r), byte(one.g), byte(one.b), 255}; });
    return pixels;
}

std::shared_ptr<Texture> DeviceCamera::Feed() {
    if (!playing_ || frame_ == Time::Frame()) return picture_;
    frame_ = Time::Frame();
    const int width = picture_->Width(), height = picture_->Height(), wide = width * 2;
    if (seen_.empty()) seen_ = Lights(width, height, front_);
    const int shift = static_cast<int>(Time::ExactUnscaled() * 20) % wide;
    const std::span<Pixel> pixels = picture_->Pixels();
    for (int y = 0; y < height; ++y) {
        const auto row = seen_.begin() + y * wide;
        const int first = std::min(wide - shift, width);
        std::copy_n(row + shift, first, pixels.begin() + y * width);
        std::copy_n(row, width - first, pixels.begin() + y * width + first);
    }
    picture_->Upload();
    return picture_;
}

}  // namespace engine
