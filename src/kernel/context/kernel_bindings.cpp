// What the application itself brings into the main context.
#include "core/context/main_context.h"
#include "kernel/app/game_application.h"

namespace framework {

static const BindingGroup application{[](MainContext& context) {
    context.Share<OnDestroySignal, SceneLoadedSignal, GamePausedSignal, GameResumedSignal, GameQuitSignal, FocusLostSignal, FocusGainedSignal>();
    GameApplication& application = *GameApplication::Instance();
    context.Value<ICoroutineFactory>(&application).Shared();
    context.Value<ITaskFactory>(&application).Shared();
    context.Value<IModalityManager>(&application.GetModalityManager()).Shared();
    context.Value<ISceneManager>(&application.GetSceneManager()).Shared();
    context.Value<IAssetManager>(&application.GetAssetManager()).Shared();
    context.Value<IGeneralDialogService>(&application.GetGeneralDialog()).Shared();
    context.Value<Context>(&context).Shared();
}};

}  // namespace framework
