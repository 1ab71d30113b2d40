#include "game/dance/beat.h"

#include <cmath>

#include "engine/resources.h"
#include "engine/type.h"

namespace game {

using namespace engine;

// What lies beside each piece of music.
struct Score {
    float tempo = 0;  // beats a minute
    static void Describe(auto& type) { type.Field("tempo", &Score::tempo); }
};

float OnTheBeat(const Ref<SoundSource>& music, float seconds) {
    static constexpr float best = (1.3f - 0.5f) / 1.3f;  // of the way that a ring shrinks
    const std::shared_ptr<TextResource> notes = music && music->clip && music->Playing() ? TextResource::Load(music->clip->Path()) : nullptr;
    const float tempo = notes ? FromJson<Score>(notes->text).tempo : 0;
    if (tempo <= 0) return seconds;
    const float grid = 30 / tempo, begun = music->Time();
    return (std::round((begun + seconds * best) / grid) * grid - begun) / best;
}

}  // namespace game
