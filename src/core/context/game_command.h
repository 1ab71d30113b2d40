// A command whose lines in the log carry its name.
#pragma once

#include "core/framework.h"
#include "engine/command.h"

namespace framework {

class GameCommand : public Command {
protected:
    std::string Tag() const { return std::string(SimpleName(typeid(*this))); }
    void Say(std::string_view text) const { Log::Info("{}: {}", Tag(), text); }
};

}  // namespace framework
