#include "core/tasks/controller_task.h"

#include "core/logging/core_logger.h"

namespace framework {

static PerRun<std::function<ITaskFactory*()>> findFactory;

void ControllerTask::SetDefaultFactory(std::function<ITaskFactory*()> find) { *findFactory = std::move(find); }

std::shared_ptr<ITask> ControllerTask::Start(float timeout) {
    const auto self = Shared(this);
    timeout_ = timeout;
    startTime_ = static_cast<float>(Time::Real());
    state_ = TaskState::Started;
    Starting.Raise();
    ITaskFactory* const factory = taskFactory_ ? taskFactory_ : *findFactory ? (*findFactory)() : nullptr;
    if (!factory) throw std::logic_error("there is no application yet to run \"" + name_ + "\"");
    factory->FromEnumerableAction([self] { return self->Controller(); })
        ->Start(
            [self](TaskEnding ending) {
                if (self->state_ != TaskState::Done) self->InvokeDone(ending);
            },
            timeout);
    return self;
}

TaskEnding ControllerTask::Handle() {
    const TaskEnding ending = HandleNow(Controller(), name_);
    InvokeDone(ending);
    return ending;
}

Routine AsyncOperationTask::Controller() {
    const double begin = Time::Real();
    startTime_ = static_cast<float>(begin);
    if (!operation_) operation_ = factory_();
    do {
        if (timeout_ >= 0 && Time::Real() - begin >= timeout_) {
            InvokeDone(TaskEnding::Timeout);
            co_return;
        }
        co_await NextFrame{};
    } while (!operation_->Done());
}

TaskEnding AsyncOperationTask::Handle() {
    startTime_ = static_cast<float>(Time::Real());
    if (!operation_) operation_ = factory_();
    if (operation_->Done()) return TaskEnding::Done;
    CoreLogger::LogError(LoggerModules::Tasks, "task [{0}] cannot end within one frame", name_);
    return TaskEnding::Timeout;
}

}  // namespace framework
