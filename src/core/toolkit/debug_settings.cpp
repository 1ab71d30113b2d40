#include "core/toolkit/debug_settings.h"

namespace framework {

namespace {
const Registered<DebugSettings> debugSettings;
}

std::string DebugSettingsSingletonProvider::SingletonResourcePath() const { return std::string(DebugSettings::RESOURCE_PATH); }

}  // namespace framework
