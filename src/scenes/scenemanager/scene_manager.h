// The full scene service: the old scene ends in order, an optional transition covers the change, requests for several
// scenes follow one another, and `SceneLoaded` says when the new one stands.
#pragma once

#include "core/tasks/controller_task.h"
#include "core/util/string_extensions.h"
#include "kernel/services/service_resolver.h"
#include "scenes/scenemanager/scene_manager_service.h"

namespace framework {

class SceneLoaderTask;

class SceneManager : public BehaviourService, public ISceneManager {
public:
    Ref<SceneTransition> defaultSceneTransition;
    std::vector<StringPair> sceneMapping;  // requested name, level that is really loaded
    float sceneUnloadTimeout = 5;          // seconds of real time
    bool asyncLoading = false, asyncPreloading = true;
    static void Describe(auto& type) {
        type.Field("defaultSceneTransition", &SceneManager::defaultSceneTransition).Field("sceneMapping", &SceneManager::sceneMapping);
        type.Field("sceneUnloadTimeout", &SceneManager::sceneUnloadTimeout).Field("asyncLoading", &SceneManager::asyncLoading);
        type.Field("asyncPreloading", &SceneManager::asyncPreloading);
    }

    void SwitchScene(const std::string& newScene, const Actions& preloadActions = {}) override;
    TaskPointer GetAdditiveLoader(const std::string& sceneName, SceneTransition* transition, const std::vector<Ref<Object>>& removals) override;
    std::vector<TaskPointer>& LoadActions() override { return loadActions_; }
    std::string PendingLoad() const override;

private:
    friend class SceneLoaderTask;
    void Hook(SceneTransition& transition);
    std::shared_ptr<SceneLoaderTask> pendingLoad_;
    std::vector<TaskPointer> loadActions_;
};

// One change of scene. Runs on the application, so it survives the scene that it unloads.
class SceneLoaderTask : public ControllerTask {
public:
    SceneLoaderTask(SceneManager& manager, std::string sceneName, Ref<SceneTransition> transition, ISceneManager::Actions preloadActions);
    const std::string& SceneName() const { return sceneName_; }
    void Cancel() override;
    using ITask::Cancel;

private:
    Routine Controller() override;
    Routine UnloadCurrent();
    void InjectTransition(Object& controller);
    void OnLevelLoaded();

    SceneManager& manager_;
    std::string sceneName_;
    Ref<SceneTransition> transition_;
    ISceneManager::Actions preloadActions_;
    double levelLoadStart_ = 0;
    int64_t levelLoadStartFrame_ = 0;
    int listening_ = 0;
};

}  // namespace framework
