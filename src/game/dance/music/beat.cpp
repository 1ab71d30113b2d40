#include "game/dance/music/beat.h"

#include "engine/time.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

using namespace engine;

float Beat::Now(const Ref<SoundSource>& music) {
    if (!music || !music->clip || !music->Playing()) return -1;
    if (clip_ != music->clip) {
        clip_ = music->clip;
        const float tempo = framework::MusicNotes::Of(*clip_).tempo;
        length_ = tempo > 0 ? 60 / tempo : 0;
        last_ = -1;
    }
    return length_ > 0 ? music->Time() / length_ : -1;
}

bool Beat::Comes(const Ref<SoundSource>& music, float seconds) {
    static constexpr float best = (1.3f - 0.5f) / 1.3f;  // of the way that a ring shrinks
    const float now = Now(music);
    if (now < 0) return true;
    // It is made in this frame and moves from the next one on.
    const int beat = static_cast<int>(now + (2 * Time::Delta() + seconds * best) / length_);
    const int before = std::exchange(last_, beat);
    return before >= 0 && before != beat;
}

bool Beat::Falls(const Ref<SoundSource>& music) {
    const float now = Now(music);
    return now < 0 || now - std::floor(now) < 0.25f;
}

float Beat::Seconds(const Ref<SoundSource>& music, float about, float beats) {
    const float now = Now(music);
    return now < 0 ? about : (std::round(now + beats) - now) * length_;
}

float Beat::Pace(const Ref<SoundSource>& music, float seconds, float beats, float part, float behind) {
    const float now = Now(music);
    if (now < 0 || beats <= 0) return 1;
    const float late = std::remainder(now - part * beats, 1.f) - behind / length_;  // all go to the same beat
    return seconds / (beats * length_) * (1 + 0.6f * late);
}

}  // namespace game
