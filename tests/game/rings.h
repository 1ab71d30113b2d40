// Rings that are tapped, in the show and in the gym.
#pragma once

#include <gtest/gtest.h>

#include "engine/canvas.h"
#include "game/dance/rings/tap_ring.h"

// Taps every single ring that has shrunk to such a size. Returns how many words are seen; all are farther than that from the middle, where she is.
// Two rings take both sides: there may be room for words then, or not.
inline int TapAndSeeWordsBesideHer(float size, float far, bool besideTwo = false) {
    using namespace game;
    const engine::Ref<engine::Object> rings = engine::Object::Find("Screen/Rings");
    if (!besideTwo && rings->GetBelow<DoubleTapRing>()) return 0;
    int words = 0;
    for (const engine::Object* const child : rings->Children()) {
        const engine::Ref<TapRing> ring = child->Get<TapRing>();
        if (!ring) continue;
        const TapTarget& target = ring->targets.front();
        if (!target.pressed && target.RingScale() < size) ring->ButtonDown(0);
        for (const engine::Ref<engine::Object>& word : {target.mScorePerfect, target.mScoreCool, target.mScoreGood, target.mScoreMiss}) {
            if (!word->ActiveSelf()) continue;
            ++words;
            EXPECT_GT(std::abs(engine::Canvas::Above(*rings)->object->FromWorld(word->WorldPosition()).x), far) << word->Name();
        }
    }
    return words;
}
