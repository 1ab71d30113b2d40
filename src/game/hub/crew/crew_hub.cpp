/*
 * Brings her and the nearby crews onto the stage in one routine, then turns taps, swipes, button
 * names and the back key into the choice of a venue or of a crew. `InitCharacter` ends by sending
 * the flow signal, which starts the guide or a story on this same view, so that comes after
 * everyone is built. Both choices are routines that wait for their movements, and flags such as
 * `closes_` and `crewsMove_` keep a second press from starting them again. The crew looked at is
 * kept in `gameData->mCurSlectCrewInCrewScene`: `SelectCrew` sets it, `TurnPage` moves it and
 * `SureSelectCrew` writes it to the record.
 */
#include "game/hub/crew/crew_hub.h"

#include "engine/tween.h"
#include "game/dancers/character_visit.h"
#include "game/hub/hub_stage.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameMainSceneManagerOld> gameMainSceneManagerOld;

// Where she stands, and where while the venues or the crews are chosen
static constexpr Vector3 characterDefaultPos{0.35f, 0.05f, -3.58f}, inFocus{0, 0.23f, -2.9f}, stepsBack{0.35f, -0.036f, -4.18f};
// Crews that are not chosen are built far off at x = 10000, where they can be dressed without
// being seen.
static constexpr Vector3 crewshowDefaultPos{-1.05f, 0.06f, -4.2f}, crewInFront{0, 0.15f, -3.38f}, outOfSight{10000, 0, 0};
static constexpr Color Glow(float light) { return {light / 255, light / 255, light / 255, 60 / 255.f}; }
static constexpr Color rest = Glow(40), lit = Glow(80), off{0, 0, 0, 0}, dark{0, 0, 0, 1};

static void Tint(const std::vector<std::shared_ptr<Material>>& lights, Color color) {
    for (const std::shared_ptr<Material>& light : lights) light->SetColor("_TintColor", color);
}

// Arriving and leaving

void GameMainSceneManagerOld::OnRegister() {
    GameView::OnRegister();
    // Held until `InitCharacter` dispatches false, when she and the first crews are built.
    delayLoadLevelSignal->Dispatch(true);
    fingers_.emplace(false);
    SubscribeToBackButtonEvent();
    mainCtrl->isCanDrag = true;
    guidUIButton->SetActive(false);
    StartRoutine(InitCharacter());
}

// The finger limit taken in `OnRegister` is given back here, so it holds just as long as the view
// is registered.
void GameMainSceneManagerOld::OnUnRegister() {
    pluginManager->EndCurSceneDurationFlurry(curSceneId_, false);
    fingers_.reset();
    GameView::OnUnRegister();
}

// The swipe is not among these: `SelectCrew` adds it and `SureSelectCrew` removes it, so swipes
// count only while a crew is being chosen.
void GameMainSceneManagerOld::AddListeners() {
    using Self = GameMainSceneManagerOld;
    KiwaSignals::TapGestureSignal.Add<&Self::ProcessTapGesture>(this);
    KiwaSignals::refreshButtonRvSignal.Add<&Self::UpdateShow>(this);
    nameButtonSignal->Add<&Self::OnButtonClick>(this);
    gameData->endSceneSignal.Add<&Self::ClearCrew>(this);
    gameData->mCrewsSoundSignal.Add<&Self::SetCrewSoundEnable>(this);
    gameData->mCharacterSoundSignal.Add<&Self::SetCharacterSoundEnable>(this);
    gameData->StartFlowNextStepSignal.Add<&Self::onStartFlowNextStep>(this);
    gameData->ChangeMainSceneIdSignal.Add<&Self::ChangeSceneId>(this);
}

void GameMainSceneManagerOld::OnStart() {
    GameView::OnStart();
    soundManager->StopSoundLayer(SoundLayer::Music);
    soundManager->PlaySound(CustomSoundMapping::Map().MapBgMusic, SoundLayer::Music, true);
}

