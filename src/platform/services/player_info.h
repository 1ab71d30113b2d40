// Who the player is for the game server.
#pragma once

#include <cstdlib>

#include "core/runtime/rx_prefs.h"

namespace framework {

class PlayerInfoService {
public:
    std::string PlayerId() const { return RXPrefs::GetValue("playerId", "0"); }
    int64_t NumericalPlayerId() const { return std::strtoll(PlayerId().c_str(), nullptr, 10); }
};

}  // namespace framework
