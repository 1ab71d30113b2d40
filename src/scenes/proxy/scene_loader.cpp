#include "scenes/proxy/scene_loader.h"

#include "kernel/app/game_application.h"

namespace framework {

namespace {
const Registered<ObjectHider, ResourcesLoader, SceneLoader> registered;
constexpr int SceneLog = LoggerModules::SceneManager;

std::vector<std::string> All(const std::vector<std::shared_ptr<StringListAsset>>& lists) {
    std::vector<std::string> all;
    for (const auto& list : lists)
        if (list) all.insert(all.end(), list->strings.begin(), list->strings.end());
    return all;
}

}  // namespace

void ObjectHider::Hide(Ref<Object> hidden) {
    CoreLogger::LogInfo(SceneLog, "SceneLoader deactivating {0}", hidden->Name());
    hidden->SetActive(false);
    deactivations_.push_back(hidden);
}

void ObjectHider::Hide() {
    if (!deactivate) return;
    for (const std::string& name : deactivateByName)
        if (const Ref<Object> found = Object::Find(name)) Hide(found);
    for (const std::string& tag : deactivateByTag)
        while (const Ref<Object> found = Object::FindTagged(tag)) Hide(found);
}

void ObjectHider::Show() {
    if (!reactivate) return;
    for (const Ref<Object>& hidden : std::exchange(deactivations_, {})) {
        if (!hidden) continue;
        CoreLogger::LogInfo(SceneLog, "SceneLoader reactivating {0}", hidden->Name());
        hidden->SetActive(true);
    }
}

RoutineFactory ResourcesLoader::Action() {
    return [this] {
        IAssetManager& assets = GameApplication::Instance()->GetAssetManager();
        progress_ = 1;
        return EnumerableAction::Concat(assets.GetBundleCacher(All(bundleLists)), assets.GetResourceCacher(All(resourceLists)))();
    };
}

Routine SceneLoader::Load() {
    reactivate = true;
    Hide();
    begin_ = Clocks::Now();
    const std::vector<Ref<ISceneLoadAction>> actions = object->AllBelow<ISceneLoadAction>();
    const size_t total = actions.size() + 1;
    CoreLogger::LogDebug(SceneLog, "SceneLoader beginning {0} actions...", actions.size());
    size_t done = 0;
    for (const Ref<ISceneLoadAction>& action : actions) {
        const Clocks start = Clocks::Now();
        co_await GameApplication::Instance()->StartCoroutine(action->Action());
        const Clocks took = Clocks::Now() - start;
        CoreLogger::LogInfo(SceneLog, "performed load action {0} in {1} seconds and {2} frames", action->Name(), took.real, took.frame);
        progress_ = static_cast<float>(++done) / static_cast<float>(total);
        CoreLogger::LogInfo(SceneLog, "progress is {0} ({1}/{2})", progress_, done, total);
    }
    const Clocks took = Clocks::Now() - std::exchange(begin_, Clocks::Now());
    CoreLogger::LogDebug(SceneLog, "beginning to proxy-load scene {0}, actions took {1} seconds real time, {2} seconds game time, {3} frames",
                         realScene, took.real, took.game, took.frame);
    co_await RealSeconds{minimumTime};

    const TaskPointer loader = GameApplication::Instance()->GetSceneManager().GetAdditiveLoader(realScene, sceneTransition.Get(),
                                                                                                cleanup ? removals : std::vector<Ref<Object>>());
    CoreLogger::LogDebug(SceneLog, "starting additive loader {0}", loader->Name());
    loader->Start(
        [self = Ref<SceneLoader>(this)](TaskEnding ending) {
            if (self) self->OnLoaded(ending);
        },
        loadTimeout);
    while (!ended_) {
        progress_ = (loader->Progress() + static_cast<float>(done)) / static_cast<float>(total);
        CoreLogger::LogDebug(SceneLog, "progress is {0} ({1}/{2}); loading progress is {3}; yielding...", progress_, done, total, loader->Progress());
        co_await NextFrame{};
    }
}

void SceneLoader::OnLoaded(TaskEnding ending) {
    const Clocks took = Clocks::Now() - begin_;
    if (ending == TaskEnding::Done)
        CoreLogger::LogDebug(SceneLog, "done proxy-loading of scene {0}: took {1} seconds real-time, {2} game time, {3} frames", realScene, took.real,
                             took.game, took.frame);
    else CoreLogger::LogError(SceneLog, "failed to load scene {0}!", realScene);
    ended_ = true;
    progress_ = 1;
    Show();
}

}  // namespace framework
