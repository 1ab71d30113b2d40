// Sounds: clips, the sources that play them, and a mixer whose groups they are sent to.
//
// Short clips are kept decoded; long ones are decoded while they play. Sounds do not stand still with the game's time:
// who pauses the game pauses them. Without a sound device everything plays silently, in time.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/object.h"

namespace engine {

class SoundClip {
public:
    static std::shared_ptr<SoundClip> Load(std::string_view path);
    ~SoundClip();
    const std::string& Path() const { return path_; }
    float Length() const { return static_cast<float>(frames_) / static_cast<float>(rate_); }

private:
    friend class SoundSource;
    std::string path_, file_;
    std::string bytes_;             // encoded, for long ones
    std::vector<int16_t> samples_;  // decoded, for short ones
    int channels_ = 1, rate_ = 44100;
    size_t frames_ = 0;
    unsigned buffer_ = 0;
};

// Named groups of sources, read from a `.data.json`: {"class": "SoundMixer", "groups": [{"name": "Main", "volume": 1}]}. Every
// source obeys its group, so nobody has to ask whether she wants to hear it. Sources that name no group are in the first.
class SoundMixer {
public:
    struct Group {
        std::string name;
        float volume = 1;
        bool muted = false;
        static void Describe(auto& type) { FIELDS(type, name, volume); }
    };
    std::vector<Group> groups;
    static void Describe(auto& type) { FIELDS(type, groups); }
    static std::shared_ptr<SoundMixer> Load(std::string_view path);

    static void Use(std::shared_ptr<SoundMixer> mixer);    // the one of this run
    static void Mute(std::string_view group, bool muted);  // what plays goes on, unheard
    static bool IsMuted(std::string_view group);
};

class SoundSource : public Component {
public:
    std::shared_ptr<SoundClip> clip;
    bool loop = false, playWhenMade = false;

    static void Describe(auto& type) {
        FIELDS(type, clip, loop, playWhenMade);
        type.Field("volume", &SoundSource::volume_).Field("group", &SoundSource::group_);
        METHODS(type, Play, Stop);
    }
    SoundSource();
    ~SoundSource() override;
    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

    // From the beginning; a paused one goes on. Without a clip nothing plays.
    void Play();
    void Stop();
    void Cut();  // at once, where a round has just begun: others die away
    void Pause();
    void Resume();         // only what was paused
    bool Playing() const;  // false while paused and after the end, true while muted
    bool Paused() const { return paused_; }
    float Time() const;
    void SetTime(float seconds);

    float Volume() const { return volume_; }
    void SetVolume(float volume);
    bool Muted() const { return SoundMixer::IsMuted(group_); }
    void SetGroup(std::string_view group);
    const std::string& Group() const { return group_; }

private:
    friend class Sounds;
    friend class SoundMixer;
    struct Stream;
    void Begin(std::shared_ptr<SoundClip> what, float from);
    void Release();
    void Feed();
    void UpdateVolume();

    float volume_ = 1;
    bool paused_ = false, going_ = false;
    std::string group_;
    double begunAt_ = 0, startedAt_ = 0;  // on the silent clock; the latter is the position when paused
    std::shared_ptr<SoundClip> playing_;
    unsigned source_ = 0;
    std::unique_ptr<Stream> stream_;
};

// The device behind all of it.
class Sounds {
public:
    static bool Open();                  // false: silent
    static void Step();                  // once a frame
    static void SetPaused(bool paused);  // the application sleeps: nothing is heard, and each sound goes on where it was
    static void Close();
    static bool Audible();
};

}  // namespace engine
