// Reads every level, template, material, state machine and data file, and names what they get wrong.
#pragma once

#include "engine/engine.h"

namespace engine {

// False if anything is wrong. Nothing of what was read comes to life.
bool CheckFiles(StartOptions options);

}  // namespace engine
