// Rings that are tapped, in the show and in the gym.
#pragma once

#include "engine/canvas.h"
#include "game/dance/rings/tap_ring.h"

// Taps every ring that has shrunk to such a size, and of two rings the first. Returns where words are seen: so far from the middle of the screen.
inline std::vector<engine::Vector2> TapAndSeeWords(float size) {
    using namespace game;
    std::vector<engine::Vector2> words;
    const engine::Ref<engine::Object> rings = engine::Object::Find("Screen/Rings");
    for (const engine::Object* const child : rings->Children()) {
        const engine::Ref<TapRing> ring = child->Get<TapRing>();
        if (!ring) continue;
        const TapTarget& target = ring->targets.front();
        if (!target.pressed && target.RingScale() < size) ring->ButtonDown(0);
        for (const engine::Ref<engine::Object>& word : {target.mScorePerfect, target.mScoreCool, target.mScoreGood, target.mScoreMiss})
            if (word->ActiveSelf()) words.emplace_back(engine::Canvas::Above(*rings)->object->FromWorld(word->WorldPosition()));
    }
    return words;
}
