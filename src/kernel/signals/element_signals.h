// Items, boxes with a surprise, and shops.
#pragma once

#include "data/models/item_config.h"

namespace framework {

struct InnerPopUpHideHudElementsSignal : Signal<bool> {};  // hide, or show again

struct UpdateItemsSignal : Signal<> {};
struct OpenMysteryBoxSignal : Signal<const ItemConfigData&> {};  // the box, which the player must own
struct MysteryBoxOpenedSignal : Signal<const MysteryBoxData&> {};
struct DoubleUpMysteryBoxSignal : Signal<const MysteryBoxData&> {};
struct ExampleRequestOpenShopSignal : Signal<> {};

}  // namespace framework
