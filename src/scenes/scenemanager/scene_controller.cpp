#include "scenes/scenemanager/scene_controller.h"

#include "kernel/app/game_application.h"

namespace framework {

namespace {
const Registered<SceneController, AssetPreloader> registered;
constexpr int SceneLog = LoggerModules::SceneManager;

struct State {
    std::vector<Ref<SceneController>> active;
    Ref<SceneController> current;
};
PerRun<State> state;

}  // namespace

ISceneController* SceneController::Current() {
    if (state->current) return state->current.Get();
    return GameApplication::Published().Get();
}

std::string SceneController::SceneName() const { return sceneName.empty() ? Levels::Name() : sceneName; }

void SceneController::OnCreated() {
    BehaviourDispatcher::OnCreated();
    std::erase_if(state->active, [](const Ref<SceneController>& other) { return !other; });
    if (!state->active.empty()) {
        const bool same = std::ranges::any_of(state->active, [&](const auto& other) { return other->SceneName() == SceneName(); });
        if (same) CoreLogger::LogWarning(SceneLog, "scene controller with name {0} already active!", SceneName());
        else CoreLogger::LogWarning(SceneLog, "scene controller {0} awakening while there are other active controllers!", SceneName());
    }
    state->active.push_back(this);
    CoreLogger::LogDebug(SceneLog, "scene controller for scene {0} awakening and setting itself current instead of {1}", SceneName(),
                         state->current ? state->current->SceneName() : "null");
    state->current = this;
}

void SceneController::OnDestroyed() {
    CoreLogger::LogDebug(SceneLog, "scene controller {0} going down!", SceneName());
    std::erase_if(state->active, [this](const Ref<SceneController>& other) { return !other || other == this; });
}

bool SceneController::AddEntry(Ref<ISceneEntry> entry) {
    if (!inEntry_) pendingEntries_.push_back(entry);
    return !inEntry_;
}

bool SceneController::AddExit(Ref<ISceneExit> sceneExit) {
    if (!inExit_) pendingExits_.push_back(sceneExit);
    return !inExit_;
}

Routine SceneController::Begin() {
    const double begin = Time::Real();
    const int64_t frame = Time::Frame();
    std::vector<Ref<ISceneEntry>> entries = object->AllBelow<ISceneEntry>();
    entries.insert(entries.end(), pendingEntries_.begin(), pendingEntries_.end());
    CoreLogger::LogDebug(SceneLog, "scene {0} Starting Init with {1} scene entries", SceneName(), entries.size());
    for (inEntry_ = true; inEntry_;) {
        inEntry_ = std::ranges::any_of(entries, [](const Ref<ISceneEntry>& entry) { return entry && !entry->Done(); });
        co_await NextFrame{};
    }
    readyToRun_ = true;
    for (const auto& library : object->AllBelow<IResourceLibrary>())
        if (library.Get() != static_cast<IResourceLibrary*>(this)) libraries_.push_back(library);
    pendingEntries_.clear();
    if (handleBackButton && GameApplication::Published()) SubscribeToBackButtonEvent();
    SceneStarted.Raise();
    CoreLogger::LogDebug(SceneLog, "Init Done - took {0} seconds, {1} frames", Time::Real() - begin, Time::Frame() - frame);
}

void SceneController::PrepareToUnload() {
    CoreLogger::LogDebug(SceneLog, "scene {0} received PrepareToUnload - calling Terminate", SceneName());
    StartRoutine(Terminate(), "terminate");
}

Routine SceneController::Terminate() {
    const double begin = Time::Real();
    const int64_t frame = Time::Frame();
    std::vector<RoutineFactory> exits;
    for (const auto& sceneExit : object->AllBelow<ISceneExit>()) exits.push_back(sceneExit->ExitSequence());
    for (const auto& sceneExit : pendingExits_)
        if (sceneExit) exits.push_back(sceneExit->ExitSequence());
    CoreLogger::LogDebug(SceneLog, "scene {0} Starting Terminate with {1} exits", SceneName(), exits.size());
    UnSubscribeFromBackButtonEvent();
    inExit_ = true;
    if (!exits.empty()) co_await GameApplication::Instance()->StartCoroutine(EnumerableAction::Parallelize(std::move(exits)));
    readyToUnload_ = true;
    inExit_ = false;
    pendingExits_.clear();
    CoreLogger::LogDebug(SceneLog, "Terminate Done in {0} seconds, {1} frames", Time::Real() - begin, Time::Frame() - frame);
}

void SceneController::OnSceneClosing() {
    if (readyToUnload_) CoreLogger::LogDebug(SceneLog, "scene {0} received SceneClosing", SceneName());
    else CoreLogger::LogWarning(SceneLog, "scene {0} received SceneClosing without being ready!", SceneName());
}

void SceneController::SubscribeToBackButtonEvent() { GameApplication::Instance()->GetBackButtonService().AddListener(this); }
void SceneController::UnSubscribeFromBackButtonEvent() {
    if (readyToRun_) GameApplication::Instance()->GetBackButtonService().RemoveListener(this);
}
bool SceneController::HandleBackButtonPress() {
    GameApplication::Instance()->GetBackButtonService().DefaultBackButtonAction();
    return true;
}

std::shared_ptr<void> SceneController::Find(const std::type_info& type, const std::string& name) {
    for (const Ref<IResourceLibrary>& library : libraries_)
        if (library)
            if (auto found = library->Find(type, name)) return found;
    return nullptr;
}

Routine SceneExit::Sequence() {
    active_ = true;
    OnActivate();
    while (!done_) co_await NextFrame{};
}

void AssetPreloader::OnStart() {
    GameApplication::Instance()->GetAssetManager().LoadResources<AnyResource>(resourceNames, [self = Ref<AssetPreloader>(this)](const auto& loaded) {
        if (!self) return;
        self->resources_ = loaded;
        self->done_ = true;
    });
}

std::shared_ptr<void> AssetPreloader::Find(const std::type_info& type, const std::string& name) {
    const std::shared_ptr<AnyResource>& resource = resources_[name];
    return resource ? resource->As(type) : nullptr;
}

}  // namespace framework
