// How characters and the scenes that dress them are introduced to each other.
#pragma once

#include "engine/signal.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

using namespace framework;

struct KiwaUICategoryData;

// A new character stands: the controllers on its body take over its name.
struct InitCharacterSignal : Signal<const KiwaCharacterData&> {};
// The named character shall wear a group; only `Basic`, the role's saved outfit, is known.
struct RequestAddClothGroupSignal : Signal<const std::string&, GameDressGroup> {};
// A scene asks for one button of a tab, or of an item.
struct InitUICategoryButtonSignal : Signal<const KiwaUICategoryData&> {};
struct InitUICategoryItemButtonSignal : Signal<const AssetPointer&> {};
struct ChangeColorSignal : Signal<Color> {};

}  // namespace game
