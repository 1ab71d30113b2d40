// Where a piece of music is, by the tempo that is written down beside it.
#pragma once

#include <cmath>

#include "engine/resources.h"
#include "engine/sound.h"
#include "engine/type.h"

struct Tempo {
    float tempo = 0;
    static void Describe(auto& type) { FIELDS(type, tempo); }
};

// In beats.
inline float BeatOf(const engine::SoundSource& music) {
    return music.Time() * engine::FromJson<Tempo>(engine::TextResource::Load(music.clip->Path())->text).tempo / 60;
}

// How far apart two beats are, whichever they are.
inline float OffBeat(float one, float other) { return std::abs(std::remainder(one - other, 1.f)); }
