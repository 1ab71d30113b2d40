#include "game/replay/replay_player.h"

#include "engine/resources.h"
#include "engine/time.h"
#include "game/core/scene_ids.h"
#include "game/dance/stage/stage_wall.h"
#include "game/replay/saved_shows.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<ShowRecordVideoManagerView> showRecordVideoManagerView;

void ShowRecordVideoManagerView::OnRegister() {
    ReplayView::OnRegister();
    Show(shieldBg, false);
    Show(transitionParent, false);
    Show(showTargetParent, false);
}

void ShowRecordVideoManagerView::OnUnRegister() {
    if (stage_) ShowHub(true);
    ReplayView::OnUnRegister();
}

void ShowRecordVideoManagerView::AddListeners() {
    ReplayView::AddListeners();
    gameData->playRecordVideoSignal.Add<&ShowRecordVideoManagerView::StartInitVideoData>(this);
}

void ShowRecordVideoManagerView::OnButtonClick(const std::string& name) {
    if (!stage_) return;
    if (name == "VideoPause") Pause();
    else if (name == "VideoBack" && !std::exchange(closeVideo_, true)) StartRoutine(StopVideoAndBack());
}

bool ShowRecordVideoManagerView::HandleBackButtonPress() {
    if (!gameData->isPlayingRecord) KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("VideoExit");
    else if (isPlayingVideo_) KiwaSignals::kiwaUIButtonHandleNameSignal.Dispatch("VideoPause");
    return true;
}

// It has been seen now.
std::optional<RecordVideoData> ShowRecordVideoManagerView::FindSaved(const std::string& name) {
    std::vector<std::string> saved = recordStateModel->Data().showRecordList;
    for (std::string& text : saved) {
        std::optional<RecordVideoData> show = ReadShow(text);
        if (!show || show->showName != name) continue;
        show->isNew = false;
        text = ToJson(*show);
        recordStateModel->Set(&GameRecordData::showRecordList, std::move(saved));
        return show;
    }
    return std::nullopt;
}

void ShowRecordVideoManagerView::ShowHub(bool show) {
    Show(hideTargetParent, show);
    Show(grayBg, show);
    if (dressController->mCharacterRootTrans) dressController->mCharacterRootTrans->SetActive(show);
}

void ShowRecordVideoManagerView::StartInitVideoData(const std::string& name, bool isRandomVideo) {
    if (gameData->isPlayingRecord) return;
    const std::optional<RecordVideoData> show = isRandomVideo ? RandomShow() : FindSaved(name);
    if (!show) return;
    Show(shieldBg, true);
    gameData->ChangeMainSceneIdSignal.Dispatch(GameSceneID::Playing_Saved_Video);
    gameData->processRecordVideoSignal.Dispatch(true);
    gameData->isPlayingRecord = true;
    ShowHub(false);
    Show(transitionParent, true);
    OpenStage(*show, "UITemplates/FilmStage");
    if (const Ref<StageWall> wall = stage_->scenery->GetBelow<StageWall>()) wall->LightTeam(true);
    // On a tablet she who leads stands nearer, and so does the audience: the floor would be empty.
    if (Canvas::IsScreenNarrow()) {
        stage_->troupe->front->SetPosition(stage_->troupe->front->Position() + Vector3(0, 0, 0.3f));
        showTargetParent->FindBelow("audience")->SetScale(1.2f);
    }
    strip->Show(stage_->Record().animOrderIndex.size());
    playing_ = StartRoutine(StartPlayDance());
}

Routine ShowRecordVideoManagerView::StartPlayDance() {
    co_await stage_->Come();
    for (int frame = 0; const int move : stage_->Record().animOrderIndex) {
        strip->Put(frame++, stage_->troupe->Photograph(move, move % DanceTroupe::Size));
        co_await NextFrame{};
    }
    stage_->StandBy();
    co_await Seconds{1};

    gameData->playEffectAudioSignal.Dispatch(false);
    stage_->StartRoutine(stage_->PlayEnterAniamtion());
    stage_->PlayEffects(false);
    Show(transitionParent, false);
    Show(showTargetParent, true);
    isPlayingVideo_ = true;
    stage_->music->PlayAnimBgMusic();
    stage_->flight->Fly("StartEntry");
    soundManager->PlaySound(CustomSoundMapping::Map().ShowBeforeCurtainOpen);
    design->canPlayDanceEffect = true;
    co_await Seconds{4.1f};

    for (int frame = 0; const int move : stage_->Record().animOrderIndex) {
        strip->Light(frame++);
        co_await stage_->FilmMove(move, strip->Film());
    }
    strip->Light(-1);
    stage_->StopDance();
    stage_->music->StopAnimBgMusic(false);
    co_await Seconds{1};

    stage_->StopEffects();
    co_await stage_->TakeBow(DanceMoves::ToB);
    co_await Seconds{0.5f};
    design->canPlayDanceEffect = false;
    co_await Seconds{0.5f};
    isPlayingVideo_ = false;
    KiwaSignals::kiwaUIButtonNameSignal.Dispatch("VideoBack");
}

void ShowRecordVideoManagerView::Pause() {
    paused_ = !paused_;
    mainController->PauseSound(paused_);
    Time::SetScale(paused_ ? 0 : 1);
    stage_->music->PauseAnimBgMusic(paused_);
    gameData->pauseGameSignal.Dispatch(paused_);
}

Routine ShowRecordVideoManagerView::StopVideoAndBack() {
    Log::Error("StopVideoAndBack");
    playing_.Stop();
    isPlayingVideo_ = false;
    gameData->showEffectRoseSingal.Dispatch(2);
    co_await NextFrame{};
    if (paused_) mPauseBtn->OnButtonClicked();
    gameData->processRecordVideoSignal.Dispatch(false);
    Show(showTargetParent, false);
    Show(transitionParent, false);
    CloseStage();
    strip->Show(0);
    gameData->playEffectAudioSignal.Dispatch(true);
    ShowHub(true);
    Show(shieldBg, false);
    co_await NextFrame{};
    Resources::FreeUnused();
    closeVideo_ = false;
    gameData->ChangeMainSceneIdSignal.Dispatch(GameSceneID::MainScene);
}

}  // namespace game
