// Makes tasks from routines, conditions, engine operations, waits, sequences and groups. All are made unstarted and are
// stepped on the factory's own component.
#pragma once

#include "core/tasks/coroutine_task.h"
#include "engine/levels.h"

namespace framework {

using TaskPointer = std::shared_ptr<ITask>;

class ITaskFactory {
public:
    virtual ~ITaskFactory() = default;
    virtual TaskPointer FromPredicate(std::function<bool()> poller, std::string name) = 0;
    virtual TaskPointer FromAsyncOperation(std::function<std::shared_ptr<LevelLoading>()> operation) = 0;
    virtual TaskPointer FromAsyncOperation(std::shared_ptr<LevelLoading> operation) = 0;
    virtual TaskPointer NullTask() = 0;  // ends at its first step
    virtual TaskPointer GetWaiter(float time, int frames) = 0;
    virtual TaskPointer Serialize(std::vector<TaskPointer> tasks) = 0;
    // Ends when all have ended, however they did.
    virtual TaskPointer Parallelize(std::vector<TaskPointer> tasks) = 0;
    virtual TaskPointer FromEnumerableAction(RoutineFactory routine) = 0;
    virtual TaskPointer FromEnumerableAction(EnumerableAction::Pointer action) = 0;
};

class TaskFactory : public CoroutineFactory, public ITaskFactory {
public:
    ExceptionHandling exceptionHandling = ExceptionHandling::ReportAsError;
    static void Describe(auto& type) {
        type.template Base<BehaviourDispatcher>();
        FIELDS(type, exceptionHandling);
    }

    TaskPointer FromPredicate(std::function<bool()> poller, std::string name) override;
    TaskPointer FromAsyncOperation(std::function<std::shared_ptr<LevelLoading>()> operation) override;
    TaskPointer FromAsyncOperation(std::shared_ptr<LevelLoading> operation) override;
    TaskPointer NullTask() override;
    TaskPointer GetWaiter(float time, int frames) override;
    TaskPointer Serialize(std::vector<TaskPointer> tasks) override;
    TaskPointer Parallelize(std::vector<TaskPointer> tasks) override;
    TaskPointer FromEnumerableAction(RoutineFactory routine) override;
    TaskPointer FromEnumerableAction(EnumerableAction::Pointer action) override;
};

// One task after another, whatever their endings; a frame passes between two. Its time-out is in real time and cancels
// the one that runs.
class SerializedTask : public BaseTask {
public:
    SerializedTask(ICoroutineFactory& factory, std::vector<TaskPointer> tasks) : factory_(factory), tasks_(std::move(tasks)) {
        name_ = "serialized task";
    }
    using ITask::Start;
    std::shared_ptr<ITask> Start(float timeout) override;
    void Cancel() override { cancel_ = true; }
    using ITask::Cancel;
    TaskEnding Handle() override;

private:
    static Routine Controller(std::shared_ptr<SerializedTask> self);
    ICoroutineFactory& factory_;
    std::vector<TaskPointer> tasks_;
    double deadline_ = std::numeric_limits<double>::max();
    bool cancel_ = false;
};

// Waits some game time, then some frames. Cannot be cancelled.
class WaitTask : public BaseTask {
public:
    WaitTask(ICoroutineFactory& factory, float time, int frames) : factory_(factory), time_(time), frames_(frames) {}
    using ITask::Start;
    std::shared_ptr<ITask> Start(float timeout) override;
    void Cancel() override {}
    using ITask::Cancel;
    TaskEnding Handle() override;
    float Progress() const override;

private:
    static Routine Wait(std::shared_ptr<WaitTask> self);
    ICoroutineFactory& factory_;
    float time_;
    int frames_;
};

}  // namespace framework
