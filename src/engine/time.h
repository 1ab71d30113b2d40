// The game's clocks. Game time stands still while the time scale is 0; real time never does.
#pragma once

#include <cstdint>

namespace engine {

class Time {
public:
    static float Now() { return static_cast<float>(Exact()); }
    static float Delta() { return delta_; }
    static float UnscaledDelta() { return unscaledDelta_; }
    // Of all frames so far, scaled or not.
    static double Exact() { return now_; }
    static double ExactUnscaled() { return unscaled_; }
    // Since the start of the process, also within a frame and while the application sleeps. Steps with the frames
    // when the clock is fixed by a test.
    static double Real();
    static int64_t Frame() { return frame_; }
    static float Scale() { return scale_; }
    static void SetScale(float scale) { scale_ = scale < 0 ? 0 : scale; }

private:
    friend class Engine;
    static inline double now_ = 0, unscaled_ = 0;
    static inline float delta_ = 0, unscaledDelta_ = 0, scale_ = 1;
    static inline int64_t frame_ = 0;
    static inline bool fixed_ = false;
};

}  // namespace engine
