// Rings that shrink with the music.
#pragma once

#include "engine/sound.h"

namespace game {

// A little more or less than these seconds, so that the best moment of a ring that begins now falls on a half beat of the music.
// Without music, or when nobody has written down its tempo, they stay as they are.
float OnTheBeat(const engine::Ref<engine::SoundSource>& music, float seconds);

}  // namespace game
