#include "presentation/offered/event_listener.h"

namespace framework {

static const Registered<UIEventListener> uiEventListener;

}  // namespace framework
