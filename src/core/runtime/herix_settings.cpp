/*
 * Loads the switches at the first call of Instance and holds that one object for the run, so a
 * change made through the reference is seen by later callers.
 */
#include "core/runtime/herix_settings.h"

#include "core/logging/core_logger.h"
#include "engine/resources.h"

namespace framework {

namespace {
const Registered<HerixSettingsData> registered;
PerRun<std::shared_ptr<HerixSettingsData>> instance;
}  // namespace

void HerixSettingsData::Describe(Describer<HerixSettingsData>& type) {
    FIELDS(type, _isConnectionEnabled, _socialScoreRefreshCoolDownEnabled, _isDebugEnabled, _isRewardSystemEnabled, _isEventSystemEnabled,
           _isCoreLoggerEnabled, _isShowingSessionStartInEditor);
}

HerixSettingsData& HerixSettingsData::Instance() {
    if (!*instance) *instance = DataResource::Load<HerixSettingsData>("HerixSettingsData");
    if (!*instance) *instance = std::make_shared<HerixSettingsData>();
    return **instance;
}

// Changes the switch in memory and tells the logger at once. Instance does not pass a loaded value
// on to it.
void HerixSettingsData::SetIsCoreLoggerEnabled(bool enabled) {
    _isCoreLoggerEnabled = enabled;
    CoreLogger::SetEnabled(enabled);
}

}  // namespace framework
