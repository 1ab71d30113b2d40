/*
 * Changes scenes in a coroutine that announces the request, runs the preload actions one after
 * another and then loads the level, at once or over several frames. GetInitializer stores the task
 * factory that GetAdditiveLoader uses, so it has to be called first.
 */
#include "kernel/services/engine_scene_manager.h"

#include "core/logging/core_logger.h"
#include "core/services/service_resolver.h"
#include "engine/levels.h"

namespace framework {

static Routine Nothing() { co_return; }

TaskPointer EngineSceneManager::GetInitializer(ServiceResolver& resolver) {
    taskFactory_ = &resolver.TaskFactory();
    return taskFactory_->FromEnumerableAction([] { return Nothing(); });
}

void EngineSceneManager::SwitchScene(const std::string& newScene, const Actions& preloadActions) {
    CoroutineFactory::Instance()->StartCoroutine([=, this] { return Switch(newScene, preloadActions); });
}

// Takes its arguments by value, because it can go on after the caller's string and list are gone.
Routine EngineSceneManager::Switch(std::string newScene, Actions preloadActions) {
    SceneRequested.Raise(newScene);
    for (const auto& action : preloadActions) {
        if (asyncLoading) co_await action->Run();
        else action->Run().RunToEnd();
    }
    CoreLogger::LogNotice("EngineSceneManager", "switching to scene {0}", newScene);
    // Without asyncLoading, SceneLoadStarted comes after Levels::Load; with it, the event comes
    // before the loading begins.
    if (!asyncLoading) {
        Levels::Load(newScene);
        SceneLoadStarted.Raise(newScene);
        co_return;
    }
    SceneLoadStarted.Raise(newScene);
    const auto loading = Levels::LoadSlowly(newScene);
    while (!loading->Done()) co_await NextFrame{};
}

TaskPointer EngineSceneManager::GetAdditiveLoader(const std::string& sceneName, SceneTransition*, const std::vector<Ref<Object>>&) {
    const TaskPointer task = taskFactory_->FromAsyncOperation(Levels::LoadBeside(sceneName, true));
    task->SetName("load scene " + sceneName);
    return task;
}

}  // namespace framework
