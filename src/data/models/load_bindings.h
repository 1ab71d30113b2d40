// The first step of the start: the bindings that the database names, then a do-nothing service for everything still unbound.
#pragma once

#include "data/models/herix_config.h"

namespace framework {

class LoadBindingsCommand : public Command {
public:
    void Execute() override;

private:
    Inject<Context> context_{this};
    Inject<HerixConfigModel> herixConfigModel_{this};
};

}  // namespace framework
