/*
 * During static initialisation, registers the application facts, sharing and local notification
 * services with the engine.
 */
#include "platform/services/app_services.h"

#include "engine/type.h"
#include "platform/services/local_notifications.h"

namespace framework {

static const Registered<IAppInfo, AppInfoService, IShareService, ShareService, EngineNotifications> registered;

}  // namespace framework
