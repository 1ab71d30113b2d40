// What the venues with tabs and a list of things have in common: which things a tab lists, how high a list is, and the poses
// that she takes while she waits.
#pragma once

#include "engine/animator.h"
#include "engine/grid_layout.h"
#include "game/core/game_data.h"
#include "game/dancers/character_signals.h"

namespace game {

class Shelf {
public:
    static constexpr float LeastHeight = 700;
    // Lists slide in from below.
    static float PlaceBelow(float height) { return -1.5f * height; }

    // One button for each tab of the scene, in place of the former ones, and the first tab is chosen.
    static void MakeTabs(const Ref<Object>& column, GameSceneID scene, InitUICategoryButtonSignal& init);
    static std::vector<const KiwaAssetsHolder*> ItemsOf(const KiwaUICategoryData& category);
};

// Now and then, while she stands there, she takes one of her poses: one chance in so many, none twice.
class IdlePoses {
public:
    IdlePoses(int oneOf, int poses) : oneOf_(oneOf), poses_(poses) {}
    void Try(Animator& she);

private:
    int oneOf_, poses_;
    std::vector<bool> left_;
    float next_ = 0;
};

}  // namespace game
