#include "game/hub/crew/crew_select.h"

#include "engine/time.h"
#include "engine/tween.h"
#include "game/core/scene_ids.h"
#include "game/dancers/crew_role.h"
#include "game/hub/hub_stage.h"
#include "game/kit/touch_shield.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<SkinColorBarControl, GameSelectCrewSceneManager> registered;

static constexpr float ScreenRatio = 2.9f, characterDistance = -3.2f;
static constexpr int skins[] = {0, 2, 5};  // of the three buttons

static int ButtonOf(int skin) { return skin == 2 ? 1 : skin == 5 ? 2 : 0; }

void SkinColorBarControl::SetColorType(int index) {
    if (index < 0 || index >= static_cast<int>(colorIcons.size())) return;
    selectEffect->SetWorldPosition(colorIcons[index]->WorldPosition());
    curColorIndex_ = index;
}

// Arriving and leaving

void GameSelectCrewSceneManager::OnRegister() {
    GameView::OnRegister();
    delayLoadLevelSignal->Dispatch(true);
    pluginManager->LogEvent(mainCtrl->isGuideOver() ? "Select_Crew_Scene_Start_After_1st_Time_Flow" : "First_Time_Flow_6_Select_Crew_Scene_Start");
    if (recordStateModel->Data().crewGroupIndex < 0) recordStateModel->Set(&GameRecordData::crewGroupIndex, 0);
}

void GameSelectCrewSceneManager::AddListeners() {
    KiwaSignals::DragGestureSignal.Add<&GameSelectCrewSceneManager::ProcessDragGesture>(this);
    nameButtonSignal->Add<&GameSelectCrewSceneManager::OnButtonClick>(this);
    gameData->endSceneSignal.Add<&GameSelectCrewSceneManager::clearCrewInfo>(this);
}

void GameSelectCrewSceneManager::OnStart() {
    GameView::OnStart();
    soundManager->StopSoundLayer(SoundLayer::Music);
    soundManager->PlaySound(CustomSoundMapping::Map().MapBgMusic, SoundLayer::Music, true);
    recordStateModel->SetFirstEnteredScene(GameSceneID::SelectCrew, false);
    StartRoutine(BuildCrews());
}

Routine GameSelectCrewSceneManager::BuildCrews() {
    const TouchShield shield(GameMainController::Instance());
    const Ref<Camera> camera = Camera::Main();
    camera_ = camera->object;
    const float depth = camera->ToScreen({0, 0, mDistance}).z;
    pageWidth_ = std::abs(camera->ToWorld({0, 0, depth}).x - camera->ToWorld({Screen::Width(), 0, depth}).x) / ScreenRatio;
    const Vector3 place{CharacterCamera->object->WorldPosition().x, 0.01f, characterDistance};
    if (const Ref<Object> glow = StandOnStage(*dressController, targetAnimController, place)) glow->Destroy();
    const Ref<GameCharacterController> she = dressController->mCharacterController;
    she->MakeCharacterFaceToCamera(CharacterCamera->object);
    poses_ = she->mCharacterTrans->GetOrAdd<RandomControlControl>();
    poses_->SetCanRandomAnim(true);
    while (!she->IsAllClothReady()) co_await NextFrame{};
    she->mCharacterTrans->SetLayerBelow(CharacterCamera->layers.front());
    for (int crew = 0; crew < crews->Count(); ++crew) co_await crews->Build(crew, {crewPos(crew), 0, mDistance});

    pages->Get<PageDots>()->InitPageBar(crews->Count());
    GoTo(crews->Chosen());
    camera_->SetPosition({crewPos(page_), camera_->Position().y, camera_->Position().z});
    const std::vector<int>& stored = recordStateModel->Data().crewSkinColorIndex;
    for (int i = 0; i < 2 && i < static_cast<int>(stored.size()); ++i) {
        const Ref<CharacterColorControl> member = InFront(i);
        if (!member) continue;
        member->object->Get<GameCrewRoleController>()->SetSkinColor(stored[i]);
        member->ColorIndex = ButtonOf(stored[i]);
        member->RecordColors();
    }
    UpdateColorBar();
    delayLoadLevelSignal->Dispatch(false);
}

