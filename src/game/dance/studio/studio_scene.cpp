#include "game/dance/studio/studio_scene.h"

#include "engine/camera.h"
#include "engine/canvas.h"
#include "engine/tween.h"
#include "game/dance/dance_design_state.h"
#include "presentation/localization/game_localization.h"
#include "presentation/stories/story_dialog_manager.h"

namespace game {

static const Registered<GameDanceSceneManager> gameDanceSceneManager;

void GameDanceSceneManager::OnRegister() {
    GameSceneManagerBase::OnRegister();
    fingers_.emplace(false);
    design->mDanceAnimaType = DanceAnimationType::TypeA;
    soundManager->StopSoundLayer(SoundLayer::Music);
    delayLoadLevelSignal->Dispatch(true);
    bgShield->SetActive(false);
    if (!mainController->isGuideOver()) {
        homeButton->SetScale(0);
        pluginManager->LogEvent("First_Time_Flow_18_start_play_scene_for_2nd_star", "scene", "Dance");
    }
    if (design->currMusicModelName.empty()) design->currMusicModelName = "opera_stage_music_01";
    designDanceView->onMovesShown = [this](bool shown) { MakeRoom(shown); };
    StartRoutine(InitCharacter());
}

void GameDanceSceneManager::OnUnRegister() {
    design->mDanceAnimaType = DanceAnimationType::TypeA;
    design->ResetDanceData();
    fingers_.reset();
    GameSceneManagerBase::OnUnRegister();
}

void GameDanceSceneManager::AddListeners() {
    GameSceneManagerBase::AddListeners();
    danceSaveFinishSignal->Add<&GameDanceSceneManager::OnDanceSaveFinish>(this);
    danceStepSignal->Add<&GameDanceSceneManager::ProcessDanceStepEvent>(this);
    gameData->curDanceShowAnimSignal.Add<&GameDanceSceneManager::ProcessDanceSkillItemSelectEvent>(this);
    gameData->curDanceItemSelectSignal.Add<&GameDanceSceneManager::ProcessDanceItemSelectEvent>(this);
    gameData->checkDesignDanceOverSignal.Add<&GameDanceSceneManager::HideMusicPausePopup>(this);
    KiwaSignals::DownEventSignal.Add<&GameDanceSceneManager::OnFingerDown>(this);
}

void GameDanceSceneManager::PlayEnd(GameSceneID next) {
    StopRoutines();
    gameData->enableMeshRenderCloth.Dispatch(false);
    troupe->Leave();
    music->StopAnimBgMusic(true);
    GameSceneManagerBase::PlayEnd(next);
}

// Beside somebody who speaks, and beside the album, a closer team is seen from nearer. On a tablet they are close already.
static float Closer() { return Canvas::IsScreenNarrow() ? 0.84f : 0.76f; }

// The studio opens

Routine GameDanceSceneManager::InitCharacter() {
    co_await NextFrame{};
    co_await troupe->Come();
    delayLoadLevelSignal->Dispatch(false);
    recordStateModel->SetFirstEnteredScene(GameSceneID::Dance, false);
    danceStepSignal->Dispatch(DanceStep::DesignDance);
    if (!mainController->isGuideOver()) pluginManager->LogEvent("FirstTimeFlow_5_Enter_Dance_Scene");
}

// Above a full film, the team is seen from nearer. Where the buttons at the top would be above somebody's head, she who leads comes nearest.
void GameDanceSceneManager::MakeRoom(bool movesShown) {
    const bool beside = Canvas::Above(*bgShield)->Size().x > 1500;
    if (!movesShown && beside) return flight->MakeRoom({.left = 10, .top = -32, .right = 10, .bottom = 206});
    if (!movesShown) return flight->MakeRoom({.top = 10, .bottom = 198}, 35);
    LookFromFront();
}

// Between film and moves. On phones whoever stands at the left kicks farther out than the one at the right.
void GameDanceSceneManager::LookFromFront() {
    if (Canvas::Above(*bgShield)->IsNarrow()) flight->MakeRoom({.left = -4, .top = 88, .right = 6, .bottom = 172}, 35);
    else flight->MakeRoom({.left = 36, .top = 48, .right = 16, .bottom = 172}, 35);
}

void GameDanceSceneManager::ProcessDanceStepEvent(DanceStep step) {
    if (step == design->curDanceStep) return;
    design->curDanceStep = step;
    if (step != DanceStep::DesignDance) return;
    const Ref<Object> camera = Camera::Main()->object;
    camera->SetPosition(m_CameraTargetPos);
    camera->SetAngles(m_CameraTargetEulerAngles);
    if (mainController->isGuideOver()) {
        LookFromFront();
        StartRoutine(ShowSkillItemTipAfterFTUE());
    } else {
        camera->SetPosition({0, 1.45f, 6.08f});
        troupe->StandCloser(Closer());  // she who speaks stands beside them
        Tween::MoveLocal(camera, m_CameraTargetPos, 0.8f).With(Ease::OutQuad);
        design->IsDelayShowHandTip = true;
        StartRoutine(ShowStoryForDesignDance());
        gameData->setDanceItemStateSignal.Dispatch(false);
        skillListScrollRect->SetEnabled(false);
    }
    // Every visit begins with an empty dance.
    for (int slot = 0; slot < DanceDesignState::Slots; ++slot) design->setDanceItemListItemDataSignal.Dispatch(slot, nullptr);
    gameData->checkDesignDanceOverSignal.Dispatch();
    preview->EmptyRounds();
    music->StopAnimBgMusic(true);
    music->PlayAnimBgMusic();
    troupe->Play("Idle");
    troupe->RestCloth();
}

Routine GameDanceSceneManager::ShowStoryForDesignDance() {
    bgShield->SetActive(true);
    co_await Seconds{0.8f};
    const KiwaStoryDialogDB::Texts zur{"txt_tutorial_4_1_Zur"};
    KiwaStoryDialogDataModel words = KiwaStoryDialogDB::CaptainData(StoryTemplateType::Right, zur);
    words.autoClose = true;
    const float half = Canvas::Above(*bgShield)->Size().x / 2;
    if (Canvas::Above(*bgShield)->IsNarrow()) {  // between the team and the moves
        words.ItemTemplatePath = "StoryDialogLow";
        words.itemRootPosition = {half - 96, -70, 0};
        words.TextRootPosition = {-332, -122, 0};
        flight->MakeRoom({.left = -4, .top = 92, .right = 84, .bottom = 270});
    } else {  // left of the buttons, her words below the slots, and the team left of her
        words.itemRootPosition = {std::max(half - 210, 400.f), 94, 0};
        flight->MakeRoom({.left = 16, .top = 92, .right = half - words.itemRootPosition.x + 284, .bottom = 172, .rise = 0});
    }
    co_await KiwaStoryDialogManager::Instance()->ShowDialog(words);
    troupe->StandCloser(1, 0.6f);
    LookFromFront();
    bgShield->SetActive(false);
    design->IsDelayShowHandTip = false;
}

// One move

void GameDanceSceneManager::ProcessDanceSkillItemSelectEvent(int move) {
    HideMusicPausePopup();
    StopDancePreview();
    if (move < 0 || move >= DanceMoves::Count) return;
    if (move == shownMove_ && !troupe->AnimatorOf(0)->IsIn("Idle")) return;
    shownMove_ = move;
    if (troupe->Turn(move)) troupe->JumpOver();
    troupe->Dance(move, true);
    gameData->showSkillItemTipSignal.Dispatch(-1);
    nextTip_.Stop();
    nextTip_ = StartRoutine(ShowNextSkillItemTip(move));
}

Routine GameDanceSceneManager::ShowNextSkillItemTip(int move) {
    const bool known = DanceMoves::Exists(DanceAnimationType::TypeA, move) && move + 1 < DanceMoves::Count;
    int sounds = 0;
    for (float left = known ? DanceMoves::Seconds(DanceAnimationType::TypeA, move) : 9; left > 0; left -= Time::Delta()) {
        if (sounds < 2) sounds += preview->Speak(move);
        co_await NextFrame{};
    }
    if (design->designDanceIsFull) co_return;
    if (!mainController->isGuideOver()) {
        gameData->setDanceItemStateSignal.Dispatch(true);
        gameData->openMusicListTimeSignal.Dispatch();
        skillListScrollRect->SetEnabled(true);
    }
    gameData->showSkillItemTipSignal.Dispatch((move + 1) % DanceMoves::Count);
}

// A hand for those who know the place but do nothing for a while.
Routine GameDanceSceneManager::ShowSkillItemTipAfterFTUE() {
    co_await Seconds{0.5f};
    touched_ = false;
    co_await Seconds{4};
    if (touched_) co_return;
    gameData->showSkillItemTipByDisSignal.Dispatch(bottomLeftPoint);
    while (!touched_) co_await NextFrame{};
    gameData->showSkillItemTipSignal.Dispatch(-1);
}

void GameDanceSceneManager::OnFingerDown(FingerGesture) { touched_ = true; }

// The whole dance

void GameDanceSceneManager::ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) {
    if (step == DanceStep::DesignStage && name.find("music") != std::string::npos) PlayDancePreview();
}

