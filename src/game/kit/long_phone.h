// Scenes are laid out for tablets and screens of 16:9. Longer phones have room at the sides.
#pragma once

#include <algorithm>

#include "engine/camera.h"

namespace game {

// 1 on a phone of 20:9, and nothing up to 16:9.
inline float LongPhone() {
    constexpr float Short = 16.f / 9, Long = 20.f / 9;
    return std::clamp((engine::Screen::Shape() - Short) / (Long - Short), 0.f, 1.f);
}

}  // namespace game
