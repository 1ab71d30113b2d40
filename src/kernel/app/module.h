// Modules are parts of the application that are initialised in stages before the game runs and then started together.
#pragma once

#include "core/services/service_resolver.h"

namespace framework {

class ModuleContainer;
using IModuleContainer = ModuleContainer;

class IModule {
public:
    virtual ~IModule() = default;
    virtual TaskPointer GetInitializer(ModuleContainer& container) = 0;
    virtual void StartModule() {}
    virtual void StopModule() {}
    virtual void Terminate() {}
    virtual void UpdateModule(float /*timeDelta*/) {}
    virtual int Stage() const = 0;
};

// The base of most modules: a component with an initialisation over several frames.
class Module : public TaskFactory, public IModule {
public:
    int loadingStage = 0;
    static void Describe(auto& type) {
        type.template Base<TaskFactory>();
        FIELDS(type, loadingStage);
    }
    TaskPointer GetInitializer(ModuleContainer& container) final;
    int Stage() const override { return loadingStage; }

protected:
    virtual Routine ModuleInitializer() = 0;
    ModuleContainer* moduleContainer_ = nullptr;
    ServiceResolver* serviceResolver_ = nullptr;
};

// Holds the modules below the application, one of each class, and hands them out by exactly that class.
class ModuleContainer {
public:
    ModuleContainer(TaskFactory& taskFactory, ServiceResolver& resolver);

    // All modules of these stages, one after another within the call, or side by side over several frames.
    void Init(int fromStage, int toStage);
    void Init(int fromStage, int toStage, std::function<void()> done);
    void Start();
    void Stop();

    // One that no batch has reached yet is initialised now. None if it failed or is busy.
    template <class T>
    T* Get() {
        return static_cast<T*>(FindNow(typeid(T)).component);
    }
    template <class T>
    void Get(std::function<void(TaskEnding, T*)> handler) {
        FindLater(typeid(T), [handler](TaskEnding ending, Entry* entry) { handler(ending, entry ? static_cast<T*>(entry->component) : nullptr); });
    }

    ServiceResolver& GetServiceResolver() const { return resolver_; }
    ITaskFactory& GetTaskFactory() const { return taskFactory_; }
    std::vector<IModule*> Modules() const;

private:
    enum class State { Available, Busy, Ready, Failed };
    struct Entry {
        std::type_index type = typeid(void);
        std::string_view name;
        IModule* module = nullptr;
        void* component = nullptr;  // the whole object
        State state = State::Available;
        int order = 0;  // in which they became ready
        TaskPointer task;
    };
    Entry* Find(std::type_index type);
    Entry FindNow(std::type_index type);
    void FindLater(std::type_index type, std::function<void(TaskEnding, Entry*)> handler);
    bool Take(Entry& entry);
    void End(Entry& entry, TaskEnding ending);
    std::vector<Entry*> Ready();

    framework::TaskFactory& taskFactory_;
    ServiceResolver& resolver_;
    std::vector<std::unique_ptr<Entry>> entries_;
    bool started_ = false, stopped_ = false;
    int ready_ = 0;
};

}  // namespace framework
