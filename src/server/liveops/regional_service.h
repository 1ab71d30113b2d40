// Where the player is, as the game server sees it: asked once a run.
#pragma once

#include "engine/promise.h"
#include "server/connection/connection_handler.h"

namespace framework {

class RegionalService : public Injectable, public Tracked {
public:
    Promise<std::string> GetCountryCode();  // two letters
    Promise<std::string> RefreshCountryCode();
    // "... TRUNCATED" behind twelve letters, if it must be short.
    Promise<std::string> GetCountryName(bool limitedLength);

private:
    Inject<ConnectionHandler> connectionHandler{this};
    std::string countryCode_;
};

}  // namespace framework
