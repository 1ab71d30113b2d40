// An effect that covers the old scene while it unloads and uncovers the new one. It is an exit of the old scene, survives
// the change, and destroys itself at the end.
#pragma once

#include "scenes/scenemanager/scene_controller.h"

namespace framework {

class SceneTransition : public SceneExit {
public:
    enum class Stage { Inactive, Out, Limbo, In, Done };
    float transitionOutMinimalDuration = 0, transitionInMinimalDuration = 3;
    static void Describe(auto& type) { FIELDS(type, transitionOutMinimalDuration, transitionInMinimalDuration); }

    Event<SceneTransition*> StartTransitionIn, EndTransitionIn, StartTransitionOut, EndTransitionOut;
    // For callers that wait for the end of a phase.
    RoutineFactory WaitForFadeout() const;
    RoutineFactory WaitForFadein() const;

    void OnLevelLoaded(int index) override;

protected:
    void OnActivate() override;
    virtual void OnStartTransitionIn() {}
    virtual void OnEndTransitionIn() {}
    virtual void OnStartTransitionOut() {}
    virtual void OnEndTransitionOut() {}

    Stage stage_ = Stage::Inactive;
    float progress_ = 0;  // how much of the screen is covered

private:
    Routine Out();
    Routine In();
    RoutineHandle out_;
    bool outDone_ = false, inDone_ = false;
};

}  // namespace framework
