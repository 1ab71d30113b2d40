// Switches of the framework, from the resource "HerixSettingsData"; its defaults when there is none.
#pragma once

#include "core/framework.h"

namespace framework {

struct HerixSettingsData {
    bool _isConnectionEnabled = true, _socialScoreRefreshCoolDownEnabled = true, _isDebugEnabled = true, _isRewardSystemEnabled = true;
    bool _isEventSystemEnabled = true, _isCoreLoggerEnabled = false, _isShowingSessionStartInEditor = false;
    static void Describe(Describer<HerixSettingsData>& type);

    static HerixSettingsData& Instance();
    void SetIsCoreLoggerEnabled(bool enabled);  // of the log's Info and Debug lines, too
    std::string ToString() const { return std::string("isConnectionEnabled:") + (_isConnectionEnabled ? "True" : "False"); }
};

struct HerixConstants {
    static constexpr std::string_view StorageServer = "https://storage.glamvine.example";  // of pictures that the server names
};

}  // namespace framework