void GameDanceSceneManager::PlayDancePreview() {
    StopDancePreview();
    HideMusicPausePopup();
    gameData->curDanceSkillSelectSignal.Dispatch(-1);
    if (recordStateModel->GetBool("isNotPlayingGuide")) watching_ = StartRoutine(ShowDancePreview());
}

void GameDanceSceneManager::StopDancePreview() {
    watching_.Stop();
    preview->EmptyRounds();
}

Routine GameDanceSceneManager::ShowDancePreview() {
    shownMove_ = -1;
    if (mainController->isGuideOver()) nextTip_.Stop();  // else a new player still waits for the other moves
    co_await preview->Play();
    if (design->designDanceIsFull) designDanceView->ShowDesignDanceButtonTip(dance_Complete);
}

// Pauses

bool GameDanceSceneManager::ProcessGamePause(bool pause) {
    const bool changes = GameSceneManagerBase::ProcessGamePause(pause);
    if (!changes) return false;
    music->PauseAnimBgMusic(pause);
    designDanceView->ClearFront(pause);
    return true;
}

void GameDanceSceneManager::ShowMusicPausePopup() {
    if (pausePopup_ || completed_) return;
    pausePopup_ = CreateUIPopup("UITemplates/DanceMusicPauseUITemplate");
    if (!pausePopup_) return;
    m_MusicPauseButton->SetActive(false);
    ProcessGamePause(true);
}

