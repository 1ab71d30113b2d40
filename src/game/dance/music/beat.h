// Brings what is seen into time with the music: rings are at their best on its beats, dancers hit theirs on them.
//
// It knows the pieces beside which somebody has written down their tempo. Without music, or to any other, everything goes its own way.
#pragma once

#include "engine/sound.h"

namespace game {

class Beat {
public:
    // True once a beat, in the frame in which a ring that shrinks for so many seconds shall begin. Always true without a tempo.
    bool Comes(const engine::Ref<engine::SoundSource>& music, float seconds);
    // Whether one has just begun. Always true without a tempo.
    bool Falls(const engine::Ref<engine::SoundSource>& music);

    // How long something takes that lasts about so many seconds, begins now and ends on a beat, after so many of them.
    float Seconds(const engine::Ref<engine::SoundSource>& music, float about, float beats);
    // So many times as fast must a motion go that has so many beats in so many seconds, and has come to this part of it. One that
    // is late or early comes round within a bar, and then is so many seconds behind the beat.
    float Pace(const engine::Ref<engine::SoundSource>& music, float seconds, float beats, float part, float behind = 0);

private:
    float Now(const engine::Ref<engine::SoundSource>& music);  // in beats from its beginning; below 0 without a tempo

    std::shared_ptr<engine::SoundClip> clip_;
    float length_ = 0;  // of a beat; 0: nobody knows
    int last_ = -1;     // -1: the music has just changed
};

}  // namespace game
