// The parts of a dancer on which her skirts swing: six capsules on her trunk and thighs, larger the fuller her figure is.
#pragma once

#include "engine/object.h"

namespace game {

using namespace engine;

// The cloth is off until somebody wants it to swing.
void AddClothBody(Object& body);
void SizeClothBody(const Object& body, float fullness);  // 0 to 1

}  // namespace game
