// What frames ask of the graphics card, counted in passing. The tour's step `costs` shows it.
#pragma once

#include <cstddef>
#include <string_view>

namespace engine {

struct Costs {
    size_t draws = 0, triangles = 0, sent = 0;  // since the start; `sent` and all below in bytes
    size_t pictures = 0, buffers = 0;           // that the card holds now: textures, and meshes as they were made

    // One line about the next frames; "!" marks what is too much for a cheap phone at 60 frames a second. `layers` is how
    // often each pixel is painted.
    static void Print(std::string_view name);
};
inline Costs costs;

}  // namespace engine