// `she_` is null until `InitCharacter` has fetched her and again after `ClearCrew`.
void GameMainSceneManagerOld::OnLateUpdate() {
    if (she_) she_->MakeCharacterFaceToCamera();
}

// The order matters: she is read from the dress controller after `StandOnStage`, and her glow may
// be missing, which is why its uses are guarded.
Routine GameMainSceneManagerOld::InitCharacter() {
    glow_ = StandOnStage(*dressController, targetAnimController, characterDefaultPos);
    she_ = dressController->mCharacterController;
    body_ = dressController->mCharacterTrans;
    poses_ = body_->GetOrAdd<RandomControlControl>();
    if (mUIControl->selectRoleArrow) mUIControl->selectRoleArrow->FlowTransform = body_->FindBelow("Bip001 Spine");
    if (glow_) {
        glow_->SetPosition({0.006f, 0, -0.39f});
        for (const Ref<SpriteRenderer>& light : glow_->AllBelow<SpriteRenderer>()) glowMaterials_.push_back(light->OwnMaterial());
    }
    Tint(glowMaterials_, rest);
    if (const std::shared_ptr<Template> light = Template::Load("MainScene/creweffect")) crewGlow_ = light->Make();
    ShowGlow(false);
    while (!she_->IsAllClothReady()) co_await NextFrame{};

    // The chosen crew and its neighbours; a new player is shown some more.
    const int chosen = crews->Chosen();
    // The chosen crew comes first because they are built in this order. With five crews and the
    // first one chosen this is 0, 4, 1, and a new player adds 1 and 2; the second 1 costs nothing,
    // as `BuildCrew` returns at once for a crew it has.
    std::vector<int> wanted{chosen, crews->Around(chosen - 1), crews->Around(chosen + 1)};
    if (!mainCtrl->isGuideOver())
        for (const int more : {1, 2}) wanted.push_back(crews->Around(more));
    for (const int crew : wanted) co_await BuildCrew(crew);

    const int step = recordStateModel->Data().guideIndex;
    const GameSceneID last = gameData->lastSceneId;
    // During the guide she stands in front only when she comes straight from the venue just done:
    // from the dress-up with the dance next, or from the dance with the show next. The guide steps
    // test the same scenes before they call `OpenPanelAgain`, which does not move her, so the two
    // places must agree.
    const bool backForNext = (step == GuideStep::Dance && last == GameSceneID::Dress) || (step == GuideStep::Show && last == GameSceneID::Dance);
    if (mainCtrl->isGuideOver() ? gameData->needShowEnterPanel() : backForNext) StandInFocus();
    delayLoadLevelSignal->Dispatch(false);
    canClickButtonSignal->Dispatch();
    while (!mainCtrl->SceneTranstionFinished()) co_await EndOfFrame{};
    // Sent after the scene change is over, so that no bubble or panel opens during it.
    // `onStartFlowNextStep` answers.
    gameData->StartFlowNextStepSignal.Dispatch();
}

void GameMainSceneManagerOld::ClearCrew(GameSceneID) {
    // The routines go first; one still running could go on building crews or moving her while they
    // are taken away below.
    StopRoutines();
    mainCtrl->SetTouchEnable(true);  // what kept it off has just stopped
    crews->Clear();
    for (const Ref<Object>& light : {crewGlow_, glow_})
        if (light) light->Destroy();
    // Her body belongs to the dress controller and outlives this stage, so what was added or
    // changed here is taken back: the poses, the tweens, scale, place and animator.
    if (poses_) Object::Destroy(poses_.Get());
    if (!body_) return;
    // A tween still running would overwrite the position set below.
    Tween::Cancel(body_);
    body_->SetScale(1);
    body_->SetPosition({0, 0, 0});
    she_->selfAnimator->SetController(nullptr);
    // From here on `OnLateUpdate`, `HideEtnerPanel` and the sound switch for her do nothing.
    she_ = nullptr;
}

// The choice of venues

