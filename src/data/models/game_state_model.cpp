/*
 * Shares one GameStateModel and, when StartSceneSignal comes, runs a command that writes the scene
 * name from its payload into that model.
 */
#include "data/models/game_state_model.h"

#include "core/context/main_context.h"

namespace framework {

namespace {

class StartSceneCommand : public Command {
public:
    void Execute() override { gameStateModel->StartScene(*sceneName); }

private:
    Payload<std::string> sceneName{this};
    Inject<GameStateModel> gameStateModel{this};
};

const BindingGroup binding{[](MainContext& context) { context.Share<GameStateModel, StartSceneSignal>(); }};
const CommandGroup commands{[](MainContext& context) { context.On<StartSceneSignal>().Run<StartSceneCommand>(); }};

}  // namespace

}  // namespace framework
