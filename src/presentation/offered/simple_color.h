/*
 * Stores a colour as four described floats and converts it to and from the engine's `Color`,
 * channel by channel, without scaling or clamping.
 */
#pragma once

#include "core/framework.h"

namespace framework {

// A colour as records keep it.
struct SimpleColor {
    // Alpha starts at 0 too, so an unset colour is transparent.
    float r = 0, g = 0, b = 0, a = 0;
    static void Describe(auto& type) { FIELDS(type, r, g, b, a); }
    Color ToEngineColor() const { return {r, g, b, a}; }
    static Color GetEngineColor(const SimpleColor& color) { return color.ToEngineColor(); }
    static SimpleColor GetSimpleColor(Color color) { return {color.r, color.g, color.b, color.a}; }
};

}  // namespace framework
