// The looks that surfaces can have, and what the card needs to draw each of them.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/math.h"

namespace engine {

struct Property {
    enum class Kind { Texture, Color, Float } kind;
    std::string_view name;
    Color otherwise;     // where none is set; a number is its red
    bool always = true;  // else materials have it only when they say so
};

struct Look {
    enum class Mix { Solid, Frayed, Blended, DepthOnly };  // frayed things are solid, but a pixel may be covered in part
    std::string_view name;
    int queue;
    Mix mix;
    std::span<const Property> properties;
    std::string_view paint;           // the body of `vec4 Paint()`, whose colours are multiplied by their alpha
    std::string_view functions = {};  // that it calls
};

const Look* FindLook(std::string_view name);
std::span<const Look> AllLooks();

// Programs for the card. The first one is the same for all looks.
std::string PointProgram();
std::string PaintProgram(const Look& look);
constexpr int MostBones = 64;  // that one mesh can follow

}  // namespace engine
