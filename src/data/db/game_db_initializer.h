// The module that opens the local store, and writes what each frame has changed.
#pragma once

#include "data/db/game_db.h"
#include "kernel/app/module.h"

namespace framework {

class GameDbInitializer : public Module {
public:
    static void Describe(auto& type) { type.template Base<Module>(); }
    GameDB& GetGameDB() { return gameDB_; }
    void OnPaused(bool) override { gameDB_.FlushToDisk(); }
    void OnQuit() override { gameDB_.FlushToDisk(); }
    void OnLevelLoaded(int) override { gameDB_.FlushToDisk(); }
    void OnDestroyed() override { gameDB_.Terminate(); }

private:
    Routine ModuleInitializer() override;
    Routine WriteEachFrame();
    GameDB gameDB_;
};

}  // namespace framework
