/*
 * A static object registers the listener, without a call from elsewhere.
 */
#include "presentation/offered/event_listener.h"

namespace framework {

static const Registered<UIEventListener> registered;

}  // namespace framework
