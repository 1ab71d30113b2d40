#include "scenes/scenemanager/scene_manager.h"

#include "kernel/app/game_application.h"
#include "scenes/scenemanager/scene_transition.h"

namespace framework {

namespace {
const Registered<SceneManager> registered;
constexpr int SceneLog = LoggerModules::SceneManager;
}  // namespace

void SceneManager::SwitchScene(const std::string& newScene, const Actions& preloadActions) {
    std::string mapped = newScene;
    for (const StringPair& pair : sceneMapping)
        if (pair.First == newScene) mapped = pair.Second;
    CoreLogger::LogDebug(SceneLog, "requested scene {0} (mapped to {1})", newScene, mapped);
    SceneRequested.Raise(mapped);
    const auto loader = std::make_shared<SceneLoaderTask>(*this, mapped, defaultSceneTransition, preloadActions);
    loader->Start(
        [this, mapped](TaskEnding ending) {
            if (ending != TaskEnding::Done) return SceneLoadFailed.Raise(mapped);
            CoreLogger::LogDebug(SceneLog, "loaded scene {0}", mapped);
            SceneLoaded.Raise(mapped);
        },
        -1);
}

TaskPointer SceneManager::GetAdditiveLoader(const std::string& sceneName, SceneTransition* transition, const std::vector<Ref<Object>>&) {
    CoreLogger::LogWarning(0, "additive loading of scene {0} is an unsupported action", sceneName);
    return std::make_shared<SceneLoaderTask>(*this, sceneName, transition ? Ref<SceneTransition>(transition) : defaultSceneTransition, Actions());
}

std::string SceneManager::PendingLoad() const { return pendingLoad_ ? pendingLoad_->SceneName() : ""; }

void SceneManager::Hook(SceneTransition& transition) {
    const auto relay = [this](const char* what, Event<std::string>& event) {
        return [this, what, &event](SceneTransition*) {
            CoreLogger::LogInfo(SceneLog, "scene manager received {} event", what);
            ISceneController* const current = SceneController::Current();
            event.Raise(current ? current->SceneName() : "<unknown>");
        };
    };
    transition.StartTransitionOut.Add(relay("start transition out", TransitionOutStarted));
    transition.StartTransitionIn.Add(relay("start transition in", TransitionInStarted));
    transition.EndTransitionOut.Add(relay("end transition out", TransitionOutEnded));
    transition.EndTransitionIn.Add(relay("end transition in", TransitionInEnded));
}

// One after the other

ISceneLoaderTask::ISceneLoaderTask(SceneManager& manager, std::string sceneName, const char* what)
    : manager_(manager), sceneName_(std::move(sceneName)), what_(what) {
    name_ = what_ + ("loading scene " + sceneName_);
}

bool ISceneLoaderTask::TakesTurn() {
    previous_ = manager_.pendingLoad_;
    if (previous_ && previous_->sceneName_ == sceneName_ && previous_->State() != TaskState::Done) {
        CoreLogger::LogNotice(SceneLog, "{0}: pending request for the same scene ({1}); ending operation", name_, sceneName_);
        return false;
    }
    CoreLogger::LogDebug(SceneLog, "setting pending load to {0}{1}", what_, name_);
    manager_.pendingLoad_ = std::dynamic_pointer_cast<ISceneLoaderTask>(shared_from_this());
    return true;
}

Routine ISceneLoaderTask::WaitForPrevious() {
    const auto previous = std::exchange(previous_, nullptr);
    if (!previous) co_return;
    CoreLogger::LogNotice(SceneLog, "{0}: waiting on loader {1}...", name_, previous->name_);
    co_await GameApplication::Instance()->Wait(previous);
    CoreLogger::LogNotice(SceneLog, "{0}: waiting on loader {1} done!", name_, previous->name_);
}

void ISceneLoaderTask::EndsTurn() {
    if (manager_.pendingLoad_.get() != this) return;
    CoreLogger::LogDebug(SceneLog, "resetting pending load from {0} to null", name_);
    manager_.pendingLoad_.reset();
}

// One change

SceneLoaderTask::SceneLoaderTask(SceneManager& manager, std::string sceneName, Ref<SceneTransition> transition, ISceneManager::Actions preloadActions)
    : ISceneLoaderTask(manager, std::move(sceneName), ""), transition_(transition), preloadActions_(std::move(preloadActions)) {}

void SceneLoaderTask::Cancel() { CoreLogger::LogError(SceneLog, "cancel requested on loading of scene {0}, but is not supported!", sceneName_); }

void SceneLoaderTask::OnLevelLoaded() {
    CoreLogger::LogDebug(SceneLog, "requested scene {0} was loaded; loading took {1} seconds and {2} frames", sceneName_,
                         Time::Real() - levelLoadStart_, Time::Frame() - levelLoadStartFrame_);
    levelLoadStart_ = -1;
    levelLoadStartFrame_ = -1;
}

Routine SceneLoaderTask::Controller() {
    if (!TakesTurn()) co_return;
    IApplicationEvents& events = GameApplication::Instance()->ApplicationEvents();
    const std::weak_ptr<ITask> self = shared_from_this();
    const int listening = events.LevelLoaded.Add([self](int) {
        if (const auto living = std::dynamic_pointer_cast<SceneLoaderTask>(self.lock())) living->OnLevelLoaded();
    });
    co_await WaitForPrevious();
    co_await UnloadCurrent();

    levelLoadStart_ = Time::Real();
    levelLoadStartFrame_ = Time::Frame();
    for (const auto& action : preloadActions_) {
        if (manager_.asyncPreloading) co_await action->Run();
        else action->Run().RunToEnd();
    }
    std::shared_ptr<LevelLoading> loading;
    if (!manager_.asyncLoading) {
        loading = Levels::Load(sceneName_);
        progress_ = 1;
        CoreLogger::LogDebug(SceneLog, "Loading new scene {0} synchronously...", sceneName_);
        co_await EndOfFrame{};
        co_await EndOfFrame{};
    } else {
        CoreLogger::LogDebug(SceneLog, "Loading new scene {0} asynchronously...", sceneName_);
        loading = Levels::LoadSlowly(sceneName_);
    }
    while (!loading->Done()) co_await NextFrame{};
    events.LevelLoaded.Remove(listening);
    EndsTurn();
    if (loading->Failed()) InvokeDone(TaskEnding::Exception);
}

Routine SceneLoaderTask::UnloadCurrent() {
    const double begin = Time::Real();
    ISceneController* const controller = SceneController::Current();
    if (!controller) {
        CoreLogger::LogWarning(SceneLog, "Unable to find Vellmor Scene Controller!");
        co_return;
    }
    Component* const carrier = dynamic_cast<Component*>(controller);
    const Ref<Component> alive = carrier;
    if (transition_ && carrier) InjectTransition(*carrier->object);
    controller->PrepareToUnload();
    CoreLogger::LogInfo(SceneLog, "{0}: waiting for current scene {1} to be ready to unload", name_, controller->SceneName());
    while (alive && !controller->ReadyToUnload() && Time::Real() - begin <= manager_.sceneUnloadTimeout) co_await NextFrame{};
    if (!alive) co_return;
    CoreLogger::LogInfo(SceneLog, "scene {0} done - wait took {1} seconds", controller->SceneName(), Time::Real() - begin);
    controller->OnSceneClosing();
}

void SceneLoaderTask::InjectTransition(Object& controller) {
    CoreLogger::LogInfo(SceneLog, "injecting effect {0} into the scene", transition_->object->Name());
    const Ref<Object> copy = Object::Copy(*transition_->object, &controller);
    copy->KeepAcrossLevels();
    if (const Ref<SceneTransition> first = copy->GetBelow<SceneTransition>(true)) manager_.Hook(*first);
    for (const Ref<SceneTransition>& effect : copy->AllBelow<SceneTransition>(true))
        CoreLogger::LogInfo(SceneLog, "\tinjecting effect {0}", SimpleName(typeid(*effect)));
}

}  // namespace framework