void GameMainSceneManagerOld::StandInFocus() {
    // She is put in place at once, without a tween, because this runs before the load is let go
    // on.
    poses_->SetCanRandomAnim(false);
    body_->SetWorldPosition(inFocus);
    mainCtrl->SetTouchEnable(false);
    mUIControl->ShowMask();
}

void GameMainSceneManagerOld::SelectCharacter() {
    if (gameData->popupIsShow) return;
    poses_->SetCanRandomAnim(false);
    // She may still be on her way back from `StepBack`; two tweens on one body would pull against
    // each other.
    Tween::Cancel(body_);
    // The callbacks are set before `ShowEnterPanel`, so they are in place whenever the panel calls
    // them. The halo waits for the mask, while she starts to move at once.
    mUIControl->OnShowMaskAnim = [self = Ref<GameMainSceneManagerOld>(this)] { self->FadeHalo(rest, lit, 0.2f); };
    mUIControl->OnEnterPanelAnimOverCallbackOnce = [panel = mUIControl] { panel->ShowGetStar(); };
    Tween::MoveLocal(body_, inFocus, 0.2f);
    mUIControl->ShowEnterPanel(true);
    LogFirstSelection("Character");
}

// She came back from a venue and stands in front already.
void GameMainSceneManagerOld::OpenPanelAgain() {
    // The halo starts from dark here, not from its resting light as in `SelectCharacter`, and no
    // first selection is logged, since the player chose nothing.
    FadeHalo(dark, lit, 0.2f);
    mUIControl->OnEnterPanelAnimOverCallbackOnce = [panel = mUIControl] { panel->ShowGetStar(); };
    mUIControl->ShowEnterPanel(false);
}

void GameMainSceneManagerOld::HideEtnerPanel() {
    // `closes_` stays true until `StepBack` has waited out the movement, so pressing the button
    // and the back key together closes the panel once.
    if (she_ && !std::exchange(closes_, true)) StartRoutine(StepBack());
}

Routine GameMainSceneManagerOld::StepBack() {
    mUIControl->HideEnterScenePanel();
    mUIControl->OnProgressBarBackCallBack = [self = Ref<GameMainSceneManagerOld>(this)] { self->UpdateDoorInfo(); };
    Tween::Cancel(body_);
    FadeHalo(lit, rest, 0.2f);
    Tween::MoveLocal(body_, characterDefaultPos, 0.2f);
    {
        // The shield lasts for this block, which is as long as her way back of 0.2 seconds.
        const TouchShield shield(GameMainController::Instance());
        co_await Seconds{0.2f};
    }
    closes_ = false;
    mUIControl->SetShowEnterPanel(false);
    // The time is counted for the hub again, and her random poses return only now that she is back
    // in her place.
    ChangeSceneId(GameSceneID::MainScene);
    poses_->SetCanRandomAnim(true);
}

void GameMainSceneManagerOld::FadeHalo(Color from, Color to, float seconds) {
    if (!glow_) return;
    // The light stands with her and may outlive the scene.
    Tween::Number(0, 1, seconds, [lights = glowMaterials_, from, to](float part) { Tint(lights, Mix(from, to, part)); }).For(glow_);
}

// Fingers, buttons and the back key

void GameMainSceneManagerOld::ProcessTapGesture(TapGesture tap) {
    // A tap on the stage counts only when nothing else has the player's attention: no scene
    // change, no open panel, no story.
    if (!mainCtrl->SceneTranstionFinished() || mUIControl->IsShowEnterPanel() || isStory_ || mSelectCrewUIControl->IsShowSelectCrewPanel()) return;
    // A touch on the UI gives no object, so a press on a button does not also choose whoever
    // stands behind it.
    const Ref<Object> tapped = mainCtrl->IsUITouched() ? nullptr : CharacterVisit::Touched(tap.position);
    if (!tapped) return;
    if (tapped->Name() == "MainCharacter") {
        SelectCharacter();
        // `SelectCrew` plays this sound itself, so only her branch plays it here.
        soundManager->PlaySound({"1.01"});
    } else if (tapped->Name().find("TempRole") != std::string::npos) SelectCrew();
}