void GameDanceSceneManager::HideMusicPausePopup() {
    if (!pausePopup_) return;
    pausePopup_->DisappearPopupView();
    StartRoutine(ProcessMusicPopupClose(false));
}

Routine GameDanceSceneManager::ProcessMusicPopupClose(bool leave) {
    if (leave && !pausePopup_) co_return;
    while (!leave && pausePopup_) co_await NextFrame{};
    pausePopup_ = nullptr;
    m_MusicPauseButton->SetActive(true);
    if (leave) ShowConfirmLeavePopup();
    else if (!leavePopupShows_) ProcessGamePause(false);
}

// Ways out

void GameDanceSceneManager::ShowConfirmLeavePopup() {
    if (leavePopupShows_ || completed_) return;
    leavePopupShows_ = true;
    ProcessGamePause(true);
    const Ref<KiwaUIPopupView> popup = CreateUIPopup("UITemplates/ShowLeaveConfirmPopup");
    if (!popup) return;
    popup->object->FindBelow("Title")->Get<GameUILocalizeView>()->key = "txt_ui_leave_dance";
    popup->object->FindBelow("Message")->Get<GameUILocalizeView>()->key = "txt_ui_leave_dance_text";
}

void GameDanceSceneManager::ProcessShowConfirmLeave(bool leave) {
    leavePopupShows_ = false;
    ProcessGamePause(false);
    if (!leave) return;
    completed_ = finished_ = true;  // nothing can be paused or saved on the way
    Go(EnteySceneClickType::From_Other, GameSceneID::MainScene);
}

void GameDanceSceneManager::OnButtonClickByName(const std::string& name) {
    if (name == "DanceComplete" && !completed_) {
        if (!mainController->isGuideOver()) pluginManager->LogEvent("FirstTimeFlow_8_Dance_V_Clicked");
        gameData->hideFeedTipHandSignal.Dispatch(3);
        completed_ = true;
        SaveDance();
    } else if (name == "PlayDancePreivew") PlayDancePreview();
    else if (name == "DanceMusicPause") ShowMusicPausePopup();
    else if (name == "DanceMusicClose" || name == "DanceMusicHome") StartRoutine(ProcessMusicPopupClose(name == "DanceMusicHome"));
    else if (name == "ShowBackToMap") {
        HideMusicPausePopup();
        ShowConfirmLeavePopup();
    } else if (name == "ShowConfirmOk" || name == "ShowConfirmClose") ProcessShowConfirmLeave(name == "ShowConfirmOk");
}

bool GameDanceSceneManager::ProcessBackkeyEvent() {
    if (design->curDanceStep != DanceStep::DesignDance) return GameSceneManagerBase::ProcessBackkeyEvent();
    if (completed_) OnDanceSaveFinish();
    else ShowConfirmLeavePopup();
    return true;
}

void GameDanceSceneManager::SaveDance() {
    recordStateModel->Set(&GameRecordData::designDanceStepDataList, design->Design());
    // Whoever goes before the star comes, or puts the phone away, has earned it all the same.
    if (!mainController->isGuideOver()) recordStateModel->SetGuideIndex(GuideStep::Show);
    recordStateModel->SetCurrentStar(recordStateModel->CurrentStar() + 1);
    recordStateModel->AddEnterSceneStarNum(GameSceneID::Dance);
    gameData->AddCompleteScene(GameSceneID::Dance);
    HideMusicPausePopup();
    for (const Ref<Object>& button : designButtons)
        button->SetActive(false);  // nothing is left to change, and half of them would look out behind the album
    gameData->curDanceListSelectByIndexSignal.Dispatch(-1);
    StopDancePreview();
    troupe->StopDancing();
    troupe->Play("Idle");
    design->mDanceAnimaType = DanceAnimationType::TypeA;  // with her in the light on the floor
    troupe->JumpOver();
    troupe->StandCloser(Closer());
    m_DanceSave->SaveDance();
}

void GameDanceSceneManager::OnDanceSaveFinish() {
    if (std::exchange(finished_, true)) return;
    m_DanceSave->Cancel();
    Go(EnteySceneClickType::From_Other, GameSceneID::MainScene);
}

}  // namespace game
