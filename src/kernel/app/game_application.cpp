#include "kernel/app/game_application.h"

#include "core/logging/server_logger_provider.h"
#include "core/tasks/controller_task.h"
#include "engine/device.h"
#include "engine/template.h"
#include "kernel/services/engine_scene_manager.h"
#include "platform/social/realtime_multiplayer.h"

namespace framework {

namespace {
const Registered<GameApplication> registered;
constexpr int App = LoggerModules::GameApplication;

struct State {
    bool earlyAccess = true, initInProgress = false;
    Ref<GameApplication> instance;
    Event<> initDone;
};
PerRun<State> state;

// The configuration documents as a service of their own.
class ConfigurationServiceAdaptor : public NullService, public IConfigurationService {
public:
    DataElement::Pointer GetConfiguration(const std::string& id) override { return GameApplication::GetConfiguration(id); }
};

// The log server may come before the application.
std::optional<ServerAddress> LogServer() {
    const DataElement::Pointer document = GameApplication::GetConfiguration("serverLogger");
    if (document->IsNull()) return std::nullopt;
    return ServerAddress{TextOf(document->At("ip")), IntOf(document->At("port"))};
}
const ServerLoggerProvider::Configuration logServer{LogServer};

}  // namespace

GameApplication::GameApplication()
    : defaultScenes_(std::make_unique<EngineSceneManager>()), sceneManager_(defaultScenes_.get()), serviceResolver_(*this, App) {
    RegisterServices();
}

GameApplication::~GameApplication() {
    if (state.Made() && state->instance.IsOf(*this)) state->initInProgress = false;
}

void GameApplication::RegisterServices() {
    serviceResolver_.AddServices<ISceneManager, IAssetManager, ILocalNotificationServices, IGeneralDialogService, IConfigurationService,
                                 IModalityManager, IRealtimeMultiplayerService, IBackButtonService>();
    serviceResolver_.AddProvider<EngineSceneManager, ISceneManager>([] { return std::make_shared<EngineSceneManager>(); });
    serviceResolver_.AddProvider<EngineAssetManager, IAssetManager>([] { return std::make_shared<EngineAssetManager>(); });
    serviceResolver_.AddProvider<NullBackButtonService, IBackButtonService>([] { return std::make_shared<NullBackButtonService>(); });
    serviceResolver_.AddProvider<NullGeneralDialogService, IGeneralDialogService>([] { return std::make_shared<NullGeneralDialogService>(); });
    serviceResolver_.AddProvider<NullModalityManager, IModalityManager>([] { return std::make_shared<NullModalityManager>(); });
    serviceResolver_.AddProvider<ConfigurationServiceAdaptor, IConfigurationService>([] { return std::make_shared<ConfigurationServiceAdaptor>(); });
}

Ref<GameApplication> GameApplication::Instance() {
    if (state->earlyAccess) CoreLogger::LogWarning(App, "early access to application singleton - consider revising!");
    return state->instance;
}

Ref<GameApplication> GameApplication::Published() { return state->instance; }

Event<>& GameApplication::InitDone() { return state->initDone; }

void GameApplication::OnCreated() {
    BehaviourDispatcher::OnCreated();
    LoggerModules::Register();
    const bool debug = Device::Development();
    Log::Info("Setting Herix logging mode : Is logging enabled - {}", debug ? "True" : "False");
    Log::OnlyProblems(!debug);
    gameModules_ = std::make_unique<ModuleContainer>(*this, serviceResolver_);
    ControllerTask::SetDefaultFactory([self = Ref<GameApplication>(this)]() -> ITaskFactory* { return self.Get(); });
}

Ref<GameApplication> GameApplication::CreateOrGet() {
    state->instance = Object::FindAny<GameApplication>();
    if (state->instance) {
        CoreLogger::LogDebug("an instance of GameApplication has miraculously appeared...");
        return state->instance;
    }
    constexpr const char* name = "Vellmor_Application";
    const std::shared_ptr<Template> made = LoadFrameworkResource<Template>(name);
    if (!made) {
        Log::Error("Unable to load {0}.tpl - creating object with defaults", name);
        const Ref<Object> holder = Object::Create(name);
        holder->KeepAcrossLevels();
        return holder->Add<GameApplication>();
    }
    const Ref<Object> holder = made->Make();
    holder->KeepAcrossLevels();
    return holder->Get<GameApplication>();
}

Ref<GameApplication> GameApplication::CreateInstanceSync() {
    if (state->instance) {
        CoreLogger::LogError("calling GameApplication sync init while in async init - this is a serious error, unless in a special debug mode!!");
        return state->instance;
    }
    CoreLogger::LogDebug("creating GameApplication instance synchronously");
    const Ref<GameApplication> made = CreateOrGet();
    if (!made) {
        CoreLogger::LogCritical("unable to obtain kernel instance!");
        return nullptr;
    }
    if (made->AllowSynchronousCreation) {
        made->Init(true).RunToEnd();
        return made;
    }
    if (made->synchronousCreationFallbackScene.empty()) CoreLogger::LogCritical("synchrnous creation not allowed in this Game!!!");
    else {
        CoreLogger::LogDebug(0, "synchronous creation not allowed in this game - reverting to scene {0}", made->synchronousCreationFallbackScene);
        made->object->Destroy();
    }
    return nullptr;
}

// The start-up

Routine GameApplication::Init(bool block) {
    if (state->initInProgress) {
        CoreLogger::LogError(App, "attempt to initialize kernel while already doing so!");
        co_return;
    }
    Engine::SetTargetFrameRate(targetFrameRate);
    state->instance = this;
    state->initInProgress = true;
    TaskQueue& queue = *object->GetOrAdd<TaskQueue>();
    queue.SetActive(false);
    const auto queueDone = std::make_shared<bool>(false);
    FillQueue(queue, block, queueDone);
    const float begin = Time::Now();
    queue.SetActive(true);
    if (block) {
        queue.HandleAll();
        gameModules_->Start();
        co_return;
    }
    while (!*queueDone) {
        if (Time::Now() - begin > initTimeout) CoreLogger::LogWarning(App, "timeout in creating GameApplication object");
        co_await NextFrame{};
    }
    gameModules_->Start();
    // The contexts start by themselves now. If something in them has failed, the log says so for as long as we wait.
    while (!ContextServicesInitDone) {
        if (Time::Now() - begin > initTimeout) CoreLogger::LogWarning(App, "timeout in creating GameApplication object");
        co_await NextFrame{};
    }
    state->initDone.Raise();
    CoreLogger::LogDebug(App, "GameApplication succesfully finished Init!");
}

void GameApplication::AddProviders() { serviceResolver_.AddProviders(object->AllBelow<IService>()); }

void GameApplication::FillQueue(TaskQueue& queue, bool block, const std::shared_ptr<bool>& done) {
    const auto told = [](const char* text) { return [text](TaskEnding ending) { CoreLogger::LogDebug(App, "{}: {}", text, NameOf(ending)); }; };
    queue.Enqueue([] {}, "Create Resolvers")->Done.Add(told("done creating module containers"));
    queue.Enqueue([this] { AddProviders(); }, "Add Service Providers to Service Resolver")->Done.Add(told("done finding service providers"));
    EnqueueServiceResolution(queue, &GameApplication::configurationService_, block);
    EnqueueServiceResolution(queue, &GameApplication::modalityManager_, block);
    EnqueueServiceResolution(queue, &GameApplication::backButtonService_, block);
    EnqueueServiceResolution(queue, &GameApplication::generalDialogService_, block);
    queue.Enqueue(&LoadLoggerConfig, "");
    EnqueueInitModules(queue, std::numeric_limits<int>::min(), -1, block);
    EnqueueServiceResolution(queue, &GameApplication::assetManager_, block);
    EnqueueServiceResolution(queue, &GameApplication::sceneManager_, block);
    EnqueueInitModules(queue, 0, 0, block);
    EnqueueInitModules(queue, 1, std::numeric_limits<int>::max(), block);
    queue.Enqueue(&LoadLoggerConfig, "");
    queue.Enqueue(
        [done] {
            state->earlyAccess = state->initInProgress = false;
            *done = true;
        },
        "");
}

template <class T>
void GameApplication::EnqueueServiceResolution(TaskQueue& queue, T* GameApplication::*place, bool block) {
    // A service that nobody provides keeps its default.
    if (block) {
        queue.Enqueue(
            [this, place] {
                if (T* const service = serviceResolver_.Get<T>()) this->*place = service;
            },
            "");
        return;
    }
    const auto found = std::make_shared<bool>(false);
    queue.Enqueue(
        [=, this] {
            serviceResolver_.Get<T>([=, this](TaskEnding, T* service) {
                if (service) this->*place = service;
                *found = true;
            });
        },
        "");
    const std::string name(NameOf<T>());
    queue.Parallelize([found] { return *found; }, -1, "find service " + name)->Done.Add([=, this](TaskEnding ending) {
        const T* const provider = this->*place;
        CoreLogger::LogDebug(App, "done preparing service {0}: {1}; provider is: {2}", name, NameOf(ending),
                             provider ? SimpleName(typeid(*provider)) : "null");
    });
}

void GameApplication::EnqueueInitModules(TaskQueue& queue, int fromStage, int toStage, bool block) {
    if (block) {
        queue.Enqueue([=, this] { gameModules_->Init(fromStage, toStage); }, "");
        return;
    }
    const auto done = std::make_shared<bool>(false);
    queue.Enqueue([=, this] { gameModules_->Init(fromStage, toStage, [done] { *done = true; }); }, "");
    queue.Parallelize([done] { return *done; }, -1, "");
}

void GameApplication::LoadLoggerConfig() {
    const DataElement::Pointer document = GetConfiguration("logger");
    if (document->IsNull()) return;
    const auto threshold = [](const DataElement::Pointer& word) { return CoreLogger::Severity::ParseSeverity(TextOf(word)); };
    const std::string defaultName(CoreLogger::DefaultModuleName);
    const int otherwise = document->ContainsKey(defaultName) ? threshold(document->At(defaultName)) : 0;
    CoreLogger::LogDebug("/////////////////////////// setting logger thresholds ////////////////////////");
    for (const std::string& name : CoreLogger::Modules()) CoreLogger::SetThreshold(name, otherwise);
    for (const auto& [name, word] : document->GetDataPairs()) CoreLogger::SetThreshold(name, threshold(word));
}

void GameApplication::PopupResultHandler(const ModalHandle&, const PopupResult& result) {
    CoreLogger::LogDebug(App, "received popup result handler: {0}", NameOf(result.Result));
}
void GameApplication::PopupHandleReceiver(const ModalHandle& popup) {
    CoreLogger::LogDebug(App, "received popup handle: {0}", popup ? popup->Name() : "");
}

// What the engine tells

void GameApplication::OnFocused(bool focused) {
    CoreLogger::LogInfo(App, "Game {1} focus at time: {0}", Time::Real(), focused ? "gained" : "lost");
    (focused ? events_.GainedFocus : events_.LostFocus).Raise();
}

void GameApplication::OnPaused(bool paused) {
    if (paused) {
        CoreLogger::LogInfo(App, "Game Paused at time {0}", Time::Real());
        pauseStart_ = Time::Real();
        events_.Paused.Raise();
        return;
    }
    const double passed = pauseStart_ < 0 ? 0 : Time::Real() - pauseStart_;
    CoreLogger::LogInfo(App, "Game Resumed at time {0}, after {1} seconds", Time::Real(), passed);
    pauseStart_ = -1;
    events_.Resumed.Raise(static_cast<float>(passed));
}

void GameApplication::OnQuit() {
    CoreLogger::LogInfo(App, "application quit!");
    events_.Quit.Raise();
}

}  // namespace framework
