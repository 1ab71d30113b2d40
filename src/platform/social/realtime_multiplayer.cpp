#include "platform/social/realtime_multiplayer.h"

namespace framework {

static const Registered<NullRealtimeService> registered;

}  // namespace framework
