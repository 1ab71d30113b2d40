// The one way in which the application changes scenes.
#pragma once

#include "core/services/service.h"

namespace framework {

class SceneTransition;

class ISceneManager : public virtual IService {
public:
    using Actions = std::vector<EnumerableAction::Pointer>;
    virtual void SwitchScene(const std::string& newScene, const Actions& preloadActions = {}) = 0;
    virtual TaskPointer GetAdditiveLoader(const std::string& sceneName, SceneTransition* transition, const std::vector<Ref<Object>>& removals) = 0;
    virtual std::vector<TaskPointer>& LoadActions() = 0;
    virtual std::string PendingLoad() const = 0;

    // All with the name of the scene.
    Event<std::string> SceneRequested, SceneLoadStarted, SceneLoaded;
    Event<std::string> SceneLoadFailed;  // there is no such level: the old one stays
    Event<std::string> TransitionOutStarted, TransitionOutEnded, TransitionInStarted, TransitionInEnded;
};

}  // namespace framework
