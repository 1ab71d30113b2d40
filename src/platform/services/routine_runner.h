// Runs routines for objects that are no components, as long as the application's context lives.
#pragma once

#include "engine/inject.h"
#include "engine/routine.h"

namespace framework {

using namespace engine;

class IRoutineRunner {
public:
    virtual ~IRoutineRunner() = default;
    virtual RoutineHandle StartCoroutine(Routine routine) = 0;
    virtual void StopCoroutine(RoutineHandle handle) = 0;
};

class RoutineRunner : public IRoutineRunner, public Injectable {
public:
    void OnInjected() override;
    RoutineHandle StartCoroutine(Routine routine) override;
    void StopCoroutine(RoutineHandle handle) override { handle.Stop(); }

private:
    Ref<Component> host_;
};

}  // namespace framework
