#include "engine/ease.h"

#include <cmath>
#include <numbers>

namespace engine {

// Every family is written once, as it begins; the other two are turned out of it.
static float In(int family, float t) {
    constexpr float pi = std::numbers::pi_v<float>;
    switch (family) {
        case 0: return t * t;
        case 1: return t * t * t;
        case 2: return t * t * t * t;
        case 3: return t * t * t * t * t;
        case 4: return 1 - std::cos(t * pi / 2);
        case 5: return t <= 0 ? 0 : std::exp2(10 * (t - 1));
        case 6: return 1 - std::sqrt(1 - t * t);
        case 7: {
            constexpr float strength = 7.5625f, width = 2.75f;
            float left = 1 - t;
            if (left < 1 / width) return 1 - strength * left * left;
            const float middle = left < 2 / width ? 1.5f : left < 2.5f / width ? 2.25f : 2.625f;
            const float floor = left < 2 / width ? 0.75f : left < 2.5f / width ? 0.9375f : 0.984375f;
            left -= middle / width;
            return 1 - (strength * left * left + floor);
        }
        case 8: return t * t * (2.70158f * t - 1.70158f);
        case 9: return t <= 0 ? 0 : -std::exp2(10 * (t - 1)) * std::sin((t - 1.075f) * 2 * pi / 0.3f);
    }
    return t;
}

float Eased(Ease ease, float t) {
    const int number = static_cast<int>(ease) - static_cast<int>(Ease::InQuad);
    if (number < 0 || ease > Ease::InOutElastic) return t;
    if (t <= 0 || t >= 1) return t <= 0 ? 0 : 1;
    const int family = number / 3;
    switch (number % 3) {
        case 0: return In(family, t);
        case 1: return 1 - In(family, 1 - t);
        default: return t < 0.5f ? In(family, 2 * t) / 2 : 1 - In(family, 2 - 2 * t) / 2;
    }
}

}  // namespace engine