// Besides the buttons, swipes and the back key come through here under button names, so they meet
// the same checks. The names that return early are not logged as a first selection here;
// `SelectCharacter` does that for itself.
void GameMainSceneManagerOld::OnButtonClick(const std::string& name) {
    if (mSelectCrewUIControl->IsShowSelectCrewPanel()) mSelectCrewUIControl->ShowGuide(false);
    if (name == "SelectRole") return SelectCharacter();
    if (name == "Select") return static_cast<void>(StartRoutine(SureSelectCrew()));
    if (name == "LeftBtn") return static_cast<void>(StartRoutine(TurnPage(mDragMoveType::Left, 1)));
    if (name == "RightBtn") return static_cast<void>(StartRoutine(TurnPage(mDragMoveType::Right, 1)));
    if (name == "backbutton") {
        HideEtnerPanel();
        const std::string stars = std::to_string(recordStateModel->CurrentStar());
        return pluginManager->LogEvent("Scene_Selection_Back_Button_After_1st_Time_Flow", "Progress", stars);
    }
    if (name == "VotingClosePopup") {
        poses_->SetCanRandomAnim(true);
        // The first member of a crew gets the flag "Left", all after the first get "Right".
        for (const auto& [index, crew] : crews->All())
            for (size_t i = 0; i < crew.members.size(); ++i) crew.members[i]->selfAnimator->SetBool(i ? "Right" : "Left", true);
        return;
    }
    // Names such as "Rank" or "Videos" do nothing here but reach the log below; an unknown name
    // returns before it.
    if (name == "SelectCrew") SelectCrew();
    else if (name == "MainSceneHomeButton") mainCtrl->ShowPopup("UITemplates/GameProfileUIPopup", IModalMaskType::Masked);
    else if (name != "Rank" && name != "StarNotEnough" && name != "Videos" && name != "MoreApps") return;
    LogFirstSelection(name == "SelectCrew" ? "Crew" : name);
}

void GameMainSceneManagerOld::LogFirstSelection(const std::string& clicked) {
    static constexpr const char* told = "TutorialSelectionKey";
    // Logged once for a record: the key written below stops later calls, and nothing counts before
    // the guide is over.
    if (!mainCtrl->isGuideOver() || recordStateModel->HasKey(told)) return;
    pluginManager->LogEvent("First_Time_Flow_After_Tutorial_Selection", "Clicked", clicked);
    recordStateModel->SetData(told, 1);
}

bool GameMainSceneManagerOld::HandleBackButtonPress() {
    // The nearest thing is ended first. Clearing `pointing_` ends the wait in `PointAt` just as a
    // touch does; only when no hand was waiting is the bubble hurried on.
    if (std::exchange(pointing_, false) || KiwaDialogManager::Hurry()) return true;
    if (showState->videoPopupIsShow) return false;
    if (isStory_) return true;
    if (!mainCtrl->AllowUiTouch) return false;
    if (mSelectCrewUIControl->IsShowSelectCrewPanel()) {
        // Back confirms the crew now in front instead of returning to the former one, so it needs
        // the same as the button: touch enabled and a crew that may be selected.
        if (!mainCtrl->GetTouchEnable() || !mSelectCrewUIControl->SlectButEnableState()) return false;
        nameButtonSignal->Dispatch("Select");
    } else if (mUIControl->IsShowEnterPanel()) HideEtnerPanel();
    else Go(EnteySceneClickType::From_Other, GameSceneID::CoverPage);
    return true;
}

void GameMainSceneManagerOld::Go(EnteySceneClickType how, GameSceneID scene) {
    // Set before the signal, so that whoever loads the scene finds it.
    gameData->ClickEnteySceneType = how;
    loadLevelSignal->Dispatch(scene);
}

// What others tell

