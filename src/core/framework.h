// The framework stands on the engine and speaks of its classes without saying so each time.
#pragma once

#include "engine/engine.h"
#include "engine/log.h"
#include "engine/object.h"
#include "engine/time.h"

namespace framework {
using namespace engine;
}
