#include "game/venues/dressup/dressup_scene.h"

#include "engine/engine.h"
#include "engine/events.h"
#include "engine/grid_layout.h"
#include "engine/resources.h"
#include "engine/scroll_view.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/tween.h"
#include "game/core/scene_categories.h"
#include "game/core/test_settings.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameDressupSceneManager> registered;

namespace {

constexpr Vector3 CameraFar{-1.5f, 10.9f, 23.9f}, CameraNear{0.3f, 10.9f, 12.4f};
constexpr Vector3 CharacterPlace{2.4f, 0, 0.89f};
constexpr int HandIndex = 0;

// The height of a column of cells.
float ListHeight(int rows, const GridLayout& grid) {
    const auto count = static_cast<float>(rows);
    return grid.cell.y * count + grid.spacing.y * (count - 1) + 20;
}

}  // namespace

void GameDressupSceneManager::OnRegister() {
    GameSceneManagerBase::OnRegister();
    delayLoadLevelSignal->Dispatch(true);
    dressController->changedCategory.clear();
    dressController->changedDress.clear();
    dressController->currentCategory = "Dressup_Leotards";
}

void GameDressupSceneManager::OnUnRegister() {
    if (characterController_) characterController_->SaveClothRecord();
    categories->lastSceneUICategoryData = nullptr;
    targetAnimatorController = nullptr;
    Resources::FreeUnused();
    GameSceneManagerBase::OnUnRegister();
}

void GameDressupSceneManager::AddListeners() {
    GameSceneManagerBase::AddListeners();
    using Self = GameDressupSceneManager;
    KiwaSignals::DragGestureSignal.Add<&Self::OnDragged>(this);
    KiwaSignals::PinchGestureSignal.Add<&Self::OnPinched>(this);
    KiwaSignals::DownEventSignal.Add<&Self::OnFingerDown>(this);
    KiwaSignals::UpEventSignal.Add<&Self::OnFingerUp>(this);
    KiwaSignals::uiCategorySelectSignal.Add<&Self::OnCategorySelected>(this);
    KiwaSignals::playDressAnimByTypeSignal.Add<&Self::PlayDressAnimByType>(this);
    KiwaSignals::GameGenerGiftSignal.Add<&Self::NextButton>(this);
    gameData->playAnimSignal.Add<&Self::PlayAnim>(this);
    gameRequestGiftSignal->Add<&Self::ResetCamera>(this);
}

void GameDressupSceneManager::OnStart() {
    GameSceneManagerBase::OnStart();
    mMainCamera_ = Camera::Main();
    Object& camera = *mMainCamera_->object;
    camera.SetPosition(CameraFar);
    camera.SetAngles({10, 180, 0});
    camera.SetScale(1);
    if (BackMapButton) BackMapButton->SetActive(mainController->isGuideOver());
    mBgTextureTrans_ = Object::Find("Canvas_SceneBg_Texture");
    StartRoutine(InitCharacter());
}

void GameDressupSceneManager::OnUpdate() {
    if (!characterAnimator_) return;
    poses_.Try(*characterAnimator_);
    if (Keys::Pressed('D') && KiwaSettings::TestMode())  // how clothes fit a thin body
        gameData->setTargetMorphValueByIndexSignal.Dispatch(mCharacterTrans_, DesignFaceStep::Fat, 0);
    if (needShowTip_ && !isFignerDown_ && Time::Now() > unhandleTime_) ShowItemTip();
}

// She comes and goes