void GameSelectCrewSceneManager::clearCrewInfo(GameSceneID) {
    StopRoutines();
    crews->Clear();
    if (poses_) Object::Destroy(poses_.Get());
    if (const Ref<Object> she = dressController->mCharacterTrans) she->SetLayerBelow(0);
}

// Buttons

void GameSelectCrewSceneManager::OnButtonClick(const std::string& name) {
    if (name == "Select") {
        if (InFront(1)) recordStateModel->Set(&GameRecordData::crewSkinColorIndex, {skins[InFront(0)->ColorIndex], skins[InFront(1)->ColorIndex]});
        recordStateModel->Set(&GameRecordData::crewGroupIndex, page_);
        return loadLevelSignal->Dispatch(mainCtrl->isGuideOver() ? GameSceneID::Show : GameSceneID::MainScene);
    }
    if (name == "LeftBtn" || name == "RightBtn") {
        const int page = std::clamp(page_ + (name == "LeftBtn" ? -1 : 1), 0, crews->Count() - 1);
        if (page == page_) return;
        page_ = page;
        StartRoutine(SelectCrewCameraAnim(), "page");
        return;
    }
    // "color1_L" to "color3_R"
    if (name.size() == 8 && name.starts_with("color") && name[5] >= '1' && name[5] <= '3') OnColorBtnClick(name.ends_with("_R"), name[5] - '1');
}

Ref<CharacterColorControl> GameSelectCrewSceneManager::InFront(int number) const {
    const auto& members = crews->Group(page_).members;
    return number < static_cast<int>(members.size()) && members.size() > 1 ? members[number]->object->Get<CharacterColorControl>() : nullptr;
}

void GameSelectCrewSceneManager::OnColorBtnClick(int barindex, int colorIndex) {
    const Ref<CharacterColorControl> member = InFront(barindex);
    if (!member) return;
    member->ColorIndex = colorIndex;
    skinbars[barindex]->SetColorType(colorIndex);
    member->object->Get<GameCrewRoleController>()->SetSkinColor(skins[colorIndex]);
    member->RecordColors();
}

void GameSelectCrewSceneManager::UpdateColorBar() {
    for (int i = 0; i < 2; ++i)
        if (const Ref<CharacterColorControl> member = InFront(i)) skinbars[i]->SetColorType(member->ColorIndex);
}

void GameSelectCrewSceneManager::UpdateSlectBtn() {
    const auto show = [](const std::vector<Ref<Object>>& arrow, bool live) {
        arrow[0]->SetActive(live);
        arrow[1]->SetActive(!live);
    };
    show(leftbtn, page_ > 0);
    show(rightbtn, page_ < crews->Count() - 1);
}

// Going along

int GameSelectCrewSceneManager::GetIndexByCameraPos(float x) const {
    return std::clamp(static_cast<int>(std::ceil(-x / pageWidth_ - 0.5f)), 0, crews->Count() - 1);
}

void GameSelectCrewSceneManager::GoTo(int page) {
    page_ = page;
    pages->Get<PageDots>()->UpdatePageSelectPos(page);
    UpdateSlectBtn();
    mSelectCrewSignal->Dispatch(page);
}

void GameSelectCrewSceneManager::ProcessDragGesture(DragGesture drag) {
    if (!mainCtrl->SceneTranstionFinished() || !camera_ || !mainCtrl->GetTouchEnable()) return;
    if (drag.phase == GesturePhase::Started) onButton_ = mainCtrl->IsUITouched();
    if (onButton_) return;
    if (drag.phase == GesturePhase::Ended) return static_cast<void>(StartRoutine(SelectCrewCameraAnim(), "page"));
    camera_->SetPosition(camera_->Position() + Vector3(drag.deltaMove.x * Time::Delta() * 0.15f, 0, 0));
    const int page = GetIndexByCameraPos(camera_->Position().x);
    if (page == page_) return;
    GoTo(page);
    UpdateColorBar();
}

Routine GameSelectCrewSceneManager::SelectCrewCameraAnim() {
    const TouchShield shield(GameMainController::Instance());
    Tween::MoveLocalX(camera_, crewPos(page_), 0.5f).With(Ease::InOutQuad);
    GoTo(page_);
    poses_->ShowPose();
    co_await Seconds{0.5f};
    UpdateColorBar();
}

}  // namespace game
