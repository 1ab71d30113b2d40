#include "kernel/app/module.h"

#include <algorithm>

#include "core/logging/core_logger.h"

namespace framework {

constexpr int App = LoggerModules::GameApplication;

TaskPointer Module::GetInitializer(ModuleContainer& container) {
    moduleContainer_ = &container;
    serviceResolver_ = &container.GetServiceResolver();
    return FromEnumerableAction([this] { return ModuleInitializer(); });
}

ModuleContainer::ModuleContainer(TaskFactory& taskFactory, ServiceResolver& resolver) : taskFactory_(taskFactory), resolver_(resolver) {
    for (const Ref<IModule>& module : taskFactory.object->AllBelow<IModule>()) {
        const std::type_info& type = typeid(*module);
        if (Find(type)) {
            CoreLogger::LogWarning(App, "there is more than one module {0}; only the first is used", SimpleName(type));
            continue;
        }
        auto entry = std::make_unique<Entry>();
        entry->type = type;
        entry->name = SimpleName(type);
        entry->module = module.Get();
        entry->component = dynamic_cast<void*>(module.Get());
        entries_.push_back(std::move(entry));
    }
}

ModuleContainer::Entry* ModuleContainer::Find(std::type_index type) {
    for (const auto& entry : entries_)
        if (entry->type == type) return entry.get();
    return nullptr;
}

std::vector<ModuleContainer::Entry*> ModuleContainer::Ready() {
    std::vector<Entry*> ready;
    for (const auto& entry : entries_)
        if (entry->state == State::Ready) ready.push_back(entry.get());
    std::ranges::sort(ready, {}, &Entry::order);
    return ready;
}

std::vector<IModule*> ModuleContainer::Modules() const {
    std::vector<IModule*> modules;
    for (const Entry* entry : const_cast<ModuleContainer*>(this)->Ready()) modules.push_back(entry->module);
    return modules;
}

// Gets the module's initialiser; false if it has none.
bool ModuleContainer::Take(Entry& entry) {
    entry.task = entry.module->GetInitializer(*this);
    entry.state = entry.task ? State::Busy : State::Failed;
    return entry.task != nullptr;
}

void ModuleContainer::End(Entry& entry, TaskEnding ending) {
    const bool good = TaskEndingExtensions::IsOk(ending);
    entry.state = good ? State::Ready : State::Failed;
    if (good) entry.order = ready_++;
}

void ModuleContainer::Init(int fromStage, int toStage) {
    CoreLogger::LogDebug(App, "requested blocking initialization of modules stages {0} to {1}", fromStage, toStage);
    for (const auto& entry : entries_) {
        if (entry->state != State::Available || entry->module->Stage() < fromStage || entry->module->Stage() > toStage) continue;
        CoreLogger::LogDebug(App, "located module {0}", entry->name);
        if (!Take(*entry)) {
            CoreLogger::LogError(App, "failed to retrieve initializer for module {0}", entry->name);
            continue;
        }
        const TaskEnding ending = entry->task->Handle();
        if (TaskEndingExtensions::IsOk(ending)) CoreLogger::LogDebug(App, "successfully initialized module {0}", entry->name);
        else CoreLogger::LogDebug(App, "failed to initalize module {0}: {1}", entry->name, NameOf(ending));
        End(*entry, ending);
    }
}

void ModuleContainer::Init(int fromStage, int toStage, std::function<void()> done) {
    const auto available = std::ranges::count_if(entries_, [](const auto& entry) { return entry->state == State::Available; });
    CoreLogger::LogDebug(App, "requesgted non blocking initialization of modules stages {0} to {1}; total available: {2}", fromStage, toStage,
                         available);
    std::vector<TaskPointer> batch;
    const auto remaining = std::make_shared<int>(0);
    for (const auto& owned : entries_) {
        Entry* const entry = owned.get();
        if (entry->module->Stage() < fromStage || entry->module->Stage() > toStage) continue;
        if (entry->state == State::Busy) {  // somebody asked for it earlier: the batch waits for the same task
            batch.push_back(taskFactory_.FromEnumerableAction(
                [task = entry->task] { return EnumerableAction::WaitForPredicate([task] { return task->State() == TaskState::Done; }); }));
            continue;
        }
        if (entry->state != State::Available) continue;
        if (!Take(*entry)) {
            CoreLogger::LogError(App, "failed to retrieve initializer for module {0}", entry->name);
            continue;
        }
        ++*remaining;
        CoreLogger::LogDebug(App, "located module {0} - starting init", entry->name);
        entry->task->Done.Add([this, entry, remaining](TaskEnding ending) {
            --*remaining;
            const std::string_view how = TaskEndingExtensions::IsOk(ending) ? "successfully done" : "failed";
            const std::string_view name = entry->name, end = NameOf(ending);
            CoreLogger::LogDebug(App, "{3} with module {0} ({1}); {2} modules remaining", name, end, *remaining, how);
            End(*entry, ending);
        });
        batch.push_back(entry->task);
    }
    taskFactory_.Parallelize(std::move(batch))->Start([done](TaskEnding) { done(); }, -1);
}

void ModuleContainer::Start() {
    if (started_) {
        CoreLogger::LogWarning(App, "Start called twice!");
        return;
    }
    for (Entry* const entry : Ready()) {
        CoreLogger::LogDebug(App, "starting module {0}", entry->name);
        try {
            entry->module->StartModule();
        } catch (const std::exception& error) { CoreLogger::LogError(App, "failed to initialize module {0}:{1}", entry->name, error.what()); }
    }
    started_ = true;
}

void ModuleContainer::Stop() {
    if (!started_ || stopped_) {
        CoreLogger::LogWarning(App, "{}", started_ ? "Stop called twice!" : "Stop called before Start!");
        return;
    }
    for (Entry* const entry : Ready()) {
        CoreLogger::LogDebug(App, "stopping and terminating module {0}", entry->name);
        entry->module->StopModule();
        entry->module->Terminate();
    }
    stopped_ = true;
}

ModuleContainer::Entry ModuleContainer::FindNow(std::type_index type) {
    Entry* const entry = Find(type);
    if (!entry || entry->state == State::Failed) return {};
    if (entry->state == State::Busy) {
        CoreLogger::LogError(App, "module {0} is initializing and cannot be retrieved at the moment", entry->name);
        return {};
    }
    if (entry->state == State::Available) {
        if (!Take(*entry)) {
            CoreLogger::LogDebug(App, "unable to retrieve initializer for module {0} failed", entry->name);
            return {};
        }
        const TaskEnding ending = entry->task->Handle();
        End(*entry, ending);
        if (entry->state == State::Failed) {
            CoreLogger::LogDebug(App, "failed to initialize module {0}", entry->name);
            return {};
        }
        CoreLogger::LogDebug(App, "successfully initialized module {0}", entry->name);
        if (started_) {
            entry->module->StartModule();
            CoreLogger::LogDebug(App, "starting module {0}", entry->name);
        }
    }
    return *entry;
}

void ModuleContainer::FindLater(std::type_index type, std::function<void(TaskEnding, Entry*)> handler) {
    Entry* const entry = Find(type);
    if (!entry || entry->state == State::Failed) return handler(TaskEnding::Cancelled, nullptr);
    if (entry->state == State::Ready) return handler(TaskEnding::Done, entry);
    if (entry->state == State::Busy) {
        entry->task->Done.Add([handler, entry](TaskEnding ending) { handler(ending, entry); });
        return;
    }
    if (!Take(*entry)) {
        CoreLogger::LogDebug(App, "unable to retrieve initializer for module {0} failed", entry->name);
        return handler(TaskEnding::Cancelled, nullptr);
    }
    entry->task->Start(
        [this, entry, handler](TaskEnding ending) {
            End(*entry, ending);
            const bool good = entry->state == State::Ready;
            CoreLogger::LogDebug(App, "{1} module {0}", entry->name, good ? "successfully initialized" : "failed to initialize");
            handler(ending, good ? entry : nullptr);
            if (!good || !started_) return;
            entry->module->StartModule();
            CoreLogger::LogDebug(App, "starting module {0}", entry->name);
        },
        -1);
}

}  // namespace framework
