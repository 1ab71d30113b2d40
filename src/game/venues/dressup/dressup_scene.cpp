#include "game/venues/dressup/dressup_scene.h"

#include "engine/canvas.h"
#include "engine/engine.h"
#include "engine/events.h"
#include "engine/grid_layout.h"
#include "engine/resources.h"
#include "engine/scroll_view.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "engine/tween.h"
#include "game/core/test_settings.h"
#include "game/dancers/role_data.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameDressupSceneManager> registered;

namespace {

constexpr Vector3 CameraFar{-1.5f, 10.9f, 23.9f}, CameraNear{0.3f, 10.9f, 12.4f};
constexpr Vector3 CharacterPlace{2.4f, 0.35f, 0.89f};
constexpr float RoomBesideTheBar = 1450;             // so wide is a screen on which she stands beside it
constexpr Vector3 BelowTheBar{2.4f, -0.02f, 0.89f};  // on others, where it is above her
constexpr Vector3 Nearer{-0.55f, 0.6f, 1.9f};        // than the room behind her, on a phone, where nothing is above her
constexpr Vector3 BoothTop{-183, 296, 0};            // in its picture
constexpr float MorePodium = 1.035f;                 // on a tablet the booth grows from there: her feet stood on the podium's edge
constexpr float BesideTheArrow = 3.05f;              // on a tablet, where it comes close to her feet
constexpr float HeldTimes = 1.35f;                   // as large as it is on a stage
constexpr Color Rose{0.52f, 0.04f, 0.3f, 0.7f};      // her shadow
constexpr Color Quiet{0.93f, 0.83f, 0.97f, 1};       // what is left of the room's light when all looks at her
constexpr int HandIndex = 0;
constexpr float Waits = 0, IsProud = 1, Cheers = 2;  // her moods
constexpr int CheerPose = 5;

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
    if (dressController->mCharacterController) dressController->mCharacterController->SaveClothRecord();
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
    KiwaSignals::uiCategorySelectSignal.Add<&Self::OnCategorySelected>(this);
    KiwaSignals::playDressAnimByTypeSignal.Add<&Self::PlayDressAnimByType>(this);
    KiwaSignals::GameGenerGiftSignal.Add<&Self::NextButton>(this);
    gameData->playAnimSignal.Add<&Self::PlayAnim>(this);
    gameRequestGiftSignal->Add<&Self::ResetCamera>(this);
}

void GameDressupSceneManager::OnStart() {
    GameSceneManagerBase::OnStart();
    mainCamera_ = Camera::Main();
    Object& camera = *mainCamera_->object;
    camera.SetPosition(CameraFar);
    camera.SetAngles({10, 180, 0});
    camera.SetScale(1);
    if (BackMapButton) BackMapButton->SetActive(mainController->isGuideOver());
    if (Canvas::Above(*nextButton)->IsNarrow()) {  // close to the tabs, or they would hide her
        nextButton->SetAnchoredPosition({-530, 92});
        if (bubble) bubble->SetAnchoredPosition({-556, 290});
    }
    bgTextureTrans_ = Object::Find("Canvas_SceneBg_Texture");
    StartRoutine(InitCharacter());
}

void GameDressupSceneManager::OnUpdate() {
    if (!she_) return;
    FadeBooth();
    if (HoldsPompoms()) held_->Update();  // wands are long enough as they are
    ChooseMood();
    if (mood_ != Cheers) poses_.Try(*she_->selfAnimator);
    if (Keys::Pressed('D') && KiwaSettings::TestMode())  // how clothes fit a thin body
        gameData->setTargetMorphValueByIndexSignal.Dispatch(she_->object, DesignFaceStep::Fat, 0);
    if (!Touches::Now().empty()) {
        gameData->hideFeedTipHandSignal.Dispatch(HandIndex);
        handDue_ = Time::Now() + 2;
    } else if (needShowTip_ && Time::Now() > handDue_) ShowItemTip();
}

// The rays of her star take its place.
void GameDressupSceneManager::FadeBooth() {
    const Ref<CanvasGroup> booth = mirrorModel ? mirrorModel->Get<CanvasGroup>() : nullptr;
    if (!booth) return;
    const float step = Time::Delta() / 0.3f;
    booth->alpha = std::clamp(booth->alpha + (mainController->ShowsStar() ? -step : step), 0.f, 1.f);
}

// She comes and goes

