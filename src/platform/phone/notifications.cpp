#include "platform/phone/notifications.h"

#include "core/context/main_context.h"

namespace framework {

static const Registered<EngineNotifications> registered;
static const BindingGroup signals{
    [](MainContext& context) { context.Share<VibrationSignal, NotificationClickedSignal, NotificationsReceivedSignal>(); }};

}  // namespace framework
