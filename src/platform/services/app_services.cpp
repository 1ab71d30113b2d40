#include "platform/services/app_services.h"

#include "engine/type.h"
#include "platform/services/local_notifications.h"

namespace framework {

namespace {
const Registered<IAppInfo> appInfoInterface;
const Registered<AppInfoService> appInfo;
const Registered<IShareService> shareInterface;
const Registered<ShareService> share;
const Registered<EngineNotifications> notifications;
}  // namespace

}  // namespace framework
