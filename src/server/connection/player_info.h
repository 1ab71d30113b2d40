// Who the player is for the game server.
#pragma once

#include <cstdlib>

#include "core/runtime/rx_prefs.h"

namespace framework {

class PlayerInfoService {
public:
    static std::string PlayerId() { return RXPrefs::GetValue("playerId", "0"); }
    static void SetPlayerId(const std::string& id) { RXPrefs::SetValue("playerId", id); }
    static int64_t NumericalPlayerId() { return std::strtoll(PlayerId().c_str(), nullptr, 10); }
};

}  // namespace framework
