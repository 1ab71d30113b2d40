// The usual task: one action stepped once a frame, with a deadline in game time, cancellation, and a rule for errors.
#pragma once

#include "core/tasks/dispatcher.h"

namespace framework {

// What an error of the work does: it ends the task and is logged as an error or as a notice, or it goes on to the engine
// and the task reports no end.
enum class ExceptionHandling { ReportAsError, Ignore, Raise };

class CoroutineTask : public BaseTask {
public:
    CoroutineTask(ICoroutineFactory& factory, EnumerableAction::Pointer action);

    using ITask::Start;
    std::shared_ptr<ITask> Start(float timeout) override;
    // Seen after the work's next step; work that ends in that step has ended well.
    void Cancel() override { cancelRequested_ = true; }
    using ITask::Cancel;
    TaskEnding Handle() override;
    float Progress() const override;
    std::string ToString() const;

    const RoutineHandle& Stepping() const { return stepping_; }  // the routine that does its work, for who waits for its end
    float DoneTime() const { return doneTime_; }
    float WorkTime() const { return doneTime_ - startTime_; }

    ExceptionHandling exceptionHandling = ExceptionHandling::ReportAsError;

protected:
    // A subclass gives its action, and with it the name, once it has built it.
    explicit CoroutineTask(ICoroutineFactory& factory) : factory_(factory) { name_ = "[Unknown]"; }
    void Init(EnumerableAction::Pointer action);

private:
    // Holds its task for as long as it runs.
    static Routine Controller(std::shared_ptr<CoroutineTask> self);
    bool StepWork(Routine& run);
    void End(TaskEnding ending);

    ICoroutineFactory& factory_;
    EnumerableAction::Pointer action_;
    RoutineHandle stepping_;
    int iterations_ = 0;
    float timeout_ = std::numeric_limits<float>::max(), doneTime_ = 0;
    bool cancelRequested_ = false;
};

// Its subclass sets the result and tells of it.
template <class T>
class CoroutineTaskOf : public CoroutineTask, public ITaskOf<T> {
public:
    using CoroutineTask::CoroutineTask;
    const T& Result() const override { return result_; }

protected:
    void InvokeResultSet() { this->ResultSet.Raise(result_); }
    T result_{};
};

// Steps a routine to its end without letting frames pass. Work that waits for later frames would go on for ever: after
// some seconds, or at the given real time, it is given up.
TaskEnding HandleNow(Routine work, const std::string& name, double deadline = std::numeric_limits<double>::max());

}  // namespace framework

NAMES(framework::ExceptionHandling, ReportAsError, Ignore, Raise)
