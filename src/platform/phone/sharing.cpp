#include "platform/phone/sharing.h"

#include "engine/type.h"

static const engine::Registered<framework::IShareService, framework::ShareService> registered;
