// A task is work that goes on over later frames: started with a time-out, ended once with a `TaskEnding`.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "core/event.h"
#include "core/framework.h"

namespace framework {

enum class TaskState { Ready, Started, Paused, Done };
enum class TaskEnding { Cancelled, Timeout, Done, Exception };

struct TaskStateExtensions {
    static bool IsRunning(TaskState state) { return state == TaskState::Started || state == TaskState::Paused; }
    static bool IsDone(TaskState state) { return state == TaskState::Done; }
};
struct TaskEndingExtensions {
    static bool IsOk(TaskEnding ending) { return ending == TaskEnding::Done; }
};

class IProgress {
public:
    virtual ~IProgress() = default;
    virtual float Progress() const = 0;  // the part done, 0 to 1 and sometimes beyond
};

// Whoever holds a task keeps it alive; a started one lives until its end.
class ITask : public IProgress, public std::enable_shared_from_this<ITask> {
public:
    using Handler = std::function<void(TaskEnding)>;

    virtual TaskState State() const = 0;
    // Seconds; a negative time-out means none. The handler also hears a task that ends inside its own start.
    std::shared_ptr<ITask> Start(Handler done, float timeout) {
        Done.Add(std::move(done));
        return Start(timeout);
    }
    virtual std::shared_ptr<ITask> Start(float timeout) = 0;
    virtual void Cancel() = 0;
    void Cancel(Handler done) {
        Done.Add(std::move(done));
        Cancel();
    }
    // Does all the work within the call, without letting frames pass.
    virtual TaskEnding Handle() = 0;
    virtual float StartTime() const = 0;
    virtual std::string Name() const = 0;
    virtual void SetName(std::string name) = 0;

    Event<TaskEnding> Done;

protected:
    // For what a task starts, and what must keep it alive.
    template <class T>
    static std::shared_ptr<T> Shared(T* task) {
        return {task->shared_from_this(), task};
    }
};

// One that makes something.
template <class T>
class ITaskOf : public virtual ITask {
public:
    virtual const T& Result() const = 0;
    Event<T> ResultSet;
};

// What tasks have in common: state, name, start and progress.
class BaseTask : public virtual ITask {
public:
    TaskState State() const override { return state_; }
    float StartTime() const override { return startTime_; }
    std::string Name() const override { return name_; }
    void SetName(std::string name) override { name_ = std::move(name); }
    float Progress() const override { return progress_; }

protected:
    virtual void InvokeDone(TaskEnding ending) {
        state_ = TaskState::Done;
        Done.Raise(ending);
    }

    TaskState state_ = TaskState::Ready;
    float startTime_ = 0, progress_ = 0;
    std::string name_;
};

}  // namespace framework

NAMES(framework::TaskState, Ready, Started, Paused, Done)
NAMES(framework::TaskEnding, Cancelled, Timeout, Done, Exception)
