// The window of the game, or a picture of the same size where there is no display, and what the system says.
//
// Once a frame the system's events are collected, and whoever turns them into touches and keys reads them all from
// `Events`. Positions in them are window points: `ToScreen` makes pixels from the lower left of them. A finger gives
// finger events only, never a mouse's too.
#pragma once

#include <SDL_events.h>

#include <span>

#include "engine/math.h"

namespace engine {

class Window {
public:
    // False while nothing is drawn at all: then no call to the graphics card is allowed.
    static bool Draws();
    // Of this frame, in their order.
    static std::span<const SDL_Event> Events();
    // Comes with the next frame's events, as if the system had sent it: for tests and for the game playing itself.
    static void Pretend(const SDL_Event& event);
    static Vector2 ToScreen(Vector2 windowPoint);

    // The part of the screen that no notch and no rounded corner covers, in pixels from the lower left.
    static void SetSafeArea(Rect area);

private:
    friend class Engine;
    static void Open();
    static void Collect();
    static void Present();
    static void Close();
};

}  // namespace engine
