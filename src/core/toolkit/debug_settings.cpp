/*
 * Names the resource of the debug settings and holds the static object that registers their class.
 */
#include "core/toolkit/debug_settings.h"

namespace framework {

static const Registered<DebugSettings> registered;

std::string DebugSettingsSingletonProvider::SingletonResourcePath() const { return std::string(DebugSettings::RESOURCE_PATH); }

}  // namespace framework
