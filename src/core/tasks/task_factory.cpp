/*
 * Wraps work in tasks and drives the sequences and waits among them. Such a task starts a static
 * routine on the factory and hands it a shared pointer to itself, which keeps the task alive until
 * the routine ends, even if the caller drops it. The end is told through `Done`. `Handle` does the
 * same work within the call instead, without the factory.
 */
#include "core/tasks/task_factory.h"

#include "core/tasks/controller_task.h"

namespace framework {

TaskPointer TaskFactory::FromEnumerableAction(EnumerableAction::Pointer action) {
    auto task = std::make_shared<CoroutineTask>(*this, std::move(action));
    task->exceptionHandling = exceptionHandling;
    return task;
}

TaskPointer TaskFactory::FromEnumerableAction(RoutineFactory routine) { return FromEnumerableAction(EnumerableAction::Create(std::move(routine))); }

TaskPointer TaskFactory::FromPredicate(std::function<bool()> poller, std::string name) {
    return FromEnumerableAction(EnumerableAction::FromPredicate(std::move(poller), std::move(name)));
}

// The call is virtual: on a `TaskQueue` it reaches the override there, so the null task joins the
// queue.
TaskPointer TaskFactory::NullTask() {
    return FromPredicate([] { return true; }, "NullTask");
}

TaskPointer TaskFactory::FromAsyncOperation(std::function<std::shared_ptr<LevelLoading>()> operation) {
    return std::make_shared<AsyncOperationTask>(std::move(operation), "");
}

TaskPointer TaskFactory::FromAsyncOperation(std::shared_ptr<LevelLoading> operation) {
    return std::make_shared<AsyncOperationTask>(std::move(operation), "");
}

TaskPointer TaskFactory::GetWaiter(float time, int frames) { return std::make_shared<WaitTask>(*this, time, frames); }

TaskPointer TaskFactory::Serialize(std::vector<TaskPointer> tasks) { return std::make_shared<SerializedTask>(*this, std::move(tasks)); }

static Routine StartTogether(std::vector<TaskPointer> tasks) {
    // Shared with the handlers, which stay with the tasks and may be called after this routine is
    // gone.
    const auto done = std::make_shared<size_t>(0);
    for (const TaskPointer& task : tasks) task->Start([done](TaskEnding) { ++*done; }, -1);
    while (*done < tasks.size()) co_await NextFrame{};
}

TaskPointer TaskFactory::Parallelize(std::vector<TaskPointer> tasks) {
    // Taken before the list is moved into the lambda. As the estimate it counts steps, not
    // endings: with four tasks, two steps give 0.5.
    const auto count = static_cast<int>(tasks.size());
    return FromEnumerableAction(EnumerableAction::Create([tasks = std::move(tasks)] { return StartTogether(tasks); }, count,
                                                         fmt::format("parallelization of {0} tasks", count)));
}

// A sequence

std::shared_ptr<ITask> SerializedTask::Start(float timeout) {
    const auto self = Shared(this);
    startTime_ = static_cast<float>(Time::Real());
    // Started at 100 with a time-out of 5, it expires after 105. With zero or less the deadline
    // stays at the largest double and is not reached.
    if (timeout > 0) deadline_ = Time::Real() + timeout;
    factory_.StartCoroutine([self] { return Controller(self); });
    return self;
}

Routine SerializedTask::Controller(std::shared_ptr<SerializedTask> self) {
    const auto end = [&self](TaskEnding ending) {
        self->Done.Raise(ending);
        self->state_ = TaskState::Done;
    };
    self->state_ = TaskState::Started;
    for (const TaskPointer& task : self->tasks_) {
        const auto ended = std::make_shared<bool>(false);
        task->Start([ended](TaskEnding) { *ended = true; }, -1);
        while (!*ended) {
            // `Cancel` just sets the flag, so it takes effect here, while a member is running. If
            // both conditions hold, the ending is `Cancelled`; the members after this one are not
            // started.
            if (self->cancel_ || Time::Real() > self->deadline_) {
                task->Cancel();
                end(self->cancel_ ? TaskEnding::Cancelled : TaskEnding::Timeout);
                co_return;
            }
            co_await NextFrame{};
        }
        co_await NextFrame{};
    }
    end(TaskEnding::Done);
}

TaskEnding SerializedTask::Handle() {
    // Members that need later frames could never end here, so each is handled within the call as well.
    state_ = TaskState::Started;
    for (const TaskPointer& task : tasks_) task->Handle();
    Done.Raise(TaskEnding::Done);
    state_ = TaskState::Done;
    return TaskEnding::Done;
}

// A wait

Routine WaitTask::Wait(std::shared_ptr<WaitTask> self) {
    // A time of 2 with 3 frames waits two seconds and then three frames; with 0 and 0 it ends in
    // its first step.
    if (self->time_ > 0) co_await Seconds{self->time_};
    for (int i = 0; i < self->frames_; ++i) co_await NextFrame{};
    self->InvokeDone(TaskEnding::Done);
}

std::shared_ptr<ITask> WaitTask::Start(float) {
    const auto self = Shared(this);
    state_ = TaskState::Started;
    startTime_ = static_cast<float>(Time::Real());
    factory_.StartCoroutine([self] { return Wait(self); });
    return self;
}

TaskEnding WaitTask::Handle() {
    state_ = TaskState::Started;
    // The routine raises `Done` itself, so it is not raised again here.
    Wait(Shared(this)).RunToEnd();
    return TaskEnding::Done;
}

// The first case also avoids dividing by zero. Frames do not count: the value stays at 1 while
// they pass.
float WaitTask::Progress() const { return time_ <= 0 ? 1 : std::min(1.f, (static_cast<float>(Time::Real()) - startTime_) / time_); }

}  // namespace framework
