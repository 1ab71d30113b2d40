// How a change runs from its start to its end: evenly, with a swing, with a bounce.
//
// Scenes store the numbers: a number keeps its meaning for ever, new kinds get new numbers below 100, and a number that
// nobody knows runs evenly.
#pragma once

#include <string_view>
#include <utility>

#include "engine/type.h"

namespace engine {

enum class Ease : int {
    None = 0,  // not chosen: runs like Linear
    Linear = 1,
    InQuad = 2,
    OutQuad = 3,
    InOutQuad = 4,
    InCubic = 5,
    OutCubic = 6,
    InOutCubic = 7,
    InQuart = 8,
    OutQuart = 9,
    InOutQuart = 10,
    InQuint = 11,
    OutQuint = 12,
    InOutQuint = 13,
    InSine = 14,
    OutSine = 15,
    InOutSine = 16,
    InExpo = 17,
    OutExpo = 18,
    InOutExpo = 19,
    InCirc = 20,
    OutCirc = 21,
    InOutCirc = 22,
    InBounce = 23,
    OutBounce = 24,
    InOutBounce = 25,
    InBack = 26,
    OutBack = 27,
    InOutBack = 28,  // swing 10 % beyond
    InElastic = 29,
    OutElastic = 30,
    InOutElastic = 31,
};

// 0 at 0, 1 at 1; some kinds leave that range in between.
float Eased(Ease ease, float part);

template <>
struct Names<Ease> {
    static constexpr std::pair<std::string_view, Ease> list[] = {
        {"linear", Ease::Linear},           {"inQuad", Ease::InQuad},         {"outQuad", Ease::OutQuad},           {"inOutQuad", Ease::InOutQuad},
        {"inCubic", Ease::InCubic},         {"outCubic", Ease::OutCubic},     {"inOutCubic", Ease::InOutCubic},     {"inQuart", Ease::InQuart},
        {"outQuart", Ease::OutQuart},       {"inOutQuart", Ease::InOutQuart}, {"inQuint", Ease::InQuint},           {"outQuint", Ease::OutQuint},
        {"inOutQuint", Ease::InOutQuint},   {"inSine", Ease::InSine},         {"outSine", Ease::OutSine},           {"inOutSine", Ease::InOutSine},
        {"inExpo", Ease::InExpo},           {"outExpo", Ease::OutExpo},       {"inOutExpo", Ease::InOutExpo},       {"inCirc", Ease::InCirc},
        {"outCirc", Ease::OutCirc},         {"inOutCirc", Ease::InOutCirc},   {"inBounce", Ease::InBounce},         {"outBounce", Ease::OutBounce},
        {"inOutBounce", Ease::InOutBounce}, {"inBack", Ease::InBack},         {"outBack", Ease::OutBack},           {"inOutBack", Ease::InOutBack},
        {"inElastic", Ease::InElastic},     {"outElastic", Ease::OutElastic}, {"inOutElastic", Ease::InOutElastic},
    };
};

}  // namespace engine
