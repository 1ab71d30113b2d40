// The full scene service: the old scene ends in order, an optional transition covers the change, requests for several
// scenes follow one another, and `SceneLoaded` says when the new one stands.
#pragma once

#include "core/services/service_resolver.h"
#include "core/tasks/controller_task.h"
#include "core/util/string_extensions.h"
#include "kernel/services/i_scene_manager.h"

namespace framework {

class ISceneLoaderTask;

class SceneManager : public BehaviourService, public ISceneManager {
public:
    Ref<SceneTransition> defaultSceneTransition;
    std::vector<StringPair> sceneMapping;  // requested name, level that is really loaded
    float sceneUnloadTimeout = 5;          // seconds of real time
    bool asyncLoading = false, asyncPreloading = true;
    float additiveLoaderWatermark = 0.9f, additiveLoaderDelay = 1;  // see `AdditiveSceneLoaderTask`
    static void Describe(auto& type) {
        FIELDS(type, defaultSceneTransition, sceneMapping, sceneUnloadTimeout, asyncLoading, asyncPreloading, additiveLoaderWatermark,
               additiveLoaderDelay);
    }

    void SwitchScene(const std::string& newScene, const Actions& preloadActions = {}) override;
    TaskPointer GetAdditiveLoader(const std::string& sceneName, SceneTransition* transition, const std::vector<Ref<Object>>& removals) override;
    std::vector<TaskPointer>& LoadActions() override { return loadActions_; }
    std::string PendingLoad() const override;

private:
    friend class ISceneLoaderTask;
    friend class SceneLoaderTask;
    void Hook(SceneTransition& transition);
    std::shared_ptr<ISceneLoaderTask> pendingLoad_;
    std::vector<TaskPointer> loadActions_;
};

// The load of one scene. Each waits for the one before it; one for the same scene has nothing to do. Runs on the
// application, so it survives the scene that it unloads.
class ISceneLoaderTask : public ControllerTask {
public:
    const std::string& SceneName() const { return sceneName_; }

protected:
    ISceneLoaderTask(SceneManager& manager, std::string sceneName, const char* what);
    // False if the same scene is on its way already.
    bool TakesTurn();
    Routine WaitForPrevious();
    virtual void EndsTurn();

    SceneManager& manager_;
    std::string sceneName_;

private:
    std::shared_ptr<ISceneLoaderTask> previous_;
    const char* what_;
};

// One change of scene.
class SceneLoaderTask : public ISceneLoaderTask {
public:
    SceneLoaderTask(SceneManager& manager, std::string sceneName, Ref<SceneTransition> transition, ISceneManager::Actions preloadActions);
    void Cancel() override;
    using ITask::Cancel;

private:
    Routine Controller() override;
    Routine UnloadCurrent();
    void InjectTransition(Object& controller);
    void OnLevelLoaded();

    Ref<SceneTransition> transition_;
    ISceneManager::Actions preloadActions_;
    double levelLoadStart_ = 0;
    int64_t levelLoadStartFrame_ = 0;
};

}  // namespace framework
