// What the game asks of the phone: language, addresses to open, camera and album. On a desktop a simulated device
// answers: its camera shows a moving test picture, its album is a folder.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/texture.h"

namespace engine {

class Device {
public:
    static std::string Language();  // "en", "zh_hans", "zh_hant", "ja" ...
    static std::string Platform();  // "Android", whose folders and rules apply
    static std::string Model();
    static std::string SystemName();
    static bool Development();
    static std::string PackageId() { return "com.glamvine.game"; }
    static std::string Version();

    // How it is held; told by the system, or by tests.
    enum class Orientation { Other, LandscapeLeft, LandscapeRight };
    static Orientation Held();
    static void SetHeld(Orientation how);

    // In the browser or mail program.
    static void OpenUrl(const std::string& url);
    // A short note over the game.
    static void Toast(const std::string& text);

    // Copies a picture into the album; false if that fails.
    static bool SaveToAlbum(const std::string& file);
    // Lets the player choose a picture: its file, or "" when she changes her mind. The simulated player takes the newest.
    static void PickFromAlbum(std::function<void(const std::string& file)> chosen);
    static std::string AlbumFolder();
};

class DeviceCamera {
public:
    struct Kind {
        std::string name;
        bool front;
    };
    static std::vector<Kind> All();
    explicit DeviceCamera(const std::string& name, int width = 640, int height = 480);
    void Start() { playing_ = true; }
    void Stop() { playing_ = false; }
    bool Playing() const { return playing_; }
    // The newest picture.
    std::shared_ptr<Texture> Feed();

private:
    std::shared_ptr<Texture> picture_;
    std::vector<Pixel> seen_;  // all that there is to be seen
    bool playing_ = false, front_ = false;
    int64_t frame_ = -1;
};

}  // namespace engine
