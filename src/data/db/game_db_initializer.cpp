#include "data/db/game_db_initializer.h"

#include "kernel/app/game_application.h"
#include "kernel/context/main_context.h"

namespace framework {

namespace {

const Registered<GameDbInitializer> gameDbInitializer;

const BindingGroup sync{"BindModelSync", [](MainContext& context) {
    auto* const module = context.Application().GetModuleContainer().Get<GameDbInitializer>();
    if (!module) throw std::runtime_error("there is no local database: is its module on the application's template?");
    context.Value<GameDB>(&module->GetGameDB()).Shared();
}};

}  // namespace

Routine GameDbInitializer::ModuleInitializer() {
    gameDB_.InitDB();
    StartRoutine(WriteEachFrame(), "write the store");
    co_return;
}

Routine GameDbInitializer::WriteEachFrame() {
    for (;;) {
        co_await EndOfFrame{};
        if (!gameDB_.Flush()) co_await RealSeconds{5};  // a full disk stays full for a while
    }
}

}  // namespace framework
