// What frames ask of the graphics card, counted in passing. The tour's step `costs` shows it, and marks with "!" what is too much for a
// cheap phone. `assets/tours/costs.tour` walks through each kind of scene.
//
// Three things are done for drawing that one must know: equal pictures are drawn together if nothing lies between them, so a row of
// cards whose corners touch costs a draw for each; a plain `Image` over the whole screen is no layer, but darkens what is below; and
// pictures that nobody has seen for a while leave the card when there are very many.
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