Routine GameDressupSceneManager::InitCharacter() {
    characterController_ = dressController->CreateMainCharacter(true);
    PlaceCharacter();
    Shelf::MakeTabs(Object::Find("Gride - BigCategory"), mSceneId, *initCategoryButtonSignal);
    while (!characterController_->IsAllClothReady()) co_await EndOfFrame{};

    if (const auto touch = mCharacterTrans_->Get<CapsuleCollider>()) {
        touch->radius = 1.1f;  // nearly everything beside the lists counts as her
        touch->height = 2.1f;
    }
    for (const Ref<Object>& part : {mirrorModel, mBgTextureTrans_})
        if (part) part->SetParent(mSceneRootTrans_.Get(), Keep::World);
    delayLoadLevelSignal->Dispatch(false);
    EnterFirstTime();
    FetchAhead();

    while (!mainController->SceneTranstionFinished()) co_await EndOfFrame{};
    const bool guided = !mainController->isGuideOver();
    if (guided) pluginManager->LogEvent("FirstTimeFlow_3_Enter_DU_Scene");
    unhandleTime_ = Time::Now() + 1;
    needShowTip_ = guided;
    KiwaSignals::uiItemSelectSignal.Add<&GameDressupSceneManager::OnItemSelected>(this);
}

void GameDressupSceneManager::PlaceCharacter() {
    visit_.emplace(*dressController, targetAnimatorController, CharacterPlace, 10);
    mCharacterTrans_ = characterController_->mCharacterTrans;
    mSceneRootTrans_ = dressController->mCharacterRootTrans;
    characterAnimator_ = characterController_->selfAnimator;
    characterController_->MakeCharacterFaceToCamera();
    if (!roateRoleTip) return;
    roateRoleTip->SetParent(mCharacterTrans_.Get());
    roateRoleTip->SetPosition({0, 0, 0});
    roateRoleTip->SetScale(0.8f);
}

void GameDressupSceneManager::EnterFirstTime() {
    if (recordStateModel->GetSceneComplteCount(mSceneId) > 0) return;
    gameData->sceneIdList.push_back(mSceneId);
    gameData->AddCompleteScene(mSceneId);
    recordStateModel->SetFirstEnteredScene(mSceneId, false);
}

void GameDressupSceneManager::PlayEnd(GameSceneID next) {
    GameSceneManagerBase::PlayEnd(next);
    StopRoutines();
    if (mCharacterTrans_) Restore();
}

void GameDressupSceneManager::Restore() {
    if (mirrorModel) mirrorModel->SetParent(mirrorParent.Get(), Keep::World);
    visit_.reset();
    characterAnimator_ = nullptr;
    for (const Ref<Object>& part : {mBgTextureTrans_, roateRoleTip})
        if (part) part->Destroy();
}

// The clothes of a tab

void GameDressupSceneManager::StartList(const KiwaUICategoryData& category) {
    if (category.itemTemplateName.empty()) return;
    StopRoutine("items");
    StartRoutine(FillList(category), "items");
}

Routine GameDressupSceneManager::FillList(KiwaUICategoryData category) {
    LookAtCategory(category);
    const Ref<ScrollView> list = itemGrideTrans->GetAbove<ScrollView>();
    if (list) list->SetEnabled(false);
    while (itemGrideTrans->ChildCount() > 0) poolManager->SendItemToPool(itemGrideTrans->Child(0));
    itemGrideTrans->SetPosition({itemGrideTrans->Position().x, -10000, 0});

    const std::vector<const KiwaAssetsHolder*> items = Shelf::ItemsOf(category);
    for (const KiwaAssetsHolder* const item : items) AddItem(*item);
    categories->processNewCategoryItem = false;

    const Ref<GridLayout> grid = itemGrideTrans->Get<GridLayout>();
    grid->cell = category.itemGrideCellVec;
    grid->spacing = category.itemGrideSpace;
    const int rows = grid->columns > 0 ? static_cast<int>(items.size()) / grid->columns : 0;
    const float height = std::max(ListHeight(rows, *grid), Shelf::LeastHeight);
    itemGrideTrans->SetSize({itemGrideTrans->Size().x, height});
    itemGrideTrans->SetPosition({category.itemGrideX, Shelf::PlaceBelow(height), 0});
    co_await EndOfFrame{};
    if (list) list->SetEnabled(true);
}

