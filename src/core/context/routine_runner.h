// Runs routines for objects that are no components, as long as the application's context lives.
#pragma once

#include "core/framework.h"
#include "engine/routine.h"

namespace framework {

class IRoutineRunner {
public:
    virtual ~IRoutineRunner() = default;
    virtual RoutineHandle StartCoroutine(Routine routine) = 0;
    virtual void StopCoroutine(RoutineHandle handle) = 0;
};

}  // namespace framework
