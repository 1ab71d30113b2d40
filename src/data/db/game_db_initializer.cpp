// The module that opens the local store, and writes what each frame has changed.
#include "core/context/main_context.h"
#include "data/db/game_db.h"
#include "data/sync_signals.h"
#include "kernel/app/game_application.h"

namespace framework {

class GameDbInitializer : public Module {
public:
    static void Describe(auto& type) { type.template Base<Module>(); }
    GameDB& GetGameDB() { return gameDB_; }
    void OnPaused(bool) override { WriteToDisk(); }
    void OnQuit() override { WriteToDisk(); }
    void OnLevelLoaded(int) override { WriteToDisk(); }
    void OnDestroyed() override { gameDB_.Terminate(); }

private:
    Routine ModuleInitializer() override {
        gameDB_.InitDB();
        StartRoutine(WriteEachFrame(), "write the store");
        co_return;
    }
    Routine WriteEachFrame() {
        for (;;) {
            co_await EndOfFrame{};
            const bool written = gameDB_.Flush();
            TellFound();
            if (!written) co_await RealSeconds{5};  // a full disk stays full for a while
        }
    }
    void WriteToDisk() {
        gameDB_.FlushToDisk();
        TellFound();
    }
    void TellFound() {
        const SyncedNames found = gameDB_.Found();
        if (!found.empty() && Context::First()) Context::First()->Get<SyncStatesSignal>()->Dispatch(found);
    }
    GameDB gameDB_;
};

static const Registered<GameDbInitializer> registered;

static const BindingGroup sync{[](MainContext& context) {
    auto* const module = GameApplication::Instance()->GetModuleContainer().Get<GameDbInitializer>();
    if (!module) throw std::runtime_error("there is no local database: is its module on the application's template?");
    context.Value<GameDB>(&module->GetGameDB()).Shared();
}};

}  // namespace framework
