// What the device does or is to do.
#pragma once

#include "engine/signal.h"
#include "platform/services/device_services.h"

namespace framework {

struct VibrationSignal : engine::Signal<> {};
struct NotificationClickedSignal : engine::Signal<const NotificationData&> {};
struct NotificationsReceivedSignal : engine::Signal<const std::vector<NotificationData>&> {};

}  // namespace framework
