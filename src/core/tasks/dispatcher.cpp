#include "core/tasks/dispatcher.h"

#include "core/logging/core_logger.h"

namespace framework {

static PerRun<Ref<CoroutineFactory>> instance;

Routine BehaviourDispatcher::Loop() {
    CoreLogger::LogDebug(LoggerModules::Tasks, "dispatcher {0} starting up!", object->Name());
    for (;;) {
        Pass();
        co_await NextFrame{};
    }
}

void BehaviourDispatcher::Pass() {
    for (int taken = 0; !news_.empty() && (actionsPerIteration < 0 || taken < actionsPerIteration); ++taken) {
        waiting_.push_back(std::move(news_.front()));
        news_.pop_front();
    }
    for (size_t i = 0; i < waiting_.size(); ++i) {
        if (--waiting_[i].delay > 0) continue;
        try {
            waiting_[i].action();
        } catch (const std::exception& error) {
            CoreLogger::LogError(LoggerModules::Tasks, "Error in Dispatcher Action: {0}\n Stack Trace:{1}", error.what(), "");
        }
    }
    std::erase_if(waiting_, [](const Entry& entry) { return entry.delay <= 0; });
}

void BehaviourDispatcher::OnDestroyed() { CoreLogger::LogDebug(LoggerModules::Tasks, "dispatcher {0} going down", object->Name()); }

void CoroutineFactory::OnCreated() {
    if (!*instance) *instance = this;
}

Ref<CoroutineFactory> CoroutineFactory::Instance() {
    if (!*instance) {
        const Ref<Object> holder = Object::Create("CoroutineFactory");
        holder->KeepAcrossLevels();
        *instance = holder->Add<CoroutineFactory>();
    }
    return *instance;
}

RoutineHandle CoroutineFactory::StartCoroutine(RoutineFactory factory) {
    Debugger::Assert(static_cast<bool>(factory), "serialAction parameter cannot be null!");
    return StartRoutine(factory());
}

RoutineHandle CoroutineFactory::StartCoroutine(EnumerableAction::Pointer action) {
    Debugger::Assert(action != nullptr, "serialAction parameter cannot be null!");
    return StartRoutine(action->Run());
}

static Routine Both(RoutineHandle first, RoutineHandle second) {
    co_await first;
    co_await second;
}

RoutineHandle CoroutineFactory::Concat(RoutineHandle first, RoutineHandle second) { return StartRoutine(Both(first, second)); }

static Routine WaitUntil(std::function<bool()> predicate, double until) {
    while (!predicate() && !(until >= 0 && Time::Real() >= until)) co_await NextFrame{};
}

RoutineHandle CoroutineFactory::StartWait(std::function<bool()> predicate) { return StartRoutine(WaitUntil(std::move(predicate), -1)); }
RoutineHandle CoroutineFactory::StartWait(std::function<bool()> predicate, float timeout) {
    return StartRoutine(WaitUntil(std::move(predicate), timeout < 0 ? -1 : Time::Real() + timeout));
}

RoutineHandle CoroutineFactory::StartWait(std::shared_ptr<ITask> task, float timeout) {
    const auto ended = std::make_shared<bool>(false);
    const RoutineHandle wait = StartWait([ended] { return *ended; });
    task->Start([ended](TaskEnding) { *ended = true; }, timeout);
    return wait;
}

RoutineHandle CoroutineFactory::Wait(std::shared_ptr<ITask> task) {
    return StartWait([task] { return task->State() == TaskState::Done; });
}
RoutineHandle CoroutineFactory::Wait(std::shared_ptr<ITask> task, float timeout) {
    return StartWait([task] { return task->State() == TaskState::Done; }, timeout);
}

}  // namespace framework
