// Plays clips on its object and what hangs below: a star that pops up, a ring that shrinks, a line of anchors that
// changes its formation.
//
//     "ClipPlayer": {"clips": ["UI/ring", "UI/ring-gone"], "clip": "ring"}
//
// A clip that is played shows its first moment at once. It ends exactly on its last one and stays there; a routine that
// waits as long as the clip finds it finished. Events call methods of the components on the same object.
#pragma once

#include <map>

#include "engine/clip.h"
#include "engine/object.h"
#include "engine/pose.h"

namespace engine {

class ClipPlayer : public Component {
public:
    std::vector<std::shared_ptr<Clips>> clips;
    std::string clip;   // the one meant when none is named; else the first
    bool plays = true;  // by itself, whenever it is switched on
    bool inRealTime = false;

    static void Describe(auto& type) {
        FIELDS(type, clips, clip, plays, inRealTime);
        METHODS(type, Play, Stop);
    }

    // From its start, also when it is playing already. False if there is no such clip.
    bool Play(std::string_view name = {});
    void Stop();  // leaves everything as it is
    bool IsPlaying(std::string_view name = {}) const;

    // Of one clip, or of the one meant when none is named; kept for all its later plays. 0 holds it.
    void SetSpeed(float speed, std::string_view name = {});
    float Speed(std::string_view name = {}) const;
    float Length(std::string_view name = {}) const;  // in seconds at speed 1; 0 without a clip
    std::vector<std::string> Names() const;
    int Count() const { return static_cast<int>(Names().size()); }

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Engine;
    static void Step();
    void Advance(float seconds);
    void Tell(const Clip& clip, float after, float until);

    std::shared_ptr<const Clip> FindClip(std::string_view name) const;

    std::shared_ptr<const Clip> playing_;
    std::map<std::string, float, std::less<>> speeds_;
    Pose pose_;
    float time_ = 0, speed_ = 1;
    float told_ = -1;  // up to where events were told
    bool listed_ = false;
    int64_t begun_ = 0;  // in which frame
    int plays_ = 0;      // how often something was played or stopped
};

}  // namespace engine