Routine GameDressupSceneManager::InitCharacter() {
    PlaceCharacter();
    Shelf::MakeTabs(Object::Find("Gride - BigCategory"), mSceneId, *initCategoryButtonSignal);
    while (!she_->IsAllClothReady()) co_await EndOfFrame{};

    if (const auto touch = she_->object->Get<CapsuleCollider>()) {
        touch->radius = 1.1f;  // nearly everything beside the lists counts as her
        touch->height = 2.1f;
    }
    for (const Ref<Object>& part : {mirrorModel, bgTextureTrans_})
        if (part) part->SetParent(she_->mCharacterRootTrans.Get(), Keep::World);
    delayLoadLevelSignal->Dispatch(false);
    EnterFirstTime();
    FetchAhead();

    while (!mainController->SceneTranstionFinished()) co_await EndOfFrame{};
    const bool guided = !mainController->isGuideOver();
    if (guided) pluginManager->LogEvent("FirstTimeFlow_3_Enter_DU_Scene");
    handDue_ = Time::Now() + 1;
    needShowTip_ = guided;
    KiwaSignals::uiItemSelectSignal.Add<&GameDressupSceneManager::OnItemSelected>(this);
}

void GameDressupSceneManager::PlaceCharacter() {
    const bool narrow = Canvas::Above(*nextButton)->Size().x < RoomBesideTheBar;
    visit_.emplace(*dressController, targetAnimatorController, narrow ? BelowTheBar : CharacterPlace + Nearer, 10);
    if (mirrorModel && narrow) {
        const Vector3 top = mirrorModel->ToWorld(BoothTop);
        mirrorModel->SetScale(mirrorModel->Scale() * MorePodium);
        mirrorModel->SetWorldPosition(mirrorModel->WorldPosition() + top - mirrorModel->ToWorld(BoothTop));
    } else if (mirrorModel) mirrorModel->SetPosition(mirrorModel->Position() + Nearer);
    she_ = visit_->She();
    held_.emplace(she_, HeldTimes);
    visit_->DyeShadow(Rose);
    she_->MakeCharacterFaceToCamera();
    if (!roateRoleTip) return;
    roateRoleTip->SetParent(she_->object);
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
    if (she_) Restore();
}

void GameDressupSceneManager::Restore() {
    if (mirrorModel) mirrorModel->SetParent(mirrorParent.Get(), Keep::World);
    held_.reset();
    visit_.reset();
    she_ = nullptr;
    for (const Ref<Object>& part : {bgTextureTrans_, roateRoleTip})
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
    she_->MakeCharacterFaceToCamera();
    Tween::MoveLocal(mainCamera_->object, CameraFar + (category.cameraPos - CameraFar) * closeness, 0.5f).With(Ease::OutQuad);
    Tween::MoveLocal(she_->mCharacterRootTrans, category.characterPos * rise - Vector3(0, 0, back), 0.5f).With(Ease::OutQuad);
}

// Her poses

bool GameDressupSceneManager::HoldsSomething() const { return she_->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms) != nullptr; }

bool GameDressupSceneManager::HoldsPompoms() const {
    const std::string id = HoldsSomething() ? she_->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms)->targetAssetId() : "";
    return id.starts_with("pom_poms_001") || id.starts_with("pom_poms_002");
}

// Her star is worth more than pom-poms, and these more than a hand on her hip: there they would hide what she has put on.
void GameDressupSceneManager::ChooseMood() {
    const float mood = mood_ == IsProud ? IsProud : HoldsSomething() ? Cheers : Waits;
    if (std::exchange(mood_, mood) == mood) return;
    Animator& she = *she_->selfAnimator;
    she.SetFloat("Proud", mood);
    const bool hangs = mood == Cheers && she.IsIn("Blend Tree") && she.GetFloat("Blend") != CheerPose;  // until that pose is over
    if (hangs || she.IsIn("Idle")) she.Play("Idle");
}

void GameDressupSceneManager::PlayRandomDressAnim() { TakePose(*she_->selfAnimator, Random::Int(0, 5)); }

// She whirls round in what she has put on, and ends before the child, however a finger had turned her.
void GameDressupSceneManager::ShowOff() {
    joy->Play();
    she_->mIsFaceToCamera = false;
    const Vector3 child = she_->object->FromWorld(mainCamera_->object->WorldPosition());
    Tween::TurnBy(Ref<Object>(she_->object), {0, 1, 0}, 360 + glm::degrees(std::atan2(child.x, child.z)), 0.7f)
        .With(Ease::InOutSine)
        .Then([she = she_] { she->MakeCharacterFaceToCamera(); });
}

void GameDressupSceneManager::PlayDressAnimByType(AssetCategoryType category) {
    if (!she_) return;
    ShowOff();
    if (!she_->selfAnimator->IsIn("Idle")) return;
    constexpr int upper = 3, lower = 4;
    using enum AssetCategoryType;
    if (category == Dressup_Pompoms || HoldsSomething()) return TakePose(*she_->selfAnimator, CheerPose);
    switch (category) {
        case Dressup_Skirts:
        case Dressup_Shoes:
        case Dressup_Socks: return TakePose(*she_->selfAnimator, lower);
        case Dressup_Top: return TakePose(*she_->selfAnimator, upper);
        default: return PlayRandomDressAnim();
    }
}

void GameDressupSceneManager::PlayAnim(const std::string& state) {
    Log::Error("pAnimState is : {}", state);
    if (she_) she_->selfAnimator->Play(state);
}