void GameMainSceneManagerOld::ChangeSceneId(GameSceneID target) {
    // The first call has no scene to end. Going from None to the hub only starts a count; from a
    // venue to the hub ends the venue's and starts the hub's.
    if (curSceneId_ != GameSceneID::None) {
        gameData->ClickEnteySceneType = EnteySceneClickType::From_Other;
        pluginManager->EndCurSceneDurationFlurry(curSceneId_, false);
    }
    pluginManager->StartCurSceneDurationFlurry(target, false);
    curSceneId_ = target;
}

void GameMainSceneManagerOld::UpdateDoorInfo() {
    // `UpdateProgeress` is for a bar that is active; otherwise the current and highest stars are
    // handed over directly.
    if (mUIControl->mainProgressBar->object->Active()) mUIControl->mainProgressBar->UpdateProgeress();
    else mUIControl->mainProgressBar->updateStatus(recordStateModel->CurrentStar(), recordStateModel->Data().maxStar);
}

void GameMainSceneManagerOld::UpdateShow() {
    // The current stars are raised to the highest before the bar is updated.
    recordStateModel->SetCurrentStar(recordStateModel->Data().maxStar);
    mUIControl->mainProgressBar->UpdateProgeress();
}

static void EnableSounds(const Ref<GameCharacterController>& who, bool enable) {
    if (!who) return;
    for (const Ref<SoundSource>& voice : who->object->AllBelow<SoundSource>(true)) voice->SetEnabled(enable);
}

void GameMainSceneManagerOld::SetCharacterSoundEnable(bool enable) { EnableSounds(she_, enable); }

void GameMainSceneManagerOld::SetCrewSoundEnable(bool enable) {
    // Only crews brought so far are reached; one built later is not touched by an earlier call.
    for (const auto& [index, crew] : crews->All())
        for (const Ref<GameCharacterController>& member : crew.members) EnableSounds(member, enable);
}

// The choice of a crew

Routine GameMainSceneManagerOld::BuildCrew(int index) {
    // This makes it cheap to ask for a crew again, as `TurnPage` does at every turn.
    if (crews->Has(index)) co_return;
    const bool chosen = index == crews->Chosen();
    co_await crews->Build(index, chosen ? crewshowDefaultPos : outOfSight);
    const CrewGroups::CrewGroup& crew = crews->Group(index);
    const Ref<CrewGroupSelectControl> slides = crew.root->GetOrAdd<CrewGroupSelectControl>();
    slides->CrewIndex = index;
    slides->crews = crews;
    const Ref<Camera> camera = Camera::Main();
    const float depth = camera->ToScreen({0, 0, -3.58f}).z;
    // The width of the screen in world units at the depth where she stands: both edges are carried
    // back into the world at that depth and their x compared. The camera must be in its place by
    // now, as this is measured once for each crew.
    slides->screenWidth = std::abs(camera->ToWorld({0, 0, depth}).x - camera->ToWorld({Screen::Width(), 0, depth}).x);
    crew.marker->refeshStateCallBack = [panel = mSelectCrewUIControl] { panel->UpdateSelectBtn(); };
    // The chosen crew stands turned by 10 degrees; `SelectCrew` turns it straight while it comes
    // forward.
    if (chosen) crew.root->SetAngles({0, 10, 0});
}

void GameMainSceneManagerOld::ShowGlow(bool show) {
    if (!crewGlow_) return;
    crewGlow_->SetActive(show);
    if (!show) return;
    // This puts the glow at (0, 0.15, -3.58), 0.2 from where the crew stands. Hiding is immediate,
    // but each showing fades in from nothing.
    crewGlow_->SetWorldPosition(crewInFront + Vector3(0, 0, -0.2f));
    for (const Ref<SpriteRenderer>& light : crewGlow_->AllBelow<SpriteRenderer>())
        Tween::Number(0, 1, 0.3f, [light](float part) { light->OwnMaterial()->SetColor("_TintColor", Mix(off, rest, part)); }).For(crewGlow_);
}

