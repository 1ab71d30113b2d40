// The kernel's own groups of bindings in the main context.
#include "kernel/app/game_application.h"
#include "kernel/commands/start_commands.h"
#include "kernel/context/main_context.h"

namespace framework {

namespace {

const BindingGroup lifeCycle{"BindLifeCycle", [](MainContext& context) {
    // The game's own last step is added by the game.
    context.On<StartSignal>().Run<LoadBindingsCommand>().Run<SetupQuilmCommand>().Run<InitCommand>().InSequence().Once();
    context.Singleton<InitDoneSignal>().Shared();
    context.On<InitDoneSignal>().Run<InitDoneCommand>();
    context.Singleton<OnDestroySignal>().Shared();
}};

const BindingGroup sceneManager{"BindSceneManager", [](MainContext& context) {
    context.Singleton<SceneLoadedSignal>().Shared();
    context.Singleton<GamePausedSignal>().Shared();
    context.Singleton<GameResumedSignal>().Shared();
    context.Singleton<GameQuitSignal>().Shared();
    context.Singleton<FocusLostSignal>().Shared();
    context.Singleton<FocusGainedSignal>().Shared();
}};

const BindingGroup services{"BindFramework", [](MainContext& context) {
    GameApplication& application = context.Application();
    context.Value<ICoroutineFactory>(&application).Shared();
    context.Value<ITaskFactory>(&application).Shared();
    context.Value<IModalityManager>(&application.GetModalityManager()).Shared();
    context.Value<ISceneManager>(&application.GetSceneManager()).Shared();
    context.Value<IAssetManager>(&application.GetAssetManager()).Shared();
    context.Value<IGeneralDialogService>(&application.GetGeneralDialog()).Shared();
    context.Value<Context>(&context).Shared();
}};

}  // namespace

}  // namespace framework
