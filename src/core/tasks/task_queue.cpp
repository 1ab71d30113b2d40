/*
 * Turns whatever is queued into a `QueueTask` at the back of one list, from which a single routine
 * takes the tasks, starting one and waiting for its stepping before it takes the next. `HandleAll`
 * empties the same list within the call. The lock covers the list, not the work, so no task runs
 * under it.
 */
#include "core/tasks/task_queue.h"

#include "core/logging/core_logger.h"

namespace framework {

static const Registered<TaskQueue> registered;

std::shared_ptr<TaskQueue::QueueTask> TaskQueue::Push(EnumerableAction::Pointer action, float timeout) {
    auto task = std::make_shared<QueueTask>(*this, std::move(action));
    // Kept until `Loop` starts the task, which may be many frames later.
    task->requestedTimeout = timeout;
    const std::lock_guard guard(lock_);
    tasks_.push_back(task);
    return task;
}

TaskPointer TaskQueue::Enqueue(EnumerableAction::Pointer action) { return Push(std::move(action)); }
TaskPointer TaskQueue::EnqueueRoutine(RoutineFactory routine, std::string name) {
    return Push(EnumerableAction::Create(std::move(routine), 1, std::move(name)));
}
TaskPointer TaskQueue::Enqueue(std::function<void()> action, std::string name) {
    return Push(EnumerableAction::FromAction(std::move(action), 1, std::move(name)));
}
TaskPointer TaskQueue::Parallelize(std::function<bool()> poller, float timeout, std::string name) {
    return Push(EnumerableAction::Create([poller = std::move(poller)] { return EnumerableAction::WaitForPredicate(poller); }, 1, std::move(name)),
                timeout);
}
// The base merely makes such a task; here it is queued as well, so the loop starts it and the
// caller need not.
TaskPointer TaskQueue::FromPredicate(std::function<bool()> poller, std::string name) {
    return Push(EnumerableAction::FromPredicate(std::move(poller), std::move(name)));
}

int TaskQueue::Count() const {
    const std::lock_guard guard(lock_);
    return static_cast<int>(tasks_.size()) + (busy_ ? 1 : 0);
}

std::shared_ptr<TaskQueue::QueueTask> TaskQueue::TakeNext() {
    const std::lock_guard guard(lock_);
    if (tasks_.empty()) return nullptr;
    auto task = std::move(tasks_.front());
    tasks_.pop_front();
    return task;
}

void TaskQueue::ManualStart() {
    if (running_) {
        CoreLogger::LogNotice(object->Name(), "TaskQueue.ManualStart called when queue already handling!");
        return;
    }
    // A second loop would run two tasks at once. `running_` is not set back, so a queue starts
    // once.
    StartRoutine(Loop(), "task queue");
}

// Tasks that are queued by those being handled are done too. One that the loop has already taken
// out is not waited for.
void TaskQueue::HandleAll() {
    while (const auto task = TakeNext()) task->Handle();
    QueueEmpty.Raise();
}

Routine TaskQueue::Loop() {
    running_ = true;
    for (;;) {
        if (!active_) co_await NextFrame{};
        const auto current = TakeNext();
        if (!current) {
            QueueEmpty.Raise();
            // Without this wait an empty queue would spin forever within one frame.
            co_await NextFrame{};
            continue;
        }
        CoreLogger::LogInfo(object->Name(), "starting task...{0}", current->Name());
        busy_ = true;
        // The handler is stored in the task's own `Done`, so a shared pointer in it would keep the
        // task alive for good.
        current->Start(
            [queue = object->Name(), task = std::weak_ptr(current)](TaskEnding ending) {
                if (const auto done = task.lock())
                    CoreLogger::LogInfo(queue, "done with task {0}, result: {1}, time: {2}", done->Name(), NameOf(ending), done->DoneTime());
            },
            current->requestedTimeout);
        // The next one starts in the frame in which this one ends.
        if (!current->Stepping().Done()) co_await current->Stepping();
        busy_ = false;
    }
}

}  // namespace framework
