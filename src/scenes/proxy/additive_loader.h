// Adds a scene to the running one: it is read in the background, waits until a transition covers the screen, comes in, and
// only then do the objects go whose place it takes.
#pragma once

#include "scenes/scenemanager/scene_manager.h"
#include "scenes/scenemanager/scene_transition.h"

namespace framework {

class AdditiveSceneLoaderTask : public ISceneLoaderTask {
public:
    AdditiveSceneLoaderTask(SceneManager& manager, std::string sceneName, Ref<SceneTransition> transition, std::vector<Ref<Object>> removals);
    void Cancel() override { cancel_ = true; }  // heard while it reads
    using ITask::Cancel;

private:
    Routine Controller() override;
    Routine Read(std::shared_ptr<LevelLoading> operation);
    void EndsTurn() override;

    Ref<SceneTransition> transition_;
    std::vector<Ref<Object>> removals_;
    bool cancel_ = false;
};

}  // namespace framework
