#include "game/kit/load_level.h"

#include "engine/animator.h"
#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/resources.h"
#include "engine/template.h"
#include "engine/time.h"
#include "game/core/game_context.h"
#include "game/core/game_data.h"
#include "game/core/scene_ids.h"
#include "kernel/app/game_application.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

static const Singletons<GameDelayLoadLevelSignal, GameLoadLevelFinishedSignal> changes;
static const GameBindings ways{[](GameContext& context) { context.On<GameLoadLevelSignal>().Run<GameLoadLevelButtonCommand>(); }};

static PerRun<bool> changing;

// Also a change that is cut off has ended.
struct Changing {
    Changing() { *changing = true; }
    Changing(const Changing&) = delete;
    ~Changing() { *changing = false; }
};

bool GameLoadLevelButtonCommand::Finished() { return !*changing; }

void GameLoadLevelButtonCommand::Execute() {
    for (int i = 0; i < 2; ++i) Log::Info("Scene ID = {}", NameOf(*targetSceneId));
    if (*changing) return;
    Hold();
    delaySignal->Add<&GameLoadLevelButtonCommand::OnDelay>(this);
    GameData& data = GameData::Instance();
    data.lastSceneId = data.CurSceneID();
    data.SetCurSceneID(*targetSceneId);
    GameApplication::Instance()->StartRoutine(Change(std::string(GameData::GetSceneName(*targetSceneId))), "change of scene");
    recordStateModel->Set(&GameRecordData::EnterSceneCountWithRankPopClose, recordStateModel->Data().EnterSceneCountWithRankPopClose + 1);
}

Routine GameLoadLevelButtonCommand::SwitchTo(std::string level) {
    ISceneManager& scenes = GameApplication::Instance()->GetSceneManager();
    loaded_ = failed_ = false;
    const int good = scenes.SceneLoaded.Add([this](const std::string& name) {
        Log::Info("New Scene Loaded! {}", name);
        loaded_ = true;
    });
    const int bad = scenes.SceneLoadFailed.Add([this](const std::string&) { failed_ = true; });
    scenes.SwitchScene(level);
    while (!loaded_ && !failed_) co_await EndOfFrame{};
    scenes.SceneLoaded.Remove(good);
    scenes.SceneLoadFailed.Remove(bad);
}

// Whoever holds the change may have forgotten it: nobody shall look at a closed curtain for ever.
static Routine WhileHeld(const bool* held) {
    const double most = Time::ExactUnscaled() + 20;
    while (*held && Time::ExactUnscaled() < most) co_await EndOfFrame{};
    if (*held) Log::Error("The change of scene goes on without who holds it");
}

Routine GameLoadLevelButtonCommand::Change(std::string level) {
    const Changing change;
    GameData& data = GameData::Instance();
    const std::shared_ptr<Template> cover = Template::Load("UISceneTransition");
    const Ref<Object> transition = cover ? cover->Make() : Ref<Object>();
    const Ref<Animator> animator = transition ? transition->GetBelow<Animator>() : Ref<Animator>();
    if (transition) transition->KeepAcrossLevels();
    if (animator) animator->Play("In");
    co_await RealSeconds{1.5f};

    data.endSceneSignal.Dispatch(*targetSceneId);
    KiwaSignals::KiwaCloseAllStoryDialog.Dispatch();
    modalityManager->CloseAllModals();  // they would stand over the next scene
    co_await EndOfFrame{};
    co_await WhileHeld(&data.delayEndScene);

    co_await SwitchTo("Empty");
    soundManager->StopSoundLayer(SoundLayer::Main);  // a hum would go on without who began it
    co_await EndOfFrame{};
    if (recordStateModel->Replaced()) co_return Engine::Restart();  // the last scene has told by now what she won there
    co_await RealSeconds{1};
    co_await SwitchTo(level);
    if (failed_) {
        data.SetCurSceneID(GameSceneID::MainScene);
        co_await SwitchTo(std::string(GameData::GetSceneName(GameSceneID::MainScene)));
    }
    co_await WhileHeld(&delayLoadLevel_);

    if (animator) animator->Play("Out");
    co_await RealSeconds{1};
    if (transition) transition->Destroy();
    co_await EndOfFrame{};
    Resources::FreeUnused();
    co_await EndOfFrame{};
    Events::SetDragThreshold(std::trunc(Screen::DotsPerInch() * 0.5f / 2.54f));
    delaySignal->Remove<&GameLoadLevelButtonCommand::OnDelay>(this);
    fishedSignal->Dispatch();
    Release();
}

}  // namespace game