void GameDressupSceneManager::AddItem(const KiwaAssetsHolder& item) {
    const Ref<Object> button = poolManager->GetItemObject();
    button->SetParent(itemGrideTrans.Get());
    button->SetPosition({0, 0, 0});
    button->SetScale(1);
    button->Rename(item.id);
    const auto data = std::make_shared<KiwaAssetData>();
    data->InitAssetData(item);
    button->GetBelow<GameDressupItemView>(true)->Init(data);
    initCategoryItemsSignal->Dispatch(data);
}

void GameDressupSceneManager::FetchAhead() {
    Shelf::AddTo(wardrobe_, mSceneId, *targetAnimatorController);
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    for (const SoundCue* const cue : {&cues.GoldDown, &cues.GoldFly, &cues.GoldFlyToTarget, &cues.OpenNextButton, &cues.CategoryButtonClick})
        wardrobe_.AddSound(*cue);
    for (const Ref<Object>& later : {nextButton, bubble})
        if (later) wardrobe_.AddPictures(*later);
    StartRoutine(wardrobe_.FetchAll(0.001f));
}

void GameDressupSceneManager::LookAtCategory(const KiwaUICategoryData& category) {
    characterController_->MakeCharacterFaceToCamera();
    Tween::MoveLocal(mMainCamera_->object, glm::mix(CameraFar, category.cameraPos, closeness), 0.5f).With(Ease::OutQuad);
    Tween::MoveLocal(mSceneRootTrans_, category.characterPos * rise, 0.5f).With(Ease::OutQuad);
}

// Her poses

void GameDressupSceneManager::PlayRandomDressAnim() { TakePose(*characterAnimator_, Random::Int(0, 5)); }

void GameDressupSceneManager::PlayDressAnimByType(AssetCategoryType category) {
    if (!characterAnimator_ || !characterAnimator_->IsIn("Idle")) return;
    constexpr int upper = 3, lower = 4;
    using enum AssetCategoryType;
    switch (category) {
        case Dressup_Skirts: case Dressup_Shoes: case Dressup_Socks: return TakePose(*characterAnimator_, lower);
        case Dressup_Top: return TakePose(*characterAnimator_, upper);
        default: return PlayRandomDressAnim();
    }
}

void GameDressupSceneManager::PlayAnim(const std::string& state) {
    Log::Error("pAnimState is : {}", state);
    if (characterAnimator_) characterAnimator_->Play(state);
}

// One finger turns her, or moves her up and down

void GameDressupSceneManager::OnDragged(DragGesture drag) {
    if (!characterAnimator_ || isResetCam_ || modalityManager->IsModalPresent()) return;
    switch (drag.phase) {
        case GesturePhase::Started: return BeginDrag(drag);
        case GesturePhase::Updated:
            if (drag_ == Drag::Moves) MoveCharacter(drag.position);
            if (drag_ == Drag::Turns) CharacterVisit::Turn(*characterController_, drag.deltaMove.x);
            return;
        case GesturePhase::Ended:
            drag_ = Drag::Nothing;
            useTouchGesture_ = false;
            return;
    }
}

void GameDressupSceneManager::BeginDrag(const DragGesture& drag) {
    useTouchGesture_ = true;
    drag_ = Drag::Nothing;
    if (mainController->IsUITouched() || !gameData->dressCanDrag || CharacterVisit::Touched(drag.position) != mCharacterTrans_) return;
    if (std::abs(drag.totalMove.x) > std::abs(drag.totalMove.y)) {
        drag_ = Drag::Turns;
        characterController_->mIsFaceToCamera = false;  // from here on the finger turns her
        if (roateRoleTip) roateRoleTip->Destroy();
        return;
    }
    const Vector3 place = mCharacterTrans_->WorldPosition();
    const std::optional<Vector3> point = UnderFinger(drag.position, place.z);
    if (!point) return;
    drag_ = Drag::Moves;
    mHitPointPos_ = {place.x, point->y, point->z};
    mHitPointOffset_ = mHitPointPos_ - place;
    const float near = std::abs((CameraFar.z - mMainCamera_->object->Position().z) / (CameraFar.z - CameraNear.z));
    mYLimitUp_ = 0.8f * near;
    mYLimitDown_ = 7 * near;
}

