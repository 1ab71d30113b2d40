// Runs queued work one task at a time, in the order in which it was queued.
#pragma once

#include <atomic>
#include <deque>
#include <mutex>

#include "core/tasks/task_factory.h"

namespace framework {

class ITaskQueue {
public:
    virtual ~ITaskQueue() = default;
    virtual bool Active() const = 0;
    virtual void SetActive(bool active) = 0;
    virtual void Start() = 0;
    // Everything queued, within the call.
    virtual void HandleAll() = 0;
    virtual TaskPointer Enqueue(std::function<void()> action, std::string name) = 0;
    virtual TaskPointer EnqueueRoutine(RoutineFactory routine, std::string name) = 0;
    virtual TaskPointer Enqueue(EnumerableAction::Pointer action) = 0;
    // A wait until the poller says true, at most so many seconds of game time if that is above 0.
    virtual TaskPointer Parallelize(std::function<bool()> poller, float timeout, std::string name) = 0;
    virtual int Count() const = 0;
    Event<> QueueEmpty;  // in every pass that finds nothing to do
};

class TaskQueue : public TaskFactory, public ITaskQueue {
public:
    bool autoStart = true;
    static void Describe(auto& type) {
        type.template Base<TaskFactory>();
        FIELDS(type, autoStart);
    }
    void OnStart() override { Start(); }

    bool Active() const override { return active_; }
    void SetActive(bool active) override { active_ = active; }
    void Start() override {
        if (autoStart) ManualStart();
    }
    virtual void ManualStart();
    void HandleAll() override;
    TaskPointer Enqueue(std::function<void()> action, std::string name) override;
    TaskPointer EnqueueRoutine(RoutineFactory routine, std::string name) override;
    TaskPointer Enqueue(EnumerableAction::Pointer action) override;
    using TaskFactory::Parallelize;
    TaskPointer Parallelize(std::function<bool()> poller, float timeout, std::string name) override;
    TaskPointer FromPredicate(std::function<bool()> poller, std::string name) override;
    int Count() const override;

private:
    struct QueueTask : CoroutineTask {
        using CoroutineTask::CoroutineTask;
        float requestedTimeout = -1;
    };
    Routine Loop();
    std::shared_ptr<QueueTask> Push(EnumerableAction::Pointer action, float timeout = -1);
    std::shared_ptr<QueueTask> TakeNext();

    std::deque<std::shared_ptr<QueueTask>> tasks_;
    mutable std::recursive_mutex lock_;
    bool running_ = false, active_ = true;
    std::atomic<bool> busy_ = false;  // with a task that it took out
};

}  // namespace framework
