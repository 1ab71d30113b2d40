// The one way in which amounts become the player's: bought, won or found.
#pragma once

#include "data/models/records.h"
#include "engine/signal.h"

namespace framework {

struct CollectGameElementsSignal : Signal<const GameElements&> {};

}  // namespace framework
