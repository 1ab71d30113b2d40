// What the venues with tabs and a list of things have in common.
#pragma once

#include "game/core/game_data.h"
#include "game/dancers/character_signals.h"
#include "game/dancers/wardrobe.h"

namespace game {

class GameCharacterController;

class Shelf {
public:
    static constexpr float LeastHeight = 700;
    // Lists slide in from below.
    static float PlaceBelow(float height) { return -1.5f * height; }

    // One button for each tab of the scene, in place of the former ones, and the first tab is chosen.
    static void MakeTabs(const Ref<Object>& column, GameSceneID scene, InitUICategoryButtonSignal& init);
    static std::vector<const KiwaAssetsHolder*> ItemsOf(const KiwaUICategoryData& category);
    // The first things of all tabs, her voices and the star, so that nothing comes with a stutter.
    static void AddTo(Wardrobe& wardrobe, GameSceneID scene, const Controller& voices);
    // That a hand may point at: as high as the middle of the window, and nothing that she wears already.
    static Ref<Object> Middle(const Object& list, const GameCharacterController& she);
};

// True if it was not in the list yet; now it is.
template <class T>
bool AddNew(std::vector<T>& list, const T& one) {
    const bool isNew = std::ranges::find(list, one) == list.end();
    if (isNew) list.push_back(one);
    return isNew;
}

}  // namespace game
