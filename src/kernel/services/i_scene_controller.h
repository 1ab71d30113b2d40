// Who speaks for the current scene: its own controller, or the application when it has none.
#pragma once

#include "core/tasks/task_factory.h"

namespace framework {

class ISceneExit;

class ISceneController {
public:
    virtual ~ISceneController() = default;
    virtual std::string SceneName() const = 0;
    virtual IDispatcher& Dispatcher() = 0;
    virtual bool AddExit(Ref<ISceneExit> sceneExit) = 0;  // false: not kept
    virtual void PrepareToUnload() = 0;
    virtual bool ReadyToUnload() const = 0;
    virtual void OnSceneClosing() = 0;
    virtual ITaskFactory& GetTaskFactory() = 0;
    virtual ICoroutineFactory& GetCoroutineFactory() = 0;
};

}  // namespace framework