void GameMainSceneManagerOld::SelectCrew() {
    // The check for the open panel also keeps the swipe from being added a second time.
    if (gameData->popupIsShow || mSelectCrewUIControl->IsShowSelectCrewPanel()) return;
    KiwaSignals::SwipeGestureSignal.Add<&GameMainSceneManagerOld::ProcessSwipGesture>(this);
    pluginManager->LogEvent(mainCtrl->isGuideOver() ? "Select_Crew_Scene_Start_After_1st_Time_Flow" : "First_Time_Flow_13_Select_Crew_Scene_Start");
    pluginManager->SceneEntryRecord("Crew Selection", false);
    pluginManager->ShowSceneStartDurationFlurry("Crew Selection", false);
    pluginManager->StartSceneEntryFlurry(EnteySceneClickType::From_Other, false, "Crew Selection");
    mainCtrl->SetTouchEnable(false);
    mUIControl->ShowOrHideGuide(false, {0, 0, 0});
    const int chosen = crews->Chosen();
    gameData->mCurSlectCrewInCrewScene = chosen;
    soundManager->PlaySound({"1.01"});

    const Ref<Object> crew = crews->Group(chosen).root;
    const Vector3 from = crew->WorldPosition(), way = crewInFront - from;
    // The way bows to the left. From (-1.05, 0.06, -4.2) the straight middle would be at x =
    // -0.525, but the point there is moved by 0.15 to -0.675; the quarters are moved by 0.1.
    const std::vector<Vector3> points{from,
                                      from,
                                      from + way * 0.25f - Vector3(0.1f, 0, 0),
                                      from + way * 0.5f - Vector3(0.15f, 0, 0),
                                      from + way * 0.75f - Vector3(0.1f, 0, 0),
                                      crewInFront,
                                      crewInFront};
    Tween::TurnLocal(crew, {0, 0, 0}, 0.8f);
    // The mask goes and the glow comes only on arrival, because `ShowGlow` uses the final place
    // and not that of the moving crew.
    Tween::Move(crew, Path::Through(points), 0.8f).With(Ease::OutQuart).Then([self = Ref<GameMainSceneManagerOld>(this)] {
        self->mGuideControl->MaskUI()->SetActive(false);
        self->ShowGlow(true);
    });
    FadeHalo(rest, dark, 0.3f);
    Tween::MoveLocal(body_, stepsBack, 0.3f);
    // Set before `ShowPanelUI`, which starts what ends in this call.
    mSelectCrewUIControl->OnMaskShowOver = [data = &*gameData, chosen] { data->mShowOtherCrewSignal.Dispatch(chosen); };
    mSelectCrewUIControl->ShowPanelUI();
}

void GameMainSceneManagerOld::ProcessSwipGesture(SwipeGesture swipe) {
    using enum SwipeDirection;
    if (!mainCtrl->GetTouchEnable() || swipe.direction == Up || swipe.direction == Down || swipe.direction == None) return;
    // Slanting swipes count by their side. A swipe to the right acts as the left button, as if the
    // crew were pulled along by the finger.
    const bool right = swipe.direction == Right || swipe.direction == UpperRight || swipe.direction == LowerRight;
    OnButtonClick(right ? "LeftBtn" : "RightBtn");
}

