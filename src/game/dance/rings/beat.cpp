#include "game/dance/rings/beat.h"

#include "engine/resources.h"
#include "engine/time.h"
#include "engine/type.h"

namespace game {

using namespace engine;

// What lies beside each piece of music.
struct Score {
    float tempo = 0;  // beats a minute
    static void Describe(auto& type) { type.Field("tempo", &Score::tempo); }
};

static float BeatOf(const SoundClip& clip) {
    const std::shared_ptr<TextResource> notes = TextResource::Load(clip.Path());
    const float tempo = notes ? FromJson<Score>(notes->text).tempo : 0;
    return tempo > 0 ? 60 / tempo : 0;
}

bool Beat::Comes(const Ref<SoundSource>& music, float seconds) {
    static constexpr float best = (1.3f - 0.5f) / 1.3f;  // of the way that a ring shrinks
    if (!music || !music->clip || !music->Playing()) return true;
    const bool known = std::exchange(clip_, music->clip) == music->clip;
    if (!known) length_ = BeatOf(*clip_);
    if (length_ <= 0) return true;
    const float begins = music->Time() + 2 * Time::Delta();  // it is made in this frame and moves from the next one on
    const int beat = static_cast<int>((begins + seconds * best) / length_);
    return std::exchange(last_, beat) != beat && known;
}

}  // namespace game
