// Changes levels straight through the engine, for applications whose template carries no `SceneManager`.
#pragma once

#include "kernel/services/i_scene_manager.h"

namespace framework {

// Switches scenes with the engine's own level loading and makes tasks for levels loaded beside the
// current one.
class EngineSceneManager : public ISceneManager {
public:
    // Read again at each step of a switch, so a change made halfway applies to the steps that
    // follow.
    bool asyncLoading = true;
    TaskPointer GetInitializer(ServiceResolver& resolver) override;
    void SwitchScene(const std::string& newScene, const Actions& preloadActions = {}) override;
    TaskPointer GetAdditiveLoader(const std::string& sceneName, SceneTransition* transition, const std::vector<Ref<Object>>& removals) override;
    std::vector<TaskPointer>& LoadActions() override { return loadActions_; }
    std::string PendingLoad() const override { return ""; }

private:
    Routine Switch(std::string newScene, Actions preloadActions);
    // Borrowed from the resolver in GetInitializer, and null until then.
    ITaskFactory* taskFactory_ = nullptr;
    std::vector<TaskPointer> loadActions_;
};

}  // namespace framework
