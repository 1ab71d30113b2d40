#include "scenes/proxy/additive_loader.h"

#include "kernel/app/game_application.h"

namespace framework {

static constexpr int SceneLog = LoggerModules::SceneManager;

AdditiveSceneLoaderTask::AdditiveSceneLoaderTask(SceneManager& manager, std::string sceneName, Ref<SceneTransition> transition,
                                                 std::vector<Ref<Object>> removals)
    : ISceneLoaderTask(manager, std::move(sceneName), "additive loader: "), transition_(transition), removals_(std::move(removals)) {
    name_ = "additive load scene " + sceneName_;
}

Routine AdditiveSceneLoaderTask::Read(std::shared_ptr<LevelLoading> operation) {
    for (float last = 0; operation->Progress() < manager_.additiveLoaderWatermark && !cancel_; last = progress_) {
        co_await NextFrame{};
        progress_ = operation->Progress();
        if (progress_ < last) CoreLogger::LogNotice(SceneLog, "time travel in scene loader - loading the next scene and calling done");
    }
}

Routine AdditiveSceneLoaderTask::Controller() {
    if (!TakesTurn()) co_return;
    co_await WaitForPrevious();
    CoreLogger::LogInfo(SceneLog, "starting additive async load of scene {0}", sceneName_);
    const std::shared_ptr<LevelLoading> operation = Levels::LoadBeside(sceneName_, true);
    co_await Read(operation);
    if (cancel_) {
        EndsTurn();
        InvokeDone(TaskEnding::Cancelled);
        co_return;
    }
    progress_ = 1;
    co_await NextFrame{};
    co_await Seconds{manager_.additiveLoaderDelay};

    GameApplication& application = *GameApplication::Instance();
    Ref<SceneTransition> cover;
    if (transition_) {
        const Ref<Object> copy = Object::Copy(*transition_->object);
        copy->KeepAcrossLevels();
        cover = copy->GetBelow<SceneTransition>(true);
        Debugger::Assert(static_cast<bool>(cover), "sceneTransition cannot be null!");
        application.StartCoroutine(cover->ExitSequence());
        co_await application.StartCoroutine(cover->WaitForFadeout());
    }
    CoreLogger::LogInfo(SceneLog, "allowing scene additive load operation to complete");
    operation->Allow();
    while (!operation->Done()) co_await NextFrame{};
    CoreLogger::LogInfo(SceneLog, "done additive load of scene {0}", sceneName_);
    if (!operation->Failed())
        for (const Ref<Object>& removal : removals_)
            if (removal) removal->Destroy();
    if (cover) {
        cover->OnLevelLoaded(Levels::Index());  // it was told already, unless the load failed
        CoreLogger::LogInfo(SceneLog, "additive load of scene {0} will now handle transition {1}", sceneName_, cover->object->Name());
        co_await application.StartCoroutine(cover->WaitForFadein());
    }
    EndsTurn();
    CoreLogger::LogInfo(SceneLog, "additive load of scene {0} will now invoke done", sceneName_);
    InvokeDone(operation->Failed() ? TaskEnding::Exception : TaskEnding::Done);
    CoreLogger::LogInfo(SceneLog, "additive load of scene {0} has invoked done", sceneName_);
}

void AdditiveSceneLoaderTask::EndsTurn() {
    const auto pending = manager_.PendingLoad();
    if (pending.empty()) CoreLogger::LogError(SceneLog, "{0}: pending load is null!", name_);
    else if (pending != sceneName_)
        CoreLogger::LogError(SceneLog, "{0}: no need to reset pending since it is already somebody else: {1}", name_, pending);
    ISceneLoaderTask::EndsTurn();
}

}  // namespace framework
