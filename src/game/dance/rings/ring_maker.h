// Makes the rings of a tap game: one after another, on the beat of the music, and none where one of the last three was.
//
//     RingMaker rings("GYMCatwalk_Button_One", "GYMCatwalk_Button_Double", panel, score, {1.2f, 1.2f, 10});
//     while (true) {
//         rings.Next(music);
//         co_await NextFrame{};
//     }
#pragma once

#include "game/dance/music/beat.h"
#include "game/dance/rings/tap_ring.h"

namespace game {

// How hard the game is.
struct TapGameData {
    float animTime, apperaInterval;  // seconds that a ring shrinks, and between two rings
    int doubleBtnRate;               // so many of a hundred are double
};

class RingMaker {
public:
    // The rings appear on the panel; their points fly to the score.
    RingMaker(const char* one, const char* two, Ref<Object> panel, Ref<Object> score, TapGameData pace)
        : one_(one), two_(two), panel_(panel), score_(score), pace_(pace), passed_(pace.apperaInterval) {}

    Vector2 spread{1, 1};  // the next ones appear so many times as far from the middle as their places say,
    float beside = 0;      // but no nearer to it than this,
    float aside = 0;       // and all so much farther to the right
    float above = 0;       // and up

    // To be asked in every frame: a ring, if it is time for one. None comes while the game is paused. Who wants none now gets the
    // next one as soon as she does.
    Ref<TapRing> Next(const Ref<SoundSource>& music, bool wanted = true);

private:
    Ref<TapRing> Make();
    float Across(float x) const { return std::copysign(std::max(std::abs(x * spread.x), beside), x) + aside; }
    float Up(float y) const { return y * spread.y + above; }

    const char *one_, *two_;  // templates
    Ref<Object> panel_, score_;
    TapGameData pace_;
    float passed_;  // since a ring was due
    Beat beat_;
    TapPlaces<KiwaDanceOneButtonClickData> onePlaces_;
    TapPlaces<KiwaDanceTwoButtonClickData> twoPlaces_;
};

}  // namespace game
