// Starts and ends a scene in order: it holds the scene back until all entry steps are done, says that it has started, and
// runs all exit steps before the scene is unloaded.
#pragma once

#include "core/containers/dictionaries.h"
#include "core/tasks/task_factory.h"
#include "kernel/services/asset_manager.h"
#include "kernel/services/i_scene_controller.h"
#include "platform/phone/back_button.h"

namespace framework {

class ISceneEntry {
public:
    virtual ~ISceneEntry() = default;
    virtual bool Done() const = 0;
};

class ISceneExit {
public:
    virtual ~ISceneExit() = default;
    virtual RoutineFactory ExitSequence() = 0;
};

// Serves resources by name.
class IResourceLibrary {
public:
    virtual ~IResourceLibrary() = default;
    template <class T>
    std::shared_ptr<T> GetResource(const std::string& name) {
        return std::static_pointer_cast<T>(Find(typeid(T), name));
    }

protected:
    virtual std::shared_ptr<void> Find(const std::type_info& type, const std::string& name) = 0;
    friend class SceneController;
};

class SceneController : public TaskFactory, public ISceneController, public IResourceLibrary, public IBackButtonListener {
public:
    bool handleBackButton = true;
    std::string sceneName;  // empty: the level's
    static void Describe(auto& type) {
        type.template Base<TaskFactory>();
        FIELDS(type, handleBackButton, sceneName);
    }

    // Of the scene, or the application when it has none.
    static ISceneController* Current();

    Event<> SceneStarted;
    bool ReadyToRun() const { return readyToRun_; }
    bool AddEntry(Ref<ISceneEntry> entry);

    std::string SceneName() const override;
    IDispatcher& Dispatcher() override { return *this; }
    bool AddExit(Ref<ISceneExit> sceneExit) override;
    void PrepareToUnload() override;
    bool ReadyToUnload() const override { return readyToUnload_; }
    void OnSceneClosing() override;
    ITaskFactory& GetTaskFactory() override { return *this; }
    ICoroutineFactory& GetCoroutineFactory() override { return *this; }

    void SubscribeToBackButtonEvent() override;
    void UnSubscribeFromBackButtonEvent() override;
    bool HandleBackButtonPress() override;

    void OnCreated() override;
    void OnStart() override { StartRoutine(Begin(), "begin"); }
    void OnDestroyed() override;

private:
    Routine Begin();
    Routine Terminate();
    std::shared_ptr<void> Find(const std::type_info& type, const std::string& name) override;

    std::vector<Ref<ISceneEntry>> pendingEntries_;
    std::vector<Ref<ISceneExit>> pendingExits_;
    std::vector<Ref<IResourceLibrary>> libraries_;
    bool readyToUnload_ = false, readyToRun_ = false, inEntry_ = false, inExit_ = false;
};

// Entry and exit steps that are components; those below set `done_` when their work has ended.
class SceneEntry : public Component, public ISceneEntry {
public:
    bool Done() const override { return done_; }

protected:
    bool done_ = false;
};

class SceneExit : public Component, public ISceneExit {
public:
    RoutineFactory ExitSequence() override {
        return [self = Ref<SceneExit>(this)] { return self->Sequence(); };
    }

protected:
    virtual void OnActivate() {}
    virtual Routine Sequence();
    bool active_ = false, done_ = false;
};

// Loads resources before the scene starts and keeps them at hand.
class AssetPreloader : public SceneEntry, public IResourceLibrary {
public:
    std::vector<std::string> resourceNames;
    static void Describe(auto& type) { FIELDS(type, resourceNames); }
    void OnStart() override;

private:
    std::shared_ptr<void> Find(const std::type_info& type, const std::string& name) override;
    DefaultingDictionary<std::string, std::shared_ptr<AnyResource>> resources_;
};

}  // namespace framework
