// One run of the game: start, frames, stop. May be started again in the same process; nothing of the last run is left.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>

namespace engine {

struct StartOptions {
    std::string assets = "assets";       // the folder of that name
    std::string built = "build/assets";  // pictures and the database made from it
    std::string data;                    // where the game writes; empty: a folder of the user's
    int width = 1366, height = 768;
    enum class Show { Window, Offscreen, Nothing } show = Show::Window;  // Nothing: no drawing at all
    bool sound = true;                                                   // else sounds play silently, in time
    std::optional<float> clock;                                          // every frame lasts so long; the real clock otherwise
    uint32_t seed = 0;                                                   // 0: by the time of day
    bool development = false;
    std::string platform = "Android";  // whose folders and rules apply
    std::string language;              // of the device; empty: asked from the system
};

class Engine {
public:
    static void Start(const StartOptions& options);
    // False when the game should end.
    static bool Frame();
    static void Stop();
    static void Quit();     // after this frame
    static void Restart();  // as if started again, after this frame
    static void OnRestart(std::function<void()> begin);

    static const StartOptions& Options();
    static void SetTargetFrameRate(int framesPerSecond);
    // Told by the system, or by tests.
    static void SetPaused(bool paused);
    static void SetFocused(bool focused);

private:
    static void BeginTime();
};

// State of a class that lives as long as the run: made at first use, gone at its end, so that a second start finds
// nothing of the first. Use it for everything class-wide.
//
//     PerRun<std::vector<Ref<Judge>>> judges;
//     judges->push_back(judge);
class PerRunBase {
protected:
    static void AtEnd(std::function<void()> drop);
    friend class Engine;
    static void DropAll();
};
template <class T>
class PerRun : PerRunBase {
public:
    T& operator*() {
        if (!value_) {
            value_ = std::make_unique<T>();
            AtEnd([this] { value_.reset(); });
        }
        return *value_;
    }
    T* operator->() { return &**this; }
    bool Made() const { return value_ != nullptr; }

private:
    std::unique_ptr<T> value_;
};

// One source of chance for the whole game; tests seed it.
class Random {
public:
    static int Int(int from, int below);               // `below` is never drawn
    static float Float(float from = 0, float to = 1);  // both ends included
    static void Seed(uint32_t seed);
};

// Small values that stay on the device: flags, counters, choices.
class Settings {
public:
    static int Int(std::string_view key, int otherwise = 0);
    static float Float(std::string_view key, float otherwise = 0);
    static std::string Text(std::string_view key, std::string_view otherwise = {});
    static void Set(std::string_view key, int value);
    static void Set(std::string_view key, float value);
    static void Set(std::string_view key, std::string_view value);
    static void Set(std::string_view key, const char* value) { Set(key, std::string_view(value)); }
    static bool Has(std::string_view key);
    static void Delete(std::string_view key);
    static void DeleteAll();
    // Written by itself at the end of a frame that changed something.
    static bool Save();

private:
    friend class Engine;
    static void Open();
};

}  // namespace engine
