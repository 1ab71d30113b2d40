#include "core/runtime/herix_settings.h"

#include "core/logging/core_logger.h"
#include "engine/resources.h"

namespace framework {

namespace {
const Registered<HerixSettingsData> settings;
PerRun<std::shared_ptr<HerixSettingsData>> instance;
}  // namespace

void HerixSettingsData::Describe(Describer<HerixSettingsData>& type) {
    using H = HerixSettingsData;
    type.Field("_isConnectionEnabled", &H::_isConnectionEnabled);
    type.Field("_socialScoreRefreshCoolDownEnabled", &H::_socialScoreRefreshCoolDownEnabled);
    type.Field("_isDebugEnabled", &H::_isDebugEnabled).Field("_isRewardSystemEnabled", &H::_isRewardSystemEnabled);
    type.Field("_isEventSystemEnabled", &H::_isEventSystemEnabled).Field("_isCoreLoggerEnabled", &H::_isCoreLoggerEnabled);
    type.Field("_isShowingSessionStartInEditor", &H::_isShowingSessionStartInEditor);
}

HerixSettingsData& HerixSettingsData::Instance() {
    if (!*instance) *instance = DataResource::Load<HerixSettingsData>("HerixSettingsData");
    if (!*instance) *instance = std::make_shared<HerixSettingsData>();
    return **instance;
}

void HerixSettingsData::SetIsCoreLoggerEnabled(bool enabled) {
    _isCoreLoggerEnabled = enabled;
    CoreLogger::SetEnabled(enabled);
}

}  // namespace framework