void GameDressupSceneManager::MoveCharacter(Vector2 finger) {
    const std::optional<Vector3> point = UnderFinger(finger, mHitPointPos_.z);
    if (!point) return;
    Tween::Cancel(mSceneRootTrans_);
    const float y = std::clamp(point->y - mHitPointOffset_.y, -mYLimitUp_, mYLimitDown_);
    mSceneRootTrans_->SetWorldPosition({mSceneRootTrans_->WorldPosition().x, y, 0});
}

// Where the finger points in an upright plane before the camera.
std::optional<Vector3> GameDressupSceneManager::UnderFinger(Vector2 finger, float depth) const {
    const Ray ray = mMainCamera_->RayThrough(finger);
    if (std::abs(ray.direction.z) < 1e-4f) return std::nullopt;
    return ray.At((depth - ray.origin.z) / ray.direction.z);
}

// Two fingers come nearer

void GameDressupSceneManager::OnPinched(PinchGesture pinch) {
    if (!characterAnimator_ || isResetCam_) return;
    if (pinch.phase == GesturePhase::Started) {
        canZoom_ = !mainController->IsUITouched();
        useTouchGesture_ = true;
        return;
    }
    if (pinch.phase == GesturePhase::Ended) {
        canZoom_ = useTouchGesture_ = false;
        return;
    }
    if (!canZoom_) return;
    Object& camera = *mMainCamera_->object;
    Tween::Cancel(Ref<Object>(&camera));
    const float step = CharacterVisit::Units(pinch.delta) * Time::Delta();
    Vector3 place = camera.Position() - glm::normalize(CameraFar - CameraNear) * step * 0.8f;
    place.x = std::clamp(place.x, CameraFar.x, CameraNear.x);
    place.z = std::clamp(place.z, CameraNear.z, CameraFar.z);
    camera.SetPosition(place);
    if (step < 0) mSceneRootTrans_->SetPosition(mSceneRootTrans_->Position() * (1 - Clamp01(-1.7f * step)));
}

void GameDressupSceneManager::ResetCamera(GameSceneID) {
    if (useTouchGesture_ || !mMainCamera_ || !mSceneRootTrans_) return;
    isResetCam_ = true;
    Tween::MoveLocal(mMainCamera_->object, CameraFar, 0.3f).Then([self = Ref<GameDressupSceneManager>(this)] { self->isResetCam_ = false; });
    Tween::MoveLocalY(mSceneRootTrans_, 0, 0.3f);
}

// The hand that shows what to tap

void GameDressupSceneManager::OnFingerDown(FingerGesture) {
    isFignerDown_ = true;
    gameData->hideFeedTipHandSignal.Dispatch(HandIndex);
}

void GameDressupSceneManager::OnFingerUp(FingerGesture) {
    isFignerDown_ = false;
    unhandleTime_ = Time::Now() + 2;
}

void GameDressupSceneManager::ShowItemTip() {
    unhandleTime_ = Time::Now() + 100000;
    if (mainController->isGuideOver()) return;
    gameData->hideFeedTipHandSignal.Dispatch(HandIndex);
    Log::Error("Show Item Tip ");
    if (const Ref<Object> nearest = Shelf::Middle(*itemGrideTrans)) gameData->showFeedTipHandSignal.Dispatch(HandIndex, false, std::vector<Vector3>(2, nearest->WorldPosition()));
}

// Leaving

bool GameDressupSceneManager::ProcessBackkeyEvent() {
    return (mainController->isGuideOver() || isStarFull_) && GameSceneManagerBase::ProcessBackkeyEvent();
}

void GameDressupSceneManager::NextButton() {
    isStarFull_ = true;
    ResetCamera(mSceneId);  // the star is hers: all of her is seen
    if (characterAnimator_) PlayRandomDressAnim();
    GameSceneManagerBase::NextButton();
}

}  // namespace game
