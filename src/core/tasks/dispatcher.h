// The bottom of the chain from which the application, modules and scene controllers derive:
// BehaviourDispatcher -> CoroutineFactory -> TaskFactory -> TaskQueue.
#pragma once

#include <deque>

#include "core/framework.h"
#include "core/tasks/enumerable_action.h"
#include "core/tasks/task.h"

namespace framework {

class IDispatcher {
public:
    virtual ~IDispatcher() = default;
    // Runs the action in the so-manieth frame from now, 1 being the next.
    virtual void Post(std::function<void()> action, int minFrameDelay) = 0;
    virtual void Send(std::function<void()> action) = 0;  // now
};

class BehaviourDispatcher : public Component, public IDispatcher {
public:
    int actionsPerIteration = -1;  // how many new actions a frame takes in; negative: all
    static void Describe(auto& type) { FIELDS(type, actionsPerIteration); }

    void OnCreated() override { StartRoutine(Loop(), "dispatcher"); }
    void OnDestroyed() override;
    void Post(std::function<void()> action, int minFrameDelay) override { news_.push_back({std::move(action), minFrameDelay}); }
    void Send(std::function<void()> action) override { action(); }

private:
    struct Entry {
        std::function<void()> action;
        int delay;
    };
    Routine Loop();
    void Pass();
    std::vector<Entry> waiting_;
    std::deque<Entry> news_;
};

// Starts routines and waits for tasks. Each call gives the handle of the routine that it started.
class ICoroutineFactory {
public:
    virtual ~ICoroutineFactory() = default;
    virtual RoutineHandle StartCoroutine(RoutineFactory factory) = 0;
    virtual RoutineHandle StartCoroutine(EnumerableAction::Pointer action) = 0;
    // Waits for two running routines, first for the first.
    virtual RoutineHandle Concat(RoutineHandle first, RoutineHandle second) = 0;
    // Starts the task and waits for its end.
    virtual RoutineHandle StartWait(std::shared_ptr<ITask> task, float timeout = -1) = 0;
    // Waits for the end of a task that somebody else starts, at most so many seconds of real time.
    virtual RoutineHandle Wait(std::shared_ptr<ITask> task) = 0;
    virtual RoutineHandle Wait(std::shared_ptr<ITask> task, float timeout) = 0;
};

class CoroutineFactory : public BehaviourDispatcher, public ICoroutineFactory {
public:
    // No dispatcher loop here: who wants one calls the dispatcher's `OnCreated` as well.
    void OnCreated() override;
    // The first one of the run that lives, or a new one that is kept across levels.
    static Ref<CoroutineFactory> Instance();

    RoutineHandle StartCoroutine(RoutineFactory factory) override;
    RoutineHandle StartCoroutine(EnumerableAction::Pointer action) override;
    RoutineHandle Concat(RoutineHandle first, RoutineHandle second) override;
    RoutineHandle StartWait(std::shared_ptr<ITask> task, float timeout = -1) override;
    RoutineHandle Wait(std::shared_ptr<ITask> task) override;
    RoutineHandle Wait(std::shared_ptr<ITask> task, float timeout) override;

protected:
    RoutineHandle StartWait(std::function<bool()> predicate);
    RoutineHandle StartWait(std::function<bool()> predicate, float timeout);
};

}  // namespace framework
