// Fingers on the screen, the mouse and the keys, as they are in this frame.
//
// The mouse with its button down is a finger like any other. A finger that comes has a frame of its own, and so has its
// going: whatever the system reported meanwhile, each is seen once, and all movement between two frames is one.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "engine/math.h"

namespace engine {

struct Touch {
    enum class Phase { Began, Moved, Still, Ended, Cancelled };
    int finger = 0;  // 0 is the first one
    Phase phase = Phase::Began;
    Vector2 position{0};  // in pixels from the lower left
    Vector2 delta{0};     // since the last frame
    Vector2 start{0};
    double since = 0;  // real time of its beginning
    bool mouse = false;
    bool Over() const { return phase == Phase::Ended || phase == Phase::Cancelled; }
};

class Touches {
public:
    // In the order in which they came, with those that ended in this frame.
    static std::span<const Touch> Now();
    static int Count();  // of those that still touch
    // Of the mouse, or of the finger that moved last.
    static Vector2 Pointer();
    static bool HasMouse();  // a mouse has moved in this run
    static Vector2 Wheel();  // steps in this frame, up and right

    // Comes with the next frame as if somebody had touched the screen: for tests and for the game playing itself.
    static void Pretend(Touch::Phase phase, Vector2 position, int finger = 0);

    // While off, a second finger goes unnoticed.
    static bool MultiTouch();
    static void SetMultiTouch(bool on);

private:
    friend class Engine;
    static void Read();
};

class Keys {
public:
    // Letters and digits are their own codes: 'D'.
    enum Code : int { Backspace = 8, Tab = 9, Enter = 13, Back = 27, Delete = 127, Left = 256, Right, Up, Down, Home, End };

    static bool Pressed(int code);   // went down in this frame, or repeats
    static bool Released(int code);  // went up in this frame; `Back` is Escape and the phone's back key
    static bool Held(int code);
    static std::string_view Typed();  // text of this frame
    // Phones show their keyboard for it.
    static void ExpectText(bool on);

private:
    friend class Touches;
    static void Read();
};

}  // namespace engine
