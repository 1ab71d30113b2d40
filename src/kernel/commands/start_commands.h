// What happens once, in sequence, when the contexts stand. The game writes the sequence, since it has the last step.
#pragma once

#include "core/context/game_command.h"
#include "engine/promise.h"
#include "platform/ravix/publisher_services.h"

namespace framework {

class SetupQuilmCommand : public GameCommand {
public:
    void Execute() override;

private:
    Inject<IQuilmCoreInitializer> quilmCoreInitializer_{this};
};

// Whoever must be there from the start adds itself here. The game begins when all that they wait for has come: the first data of the
// game server, for one.
class AtStart {
public:
    using Begin = Promise<> (*)(Context& context);
    explicit AtStart(Begin begin);
    // One that begins to listen by being made.
    template <class Listener>
    static Promise<> Make(Context& context) {
        context.Get<Listener>();
        return Promise<>::Done();
    }
    static std::vector<Begin>& All();
};

class InitCommand : public GameCommand {
public:
    void Execute() override;

private:
    void InstantiateDebug();
    void InitBackButtonService();
    void EndInitSequence();
    Inject<Context> context_{this};
};

class InitDoneCommand : public Command {
public:
    void Execute() override;
};

}  // namespace framework
