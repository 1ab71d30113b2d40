// Lets rings begin in time with the music: their best moments fall on its beats.
#pragma once

#include "engine/sound.h"

namespace game {

class Beat {
public:
    // True once a beat, in the frame in which a ring that shrinks for so many seconds shall begin. Always true without music, or
    // when nobody has written down its tempo.
    bool Comes(const engine::Ref<engine::SoundSource>& music, float seconds);

private:
    std::shared_ptr<engine::SoundClip> clip_;
    float length_ = 0;  // of a beat; 0: nobody knows
    int last_ = 0;
};

}  // namespace game
