// The one application object of a run. It is made from the framework's application template, which carries the services
// and modules; its start-up routine resolves the services and initialises the modules in stages on a task queue, then
// waits for the contexts and says so with `InitDone`.
#pragma once

#include <any>

#include "core/runtime/framework_resources.h"
#include "core/tasks/task_queue.h"
#include "kernel/app/module.h"
#include "kernel/services/asset_manager.h"
#include "kernel/services/general_dialog_data.h"
#include "kernel/services/i_scene_controller.h"
#include "kernel/services/i_scene_manager.h"
#include "platform/phone/back_button.h"
#include "platform/phone/notifications.h"

namespace framework {

// What the engine tells the application, for everybody who wants to know.
struct IApplicationEvents {
    Event<> GainedFocus, LostFocus, Paused, Quit;
    Event<float> Resumed;    // seconds spent paused
    Event<int> LevelLoaded;  // the level's number
};

class IConfigurationService : public virtual IService {
public:
    virtual DataElement::Pointer GetConfiguration(const std::string& id = "") = 0;
};

// How a pop-up of the publisher's ended.
enum class PopupEndResult { Unknown, Fail, ContentConsumed, Close, NoContent };
struct PopupResult {
    PopupEndResult Result = PopupEndResult::Unknown;
    std::any Payload;
};

class GameApplication : public TaskFactory, public ISceneController {
public:
    float initTimeout = 20;  // after so many seconds the start-up warns at every step
    bool AllowSynchronousCreation = true;
    std::string synchronousCreationFallbackScene;
    int targetFrameRate = 30;
    static void Describe(auto& type) {
        type.template Base<TaskFactory>();
        FIELDS(type, initTimeout, AllowSynchronousCreation, synchronousCreationFallbackScene, targetFrameRate);
    }

    GameApplication();
    ~GameApplication() override;

    // The published application; reads during the start-up warn.
    static Ref<GameApplication> Instance();
    static Ref<GameApplication> Published();  // the same without a word, for those who ask early
    static Ref<GameApplication> CreateOrGet();
    // Everything within the call; none if this game does not allow it.
    static Ref<GameApplication> CreateInstanceSync();
    // Raised when the start-up has finished.
    static Event<>& InitDone();

    // The start-up. Blocking: all of it within the first step, without waiting for the contexts.
    Routine Init(bool block);
    bool ContextServicesInitDone = false;  // set by the last step of the contexts' start

    IAssetManager& GetAssetManager() const { return *assetManager_; }
    ILocalNotificationServices& GetNotificationServices() { return notificationServices_; }
    ISceneManager& GetSceneManager() const { return *sceneManager_; }
    IGeneralDialogService& GetGeneralDialog() const { return *generalDialogService_; }
    IBackButtonService& GetBackButtonService() const {
        if (backButton_) return *backButton_;
        return *backButtonService_;
    }
    void SetBackButtonService(BackButtonService& service) { backButton_ = &service; }  // for as long as it lives
    IModalityManager& GetModalityManager() const { return *modalityManager_; }
    IConfigurationService* GetConfigurationService() const { return configurationService_; }  // none before the start has found it
    IApplicationEvents& ApplicationEvents() { return events_; }
    ServiceResolver& GetServiceResolver() { return serviceResolver_; }
    ModuleContainer& GetModuleContainer() { return *gameModules_; }
    static DataElement::Pointer GetConfiguration(const std::string& id = "") { return FrameworkResources::GetConfiguration(id); }
    template <class T>
    static std::shared_ptr<T> LoadFrameworkResource(const std::string& name) {
        return FrameworkResources::Load<T>(name);
    }
    template <class T>
    Ref<T> GetComponent() const {
        return object->Get<T>();
    }

    // For who has to name somebody that hears of a pop-up, and wants nobody to: they only write it down.
    static void PopupResultHandler(const ModalHandle& popup, const PopupResult& result);
    static void PopupHandleReceiver(const ModalHandle& popup);

    // As the controller of scenes that have none
    std::string SceneName() const override { return "<Unknown>"; }
    IDispatcher& Dispatcher() override { return *this; }
    bool AddExit(Ref<ISceneExit>) override { return false; }
    void PrepareToUnload() override {}
    bool ReadyToUnload() const override { return true; }
    void OnSceneClosing() override {}
    ITaskFactory& GetTaskFactory() override { return *this; }
    ICoroutineFactory& GetCoroutineFactory() override { return *this; }

    void OnCreated() override;
    void OnLevelLoaded(int index) override { events_.LevelLoaded.Raise(index); }
    void OnPaused(bool paused) override;
    void OnFocused(bool focused) override;
    void OnQuit() override;

private:
    void RegisterServices();
    void FillQueue(TaskQueue& queue, bool block, const std::shared_ptr<bool>& done);
    void AddProviders();
    template <class T>
    void EnqueueServiceResolution(TaskQueue& queue, T* GameApplication::*place, bool block);
    void EnqueueInitModules(TaskQueue& queue, int fromStage, int toStage, bool block);
    static void LoadLoggerConfig();

    EngineAssetManager defaultAssets_;
    NullGeneralDialogService defaultDialog_;
    NullBackButtonService defaultBackButton_;
    NullModalityManager defaultModality_;
    std::unique_ptr<ISceneManager> defaultScenes_;
    NullNotifications notificationServices_;
    IAssetManager* assetManager_ = &defaultAssets_;
    ISceneManager* sceneManager_;
    IGeneralDialogService* generalDialogService_ = &defaultDialog_;
    IBackButtonService* backButtonService_ = &defaultBackButton_;
    Ref<BackButtonService> backButton_;
    IModalityManager* modalityManager_ = &defaultModality_;
    IConfigurationService* configurationService_ = nullptr;
    IApplicationEvents events_;
    ServiceResolver serviceResolver_;
    std::unique_ptr<ModuleContainer> gameModules_;
    double pauseStart_ = -1;
};

using IGameApplication = GameApplication;

}  // namespace framework

NAMES(framework::PopupEndResult, Unknown, Fail, ContentConsumed, Close, NoContent)
