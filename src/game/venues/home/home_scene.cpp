#include "game/venues/home/home_scene.h"

#include "engine/canvas.h"
#include "engine/input_field.h"
#include "engine/lens_shift.h"
#include "engine/scroll_view.h"
#include "game/venues/idle_poses.h"

namespace game {

void GameHomeSceneManager::OnRegister() {
    faceDesignData_ = FaceDesignData::Make();
    GameSceneManagerBase::OnRegister();
    delayLoadLevelSignal->Dispatch(true);
    characterNameText->text = gameData->curCharacterName;
    nextButton->SetScale(0);
    InitHomeCategotiesUI();
    StartRoutine(InitCharacter());
}

void GameHomeSceneManager::AddListeners() {
    GameSceneManagerBase::AddListeners();
    KiwaSignals::DragGestureSignal.Add<&GameHomeSceneManager::ProcessDragGesture>(this);
    KiwaSignals::KiwaCharacterNameChangeSingal.Add<&GameHomeSceneManager::CharacterNameChangeEvent>(this);
    gameData->curDesignFaceItemSelectSignal.Add<&GameHomeSceneManager::ProcessItemSelectEvent>(this);
    gameData->ChangeSkinOtherSignal.Add<&GameHomeSceneManager::ProcessItemSkinOther>(this);
    gameData->curDanceButtonUIPressSignal.Add<&GameHomeSceneManager::ProcessDesignFaceUIItemPressEvent>(this);
}

// Tabs and choices

void GameHomeSceneManager::InitHomeCategotiesUI() {
    if (!categoryGrideTrans) categoryGrideTrans = Object::Find("CategoryGrideParent");
    const std::shared_ptr<Template> tab = Template::Load("Home_Category_Button");
    for (const FaceDesignCategory& category : faceDesignData_->designFaceCategoryList) {
        if (!tab) break;
        tab->Make(categoryGrideTrans.Get());
        faceDesignData_->initFaceCategorySignal.Dispatch(category);
    }
    faceDesignData_->curSelectedFaceCategorySignal.Add<&GameHomeSceneManager::OnFaceCategorySelected>(this);
    faceDesignData_->curSelectedFaceCategorySignal.Dispatch(faceDesignData_->designFaceCategoryList.front());
}

void GameHomeSceneManager::OnFaceCategorySelected(const FaceDesignCategory& category) {
    const Ref<Object> grid = itemGrideTrans->object;
    while (grid->ChildCount() > 0) {
        const Ref<Object> old = grid->Child(0);
        old->SetParent(nullptr);
        old->Destroy();
    }
    if (category.faceStep == DesignFaceStep::Eyecolor) FillWithMakeup(AssetCategoryType::Makeup_Eyecolor);
    if (category.faceStep == DesignFaceStep::Eyebrow) FillWithMakeup(AssetCategoryType::Makeup_Eyebrow);
    const std::shared_ptr<Template> choice = Template::Load("Home_FaceDesign_Item");
    for (const FaceDesignItem& item : category.allFaceItems) {
        choice->Make(grid.Get())->Rename(item.itemId);
        faceDesignData_->initFaceItemSignal.Dispatch(item);
    }
    itemGrideTrans->cell = category.grideCellSize;
    itemGrideTrans->spacing = category.grideSpace;
    grid->SetPosition({category.itemGrideX, grid->Position().y, 0});
    itemGrideTrans->LayOut();
    if (const auto window = grid->GetAbove<ScrollView>()) window->SetVerticalPosition(1);
}

void GameHomeSceneManager::FillWithMakeup(AssetCategoryType category) {
    const KiwaDressCategoryConfigHolder* const all = KiwaAssetsManager::instance()->GetTargetCategoryHolder(category);
    const std::shared_ptr<Template> button = Template::Load("Home_Makeup_Item");
    if (!all || !button) return;
    for (const KiwaAssetsHolder& entry : all->assetsHolderList) {
        const Ref<Object> made = button->Make(itemGrideTrans->object);
        made->Rename(entry.id);
        made->FindBelow("changeImage")->SetScale(0.8f);
        const auto item = std::make_shared<KiwaAssetData>();
        item->InitAssetData(entry);
        initCategoryItemsSignal->Dispatch(item);
    }
}

// She

Routine GameHomeSceneManager::InitCharacter() {
    visit_.emplace(*dressController, targetAnimController);
    she_ = visit_->She();
    morphController_ = she_->object->Get<GameMorphController>();
    while (!she_->IsAllClothReady()) co_await NextFrame{};
    she_->MakeCharacterFaceToCamera();
    // The tabs were made before she stood there.
    if (faceDesignData_) faceDesignData_->curSelectedFaceCategorySignal.Dispatch(faceDesignData_->designFaceCategoryList.front());
    delayLoadLevelSignal->Dispatch(false);
    co_await NextFrame{};
    // By now the canvas knows its size. On tablets her name hangs above her head, and the shelf takes half of her room.
    if (Canvas::Above(*nextButton)->IsNarrow()) {
        Camera::Main()->fieldOfView = 36;
        Camera::Main()->object->GetOrAdd<LensShift>()->by = {-0.05f, -0.1f};
    }
    using enum AssetCategoryType;
    visit_->PutAside({Dressup_Glasses, Dressup_Hairdeco, Dressup_Pompoms});  // they would hide what is chosen
    while (!mainController->SceneTranstionFinished()) co_await NextFrame{};
    KiwaSignals::uiItemSelectSignal.Add<&GameHomeSceneManager::OnItemWorn>(this);
}

void GameHomeSceneManager::OnUpdate() {
    const Ref<Animator> animator = she_ ? she_->selfAnimator : nullptr;
    if (!animator || !animator->IsIn("Idle") || animator->NormalizedTime() <= 0.95f || Time::Now() <= currentTime_) return;
    currentTime_ = Time::Now() + 2 + 2 * Random::Float();
    if (Random::Float() <= 0.6f) return;
    TakePose(*animator, Random::Int(0, 5));
}

void GameHomeSceneManager::ProcessDragGesture(DragGesture drag) {
    if (drag.phase == GesturePhase::Started) isUITouched_ = mainController->IsUITouched();
    else if (drag.phase == GesturePhase::Ended) isUITouched_ = false;
    else if (!isUITouched_ && she_) CharacterVisit::Turn(*she_, drag.deltaMove.x);
}

void GameHomeSceneManager::ProcessItemSelectEvent(DesignFaceStep step, const std::string& id, int index) {
    if (id.empty() || !morphController_) return;
    ShowNextButton();
    she_->MakeCharacterFaceToCamera();
    morphController_->SetMorphValue(step, index);
    roles->AddDesignFaceData(step, index);
    she_->SaveClothRecord();
}

void GameHomeSceneManager::ProcessItemSkinOther(DesignFaceStep step, const std::string& id, int index) {
    if (id.empty() || !morphController_) return;
    she_->MakeCharacterFaceToCamera();
    morphController_->SetMorphValue(step, index);
}

void GameHomeSceneManager::ProcessDesignFaceUIItemPressEvent(const std::string& id) {
    if (id.empty()) return;
    designFaceTip->SetActive(false);
    recordStateModel->SetData("HomeDesignFaceTip", true);
}

void GameHomeSceneManager::OnItemWorn(const AssetPointer& item) {
    ProcessDesignFaceUIItemPressEvent(item->targetAssetId());
    ShowNextButton();
}

// Her name, and the way out

void GameHomeSceneManager::CharacterNameChangeEvent() { characterNameText->text = gameData->curCharacterName; }

void GameHomeSceneManager::ShowNextButton() {
    if (std::exchange(nextButtonEnable_, true)) return;
    if (Canvas::Above(*nextButton)->IsNarrow()) {  // she fills what the choices leave: it stands below them
        nextButton->SetAnchoredPosition({-176, 90});
        const Vector3 place = itemGrideTrans->object->WorldPosition();
        itemGrideTrans->object->Parent()->SetOffsets({0, 180}, {0, 0});
        itemGrideTrans->object->SetWorldPosition(place);
    }
    if (effectParticleTemplate) {
        const Ref<Object> burst = effectParticleTemplate->Make(nextButton->Parent());
        burst->SetLayerBelow(nextButton->Layer());
        burst->SetWorldPosition(nextButton->WorldPosition());
        Object::Destroy(burst, 3);
    }
    SpringUp(nextButton);
}

void GameHomeSceneManager::OnButtonClickByName(const std::string& name) {
    if (name == "HomeEditNameButton") {
        mainController->ShowPopup("UITemplates/HomeEditNameUITemplate", IModalMaskType::Masked);
        recordStateModel->SetData("HomeEditNameTip", true);
    } else if (name == "HomeEditNameOk" || name == "HomeEditNameClose") recordStateModel->SetData("FirstFlowEnteredHome", true);
    else if (name == "NextButton") EndHomeScene();
    else GameSceneManagerBase::OnButtonClickByName(name);
}

void GameHomeSceneManager::EndHomeScene() {
    if (std::exchange(isEndHomeScene_, true)) return;
    recordStateModel->SetData("FirstFlowEnteredHome", true);
    recordStateModel->SetData("FansBar", true);
    loadLevelSignal->Dispatch(GameSceneID::MainScene);
}

void GameHomeSceneManager::PlayEnd(GameSceneID next) {
    faceDesignData_.reset();
    StopRoutines();
    visit_.reset();
    recordStateModel->SetFirstEnteredScene(GameSceneID::Home, false);
    recordStateModel->SetData(GameData::characterNameKey, gameData->curCharacterName);
    dressController->SaveMainCharacterClothRecord();
    GameSceneManagerBase::PlayEnd(next);
}

// The field in which she gets her name. What is typed is her name at once.
class TextEditView : public GameView {
public:
    Ref<Text> targetEditText, targetText;  // what is typed, and a hint while there is nothing
    static void Describe(auto& type) {
        FIELDS(type, targetEditText, targetText);
        METHODS(type, ProcessTextChangeEvent);
    }

    void ProcessTextChangeEvent() {
        const Ref<InputField> field = targetEditText ? targetEditText->object->GetAbove<InputField>() : nullptr;
        const std::string name = field ? field->Value() : "";
        if (name.find_first_not_of(' ') == std::string::npos) return;
        gameData->curCharacterName = name;
        recordStateModel->SetData(GameData::characterNameKey, name);
        KiwaSignals::KiwaCharacterNameChangeSingal.Dispatch();
    }

    void OnStart() override {
        GameView::OnStart();
        if (const Ref<InputField> field = targetEditText->object->GetAbove<InputField>()) field->SetValue(gameData->curCharacterName);
    }

    void OnUpdate() override {
        if (targetText) targetText->SetEnabled(targetEditText->text.empty());
    }

private:
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
};

static const Registered<GameHomeSceneManager, TextEditView> registered;

}  // namespace game
