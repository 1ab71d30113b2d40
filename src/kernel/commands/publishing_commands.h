// What the publisher's moments mean for the game. Others derive the one at the start of a session.
#pragma once

#include "kernel/commands/start_commands.h"

namespace framework {

class ShowSessionStartCommand : public GameCommand {
public:
    void Execute() override { Say("Attempting to show start if available"); }
};

}  // namespace framework
