// Clips: recorded motion of a tree of objects. Where its parts are, how they look, and who is told when.
//
// A clip knows the parts by name and changes nothing by itself: an `Animator` or a `ClipPlayer` binds it to a tree and
// plays it there. It is shared by all who play it, so it never changes once it is loaded.
//
// Small ones are written by hand, `NAME.clip.json`:
//
//     {
//         "length": 0.6, "loop": false,                       // else as long as the last key or event
//         "parts": {                                          // "." is who plays it; else a path or a name below
//             "Star": {"scale": [[0, 0], [0.3, 1, "outBack"]], "position.y": [[0.3, 10], [0.6, 120, "outBounce"]]},
//             "Star/Glow": {"alpha": [[0, 0], [0.6, 1]], "active": [[0, true]], "sprite": [[0, "UI/glow-1"], [0.1, "UI/glow-2"]]}
//         },
//         "events": [[0.6, "OnLanded"], [0.6, "PlaySound", "star"]]   // methods of components beside the player
//     }
//
// A key is [seconds, value, how it gets there]. What can change: position, rotation (degrees), scale, at and size (of
// interface elements), each also by one axis; color, alpha, fill, sprite, active.
#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ease.h"
#include "engine/math.h"

namespace engine {

class Object;
class Sprite;

class Clip {
public:
    enum class Property : uint8_t { Position, Turn, Scale, Angles, At, Size, Color, Alpha, Fill, Sprite, Active };
    static constexpr int AllAxes = -1;

    explicit Clip(std::string name, float length = 0, bool loops = false) : name_(std::move(name)), length_(length), loops_(loops) {}
    Clip(const Clip&) = delete;
    static std::shared_ptr<Clip> Read(std::string name, std::string_view json);

    const std::string& Name() const { return name_; }
    uint32_t Number() const { return number_; }  // no other clip ever has it
    float Length() const { return length_; }
    bool Loops() const { return loops_; }

    // For loaders. Times rise; the values of all keys stand one after another: 3 of a position or scale, 4 of a turn
    // (x, y, z, w). With `steps` a value stays until the next key.
    void Add(std::string_view part, Property property, std::span<const float> times, std::span<const float> values, bool steps = false,
             int axis = AllAxes);
    void AddEvent(float time, std::string method, std::string argument = {});

    // For players.
    struct Track {
        uint16_t part;
        Property property;
        int8_t axis;
        uint8_t width;  // numbers per key
        bool steps;
        uint32_t times;           // which of the clip's rows of times
        uint32_t first;           // of its numbers
        std::vector<Ease> eases;  // to each key; none: evenly
    };
    struct Event {
        float time;
        std::string method, argument;
        // On all components of the object that have the method.
        void Tell(Object& object, const Clip& clip) const;
    };
    // Between which keys a moment lies, for each row of times: found once for all tracks that share it.
    struct Moment {
        uint32_t key;
        float part;  // of the way to the next key
    };
    const std::vector<std::string>& Parts() const { return parts_; }
    const std::vector<Track>& Tracks() const { return tracks_; }
    const std::vector<Event>& Events() const { return events_; }
    // Those later than one moment and not later than another.
    std::span<const Event> EventsBetween(float after, float until) const;
    const std::shared_ptr<Sprite>& SpriteAt(float number) const { return sprites_[static_cast<size_t>(number)]; }
    void Find(float time, std::vector<Moment>& moments) const;
    void Sample(const Track& track, const std::vector<Moment>& moments, float* values) const;

private:
    friend class ClipReader;

    static inline uint32_t made_ = 0;
    uint32_t number_ = ++made_;
    std::string name_;
    float length_;
    bool loops_;
    std::vector<std::string> parts_;
    std::vector<Track> tracks_;
    std::vector<Event> events_;
    std::vector<std::vector<float>> times_;
    std::vector<float> numbers_;
    std::vector<std::shared_ptr<Sprite>> sprites_;
};

// The clips of one file: all of a `.glb`, or the one of a `.clip.json`, which is named after its file.
class Clips {
public:
    static std::shared_ptr<Clips> Load(std::string_view path);
    const std::string& Path() const { return path_; }
    std::shared_ptr<const Clip> Find(std::string_view name) const;
    std::vector<std::shared_ptr<const Clip>> all;

private:
    std::string path_;
};

}  // namespace engine
