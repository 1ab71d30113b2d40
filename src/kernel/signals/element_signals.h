// Items, boxes with a surprise, and shops.
#pragma once

#include "data/models/item_config.h"
#include "data/models/match_state.h"

namespace framework {

struct InnerPopUpHideHudElementsSignal : Signal<bool> {};  // hide, or show again

struct UpdateItemsSignal : Signal<> {};
struct OpenMysteryBoxSignal : Signal<const ItemConfigData&> {};  // the box, which the player must own
struct MysteryBoxOpenedSignal : Signal<const MysteryBoxData&> {};
struct DoubleUpMysteryBoxSignal : Signal<const MysteryBoxData&> {};
struct ExampleRequestOpenShopSignal : Signal<> {};
struct MatchRestoreSignal : Signal<const MatchStateData&> {};

}  // namespace framework
