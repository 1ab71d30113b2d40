#include "core/tasks/coroutine_task.h"

#include "core/logging/core_logger.h"

namespace framework {

TaskEnding HandleNow(Routine work, const std::string& name, double deadline) {
    const auto giveUp = std::chrono::steady_clock::now() + std::chrono::seconds(10);
    while (work.Step()) {
        if (Time::Real() > deadline) return TaskEnding::Timeout;
        if (std::chrono::steady_clock::now() < giveUp) continue;
        CoreLogger::LogError(LoggerModules::Tasks, "task [{0}] cannot end within one frame", name);
        return TaskEnding::Timeout;
    }
    return TaskEnding::Done;
}

CoroutineTask::CoroutineTask(ICoroutineFactory& factory, EnumerableAction::Pointer action) : CoroutineTask(factory) { Init(std::move(action)); }

void CoroutineTask::Init(EnumerableAction::Pointer action) {
    action_ = std::move(action);
    if (action_) name_ = action_->Name();
}

std::shared_ptr<ITask> CoroutineTask::Start(float timeout) {
    const auto self = Shared(this);
    state_ = TaskState::Started;
    startTime_ = Time::Now();
    if (timeout > 0) timeout_ = startTime_ + timeout;
    stepping_ = factory_.StartCoroutine([self] { return Controller(self); });
    return self;
}

void CoroutineTask::End(TaskEnding ending) {
    doneTime_ = Time::Now();
    InvokeDone(ending);
}

// False when an error has ended the task.
bool CoroutineTask::StepWork(Routine& run) {
    const bool first = iterations_ == 0;
    const int step = iterations_;
    if (first) iterations_ = 1;
    try {
        if (first) {
            Debugger::Assert(action_ != nullptr, "");
            run = action_->Run();
        }
        if (!run.Step()) run = Routine();
        return true;
    } catch (const std::exception& error) {
        if (exceptionHandling == ExceptionHandling::Raise) throw;
        const auto log = [&](const std::string& text) {
            if (exceptionHandling == ExceptionHandling::Ignore) CoreLogger::LogNotice(LoggerModules::Tasks, "{}", text);
            else CoreLogger::LogError(LoggerModules::Tasks, "{}", text);
        };
        if (first) log(fmt::format("exception raised by task [{0}]: {1})\nStack:\n{2}", name_, error.what(), ""));
        else log(fmt::format("exception raised by task [{0}] during iteration #{2}: {1}, {3})", name_, error.what(), step, ""));
        End(TaskEnding::Exception);
        return false;
    }
}

Routine CoroutineTask::Controller(std::shared_ptr<CoroutineTask> self) {
    Routine run;
    if (!self->StepWork(run)) co_return;
    for (;;) {
        if (!run) {
            self->End(TaskEnding::Done);
            co_return;
        }
        ++self->iterations_;
        if (Time::Now() > self->timeout_) {
            self->End(TaskEnding::Timeout);
            co_return;
        }
        if (self->cancelRequested_) {
            self->End(TaskEnding::Cancelled);
            co_return;
        }
        Debugger::Assert(self->state_ != TaskState::Done, "task should have stopped already!");
        if (self->state_ == TaskState::Paused) {
            co_await NextFrame{};
            continue;
        }
        co_await Routine::Wait(run.Current());
        if (!self->StepWork(run)) co_return;
    }
}

TaskEnding CoroutineTask::Handle() {
    startTime_ = static_cast<float>(Time::Real());
    if (!action_) return TaskEnding::Done;
    const TaskEnding ending = HandleNow(action_->Run(), name_, timeout_);
    doneTime_ = static_cast<float>(Time::Real());
    return ending;
}

float CoroutineTask::Progress() const { return action_ ? action_->EstimateProgress(iterations_) : 0; }

std::string CoroutineTask::ToString() const { return fmt::format("[Task: Routine={0}, State={1}]", action_ ? action_->Name() : "", NameOf(state_)); }

}  // namespace framework