// One finger turns her, or moves her up and down

void GameDressupSceneManager::OnDragged(DragGesture drag) {
    if (!she_ || isResetCam_ || modalityManager->IsModalPresent()) return;
    switch (drag.phase) {
        case GesturePhase::Started: return BeginDrag(drag);
        case GesturePhase::Updated:
            if (drag_ == Drag::Moves) MoveCharacter(drag.position);
            if (drag_ == Drag::Turns) CharacterVisit::Turn(*she_, drag.deltaMove.x);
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
    if (mainController->IsUITouched() || !gameData->dressCanDrag || CharacterVisit::Touched(drag.position) != she_->object) return;
    if (std::abs(drag.totalMove.x) > std::abs(drag.totalMove.y)) {
        drag_ = Drag::Turns;
        she_->mIsFaceToCamera = false;  // from here on the finger turns her
        Tween::Cancel(Ref<Object>(she_->object));
        if (roateRoleTip) roateRoleTip->Destroy();
        return;
    }
    drag_ = Drag::Moves;
    grip_.Take(*she_->object, drag.position);
    const float near = std::abs((CameraFar.z - mainCamera_->object->Position().z) / (CameraFar.z - CameraNear.z));
    yLimitUp_ = 0.8f * near;
    yLimitDown_ = 7 * near;
}

void GameDressupSceneManager::MoveCharacter(Vector2 finger) {
    Object& root = *she_->mCharacterRootTrans;
    Tween::Cancel(she_->mCharacterRootTrans);
    root.SetWorldPosition({root.WorldPosition().x, std::clamp(grip_.Place(finger).y, -yLimitUp_, yLimitDown_), 0});
}

// Two fingers come nearer

void GameDressupSceneManager::OnPinched(PinchGesture pinch) {
    if (!she_ || isResetCam_) return;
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
    Object& camera = *mainCamera_->object;
    Tween::Cancel(Ref<Object>(&camera));
    const float step = CharacterVisit::Units(pinch.delta) * Time::Delta();
    Vector3 place = camera.Position() - glm::normalize(CameraFar - CameraNear) * step * 0.8f;
    place.x = std::clamp(place.x, CameraFar.x, CameraNear.x);
    place.z = std::clamp(place.z, CameraNear.z, CameraFar.z);
    camera.SetPosition(place);
    if (step < 0) she_->mCharacterRootTrans->SetPosition(she_->mCharacterRootTrans->Position() * (1 - Clamp01(-1.7f * step)));
}

void GameDressupSceneManager::ResetCamera(GameSceneID) {
    if (useTouchGesture_ || !mainCamera_ || !she_) return;
    isResetCam_ = true;
    Tween::MoveLocal(mainCamera_->object, CameraFar, 0.3f).Then([self = Ref<GameDressupSceneManager>(this)] { self->isResetCam_ = false; });
    Tween::MoveLocalY(she_->mCharacterRootTrans, 0, 0.3f);
}

// With the star in her hands she cheers; then she can't stand still in her new clothes, and the light is hers alone.
Routine GameDressupSceneManager::BeProud() {
    co_await StarIsSeen();
    if (!she_) co_return;
    for (const Ref<Object>& light : lights) light->SetActive(true);
    if (bgTextureTrans_)
        for (Object* const picture : bgTextureTrans_->Children()) Tween::Color(Ref<Object>(picture), Quiet, 0.6f);
    joy->Play();
    if (Canvas::Above(*nextButton)->IsNarrow()) Tween::MoveLocalX(Ref<Object>(she_->object), BesideTheArrow, 0.4f);
    mood_ = IsProud;
    she_->selfAnimator->SetFloat("Proud", mood_);
    she_->selfAnimator->Play("Idle");
    poses_.Wait(5);
}

// The hand that shows what to tap

void GameDressupSceneManager::ShowItemTip() {
    handDue_ = Time::Now() + 100000;  // after the next touch
    if (mainController->isGuideOver()) return;
    gameData->hideFeedTipHandSignal.Dispatch(HandIndex);
    Log::Error("Show Item Tip ");
    if (const Ref<Object> nearest = Shelf::Middle(*itemGrideTrans, *she_))
        gameData->showFeedTipHandSignal.Dispatch(HandIndex, false, std::vector<Vector3>(2, nearest->WorldPosition()));
}

// Leaving

bool GameDressupSceneManager::ProcessBackkeyEvent() {
    return (mainController->isGuideOver() || isStarFull_) && GameSceneManagerBase::ProcessBackkeyEvent();
}

void GameDressupSceneManager::NextButton() {
    isStarFull_ = true;
    ResetCamera(mSceneId);                      // the star is hers: all of her is seen
    if (roateRoleTip) roateRoleTip->Destroy();  // she turns by herself now, for joy
    StartRoutine(BeProud());
    GameSceneManagerBase::NextButton();
}

}  // namespace game