Routine GameMainSceneManagerOld::TurnPage(mDragMoveType way, int step) {
    guidUIButton->SetActive(false);
    // `crewsMove_` is shared with `SureSelectCrew`, so no crew can be confirmed during a turn or
    // turned while being confirmed.
    if (crewsMove_ || crews->Count() < 2 || !mSelectCrewUIControl->IsShowSelectCrewPanel()) co_return;
    crewsMove_ = true;
    ShowGlow(false);
    mainCtrl->SetTouchEnable(false);
    // With five crews, two steps right from 3 give 5, which is crew 0; one step left from 0 gives
    // 4. The crew after the target is built too, so the next turn finds it ready.
    const int side = way == mDragMoveType::Left ? -1 : 1, target = crews->Around(gameData->mCurSlectCrewInCrewScene + side * step);
    for (const int crew : {target, crews->Around(target + side)}) co_await BuildCrew(crew);
    // Both crews must exist before this. The wait below leaves time for the slide before touch and
    // buttons work again.
    gameData->mSelectCrewSignal.Dispatch(target, way, step);
    co_await Seconds{0.7f};
    mainCtrl->SetTouchEnable(true);
    crewsMove_ = false;
    gameData->mCurSlectCrewInCrewScene = target;
    mSelectCrewUIControl->UpdateArrowBtn();
    ShowGlow(true);
    const char* const seen = mainCtrl->isGuideOver() ? "Crew_Impression_After_1st_Time_Flow" : "First_Time_Flow_14_Crew_Impression";
    // Crews are logged from 1, so index 0 is "Crew1".
    pluginManager->LogEvent(seen, "Crew", fmt::format("Crew{}", target + 1));
    mSelectCrewUIControl->UpdatePageSelectPos();
    ShowSelectCrewOkButtonTip();
}

void GameMainSceneManagerOld::ShowSelectCrewOkButtonTip() {
    // `CrewStep` switches the hint on and `SureSelectCrew` off; between them it returns after each
    // turn that ends at a selectable crew.
    if (!pointsAtSelect_ || !mSelectCrewUIControl->SlectButEnableState()) return;
    guidUIButton->SetActive(true);
    guidUIButton->SetScale({-0.8f, 0.8f, 0.8f});  // from the left, and the button below takes the touch
    guidUIButton->Child("Touch")->SetActive(false);
    guidUIButton->SetWorldPosition(topRightAnchor->WorldPosition());
}

Routine GameMainSceneManagerOld::SureSelectCrew() {
    if (crewsMove_ || !mSelectCrewUIControl->IsShowSelectCrewPanel()) co_return;
    crewsMove_ = true;
    guidUIButton->SetActive(false);
    pointsAtSelect_ = false;
    ShowGlow(false);
    KiwaSignals::SwipeGestureSignal.Remove<&GameMainSceneManagerOld::ProcessSwipGesture>(this);
    mainCtrl->SetTouchEnable(false);
    mSelectCrewUIControl->HidePanel();
    const int chosen = gameData->mCurSlectCrewInCrewScene;
    // The crew is sent back to the place from which `SelectCrew` fetched it.
    gameData->mSureSelectCrewSignal.Dispatch(chosen, crewshowDefaultPos);
    recordStateModel->Set(&GameRecordData::crewGroupIndex, chosen);
    const std::vector<CrewRoleData>& crew = roles->crewGroupsList[chosen];
    // The record takes two colours, so a crew with fewer than two members leaves the former ones.
    if (crew.size() > 1) recordStateModel->Set(&GameRecordData::crewSkinColorIndex, {crew[0].colorIndex, crew[1].colorIndex});
    co_await Seconds{0.2f};
    Tween::MoveLocal(body_, characterDefaultPos, 0.3f);
    FadeHalo(dark, rest, 0.3f);
    // Her way back takes 0.3 of these 0.6 seconds. The panel counts as shown until then, which
    // keeps taps on the stage from opening another choice.
    co_await Seconds{0.6f};
    mSelectCrewUIControl->SetShowSelectCrewPanel(false);
    mainCtrl->SetTouchEnable(true);
    crewsMove_ = false;
    const char* const selected = mainCtrl->isGuideOver() ? "Crew_Selected_After_1st_Time_Flow" : "First_Time_Flow_Crew_Selected";
    pluginManager->LogEvent(selected, "Crew", fmt::format("Crew_{}", chosen + 1));
    pluginManager->ShowSceneEndDurationFlurry("Crew Selection", false);
    // Only a new player at this step goes on from here; for the others the choice is finished.
    if (recordStateModel->Data().guideIndex != GuideStep::Ladder) co_return;
    recordStateModel->SetGuideIndex(GuideStep::LastWords);
    gameData->StartFlowNextStepSignal.Dispatch();
}

}  // namespace game
