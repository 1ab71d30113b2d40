/*
 * Registers NullRealtimeService with the engine during static initialisation.
 */
#include "platform/services/realtime_multiplayer.h"

namespace framework {

namespace {
const Registered<NullRealtimeService> nullRealtimeService;
}

}  // namespace framework
