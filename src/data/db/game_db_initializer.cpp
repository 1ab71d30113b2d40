#include "data/db/game_db_initializer.h"

#include "core/context/main_context.h"
#include "data/db/game_db.h"
#include "kernel/app/game_application.h"

namespace framework {

namespace {
const Registered<GameDbInitializer> registered;

const BindingGroup sync{[](MainContext& context) {
    auto* const module = GameApplication::Instance()->GetModuleContainer().Get<GameDbInitializer>();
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
