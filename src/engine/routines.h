// Steps all started routines: once a frame, when their waits are over.
#pragma once

#include <string>
#include <string_view>

#include "engine/lives.h"
#include "engine/routine.h"

namespace engine {

class Component;

class Routines {
public:
    // Runs the first step at once. The routine ends with its owner, or when the owner's object is switched off;
    // without an owner it lives until the end of the run.
    static RoutineHandle Start(Routine routine, Component* owner = nullptr, std::string_view name = {});
    static void StopAll(Component* owner);
    static void Stop(Component* owner, std::string_view name);
    static int Count();

    // The frame's two moments. A routine that waited for another one goes on in the same moment in which that ended.
    static void StepFrame();
    static void StepEndOfFrame();
    static void Clear();

private:
    static void Pass(bool endOfFrame);
};

}  // namespace engine
