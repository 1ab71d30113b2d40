#include "game/venues/dressup/dressup_views.h"

#include "engine/tween.h"
#include "game/core/game_context.h"
#include "game/venues/shelf.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const GameBindings bindings{[](GameContext& context) { context.Singleton<ChangeColorButtonSignal>(); }};

// Tabs

void GameDressupCategoryView::OnRegister() {
    targetImage_ = object->GetBelow<Image>();
    recordSprite_ = targetImage_->sprite;
    if (contentImage) contentSprite_ = contentImage->sprite;
    GameView::OnRegister();
}

void GameDressupCategoryView::AddListeners() {
    initCategoryButtonSignal->Add<&GameDressupCategoryView::Init>(this);
    KiwaSignals::uiCategorySelectSignal.Add<&GameDressupCategoryView::OnCategorySelected>(this);
}

void GameDressupCategoryView::Init(const KiwaUICategoryData& category) {
    selfCategoryData_ = category;
    initCategoryButtonSignal->Remove<&GameDressupCategoryView::Init>(this);
}

void GameDressupCategoryView::OnPointerDown(PointerEvent&) {
    if (!Waits()) soundManager->PlaySound(CustomSoundMapping::Map().CategoryButtonClick);
}

void GameDressupCategoryView::OnPointerClick(PointerEvent&) {
    if (Waits()) return;
    dressController->currentCategory = selfCategoryData_.categoryName;
    KiwaSignals::uiCategorySelectSignal.Dispatch(selfCategoryData_);
}

void GameDressupCategoryView::Select(bool selected) {
    if (selected == isSelect_) return;
    isSelect_ = selected;
    targetImage_->sprite = selected ? selectSprite : recordSprite_;
    if (contentImage && contentSelectSprite) contentImage->sprite = selected ? contentSelectSprite : contentSprite_;
    Tween::Scale(targetImage_->object, selected ? 1.14f : 1.f, 0.25f).With(Ease::OutBack);
}

// Clothes

void GameDressupItemView::OnRegister() {
    GameView::OnRegister();
    HideLocks();
    Select(isSelect_);
}

void GameDressupItemView::AddListeners() {
    dressupItemInitSignal->Add<&GameDressupItemView::Init>(this);
    KiwaSignals::uiItemSelectSignal.Add<&GameDressupItemView::OnItemSelected>(this);
}

void GameDressupItemView::HideLocks() {
    for (const Ref<Object>& mark : {mLockekObj, mGetFreeObj, rankLockUI})
        if (mark) mark->SetActive(false);
}

void GameDressupItemView::Select(bool selected) {
    isSelect_ = selected;
    if (mSelectObj) mSelectObj->SetActive(selected);
}

void GameDressupItemView::Init(const AssetPointer& data) {
    dressupItemInitSignal->Remove<&GameDressupItemView::Init>(this);
    clothAssetData_ = data;
    ShowIcon();
    HideLocks();
    const Ref<GameCharacterController> she = dressController->mCurCharacterController;
    const AssetPointer worn = she ? she->GetDressupStatusRef(data->targetCategoryType()) : nullptr;
    Select(worn && worn->targetAssetId() == data->targetAssetId());
}

void GameDressupItemView::ShowIcon() {
    const KiwaAssetsHolder& item = clothAssetData_->AssetsHolder();
    if (!mTargetImage || item.imageHolderList.empty()) return;
    const std::string& path = item.imageHolderList.front().imagePath;
    mTargetImage->material = nullptr;
    if (!item.iconChangeColor) {
        const std::shared_ptr<Texture> texture = Texture::Load(path);
        if (!texture) return;
        mTargetImage->sprite = Sprite::Of(texture, {0, 0});
        mTargetImage->color = {};
        mTargetImage->SetNativeSize();
    } else if (const std::shared_ptr<Material> material = Material::Load(path)) {
        mTargetImage->material = material->Copy();
        if (const std::shared_ptr<Texture> texture = material->GetTexture())
            mTargetImage->object->SetSize(Vector2(texture->Width(), texture->Height()));
    }
}

void GameDressupItemView::OnPointerDown(PointerEvent&) {
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
    if (clothAssetData_) dressController->Expect(clothAssetData_->AssetsHolder());
}

void GameDressupItemView::OnPointerClick(PointerEvent&) {
    const Ref<GameCharacterController> she = dressController->mCurCharacterController;
    if (!she || !clothAssetData_) return;
    if (isSelect_) {
        she->RemoveClothByClothAssetData(clothAssetData_, true);
        return;
    }
    she->MakeCharacterFaceToCamera();
    she->RequestNewClothByClothAssetData(clothAssetData_, true);
    KiwaSignals::playDressAnimByTypeSignal.Dispatch(clothAssetData_->targetCategoryType());
    Reward();
}

void GameDressupItemView::Reward() {
    if (AddNew(dressController->changedDress, clothAssetData_->targetAssetId())) {
        const bool firstTime = recordStateModel->GetSceneComplteCount(gameData->CurSceneID()) == 0, precious = clothAssetData_->lockDefault();
        KiwaSignals::GenerateStarSingal.Dispatch(3, firstTime || precious ? 35 : 25);
    }
    AddNew(dressController->changedCategory, dressController->currentCategory);
}

void GameDressupItemView::OnItemSelected(const AssetPointer& item) {
    if (clothAssetData_ && item->targetCategoryType() == clothAssetData_->targetCategoryType())
        Select(item->targetAssetId() == clothAssetData_->targetAssetId());
}

// Colours

class GameDressupChangeColorView : public GameView {
public:
    ChangeColorType targetColorType = ChangeColorType::White;
    bool isSelect = false;
    Ref<Object> selectEffectObj, parentTrans;  // the mark, and the panel: its parent unless it says otherwise
    Color targetChangeColor;

    static void Describe(auto& type) { FIELDS(type, targetColorType, isSelect, selectEffectObj, parentTrans, targetChangeColor); }

    void OnPointerClick(PointerEvent&) override {
        changeColorButtonSignal->Dispatch(ChangeColorType::UnSelect);
        Select(true);
        changeColorSignal->Dispatch(targetChangeColor);
    }

protected:
    void OnRegister() override {
        GameView::OnRegister();
        if (!parentTrans) parentTrans = object->Parent();
        Select(isSelect);
        parentTrans->SetScale(0);
    }

    void AddListeners() override { changeColorButtonSignal->Add<&GameDressupChangeColorView::OnStatus>(this); }

private:
    void OnStatus(ChangeColorType status) {
        switch (status) {
            case ChangeColorType::Appear: Tween::Scale(parentTrans, 1, 0.2f).With(Ease::OutBack); break;
            case ChangeColorType::Disappear: Tween::Scale(parentTrans, 0, 0.2f).With(Ease::InBack); break;
            case ChangeColorType::UnSelect: Select(false); break;
            case ChangeColorType::BeDefault: Select(targetColorType == ChangeColorType::White); break;
            default: break;
        }
    }

    void Select(bool selected) {
        isSelect = selected;
        if (selectEffectObj) selectEffectObj->SetActive(selected);
    }

    Inject<ChangeColorSignal> changeColorSignal{this};
    Inject<ChangeColorButtonSignal> changeColorButtonSignal{this};
};

// A picture that blinks until somebody has followed it.
class NextGuideControl : public Component {
public:
    float showTime = 0.5f, showIntervalTime = 0.5f;
    bool CanShowGuide = false;
    Ref<Image> mainImage;

    static void Describe(auto& type) { FIELDS(type, showTime, showIntervalTime, CanShowGuide, mainImage); }

    void OnStart() override {
        if (!mainImage) mainImage = object->Get<Image>();
        if (!mainImage) {
            object->Destroy();
            return;
        }
        CanShowGuide = true;
        StartRoutine(Blink());
    }

private:
    Routine Blink() {
        while (CanShowGuide) {
            mainImage->SetEnabled(true);
            co_await Seconds{showTime};
            mainImage->SetEnabled(false);
            co_await Seconds{showIntervalTime};
        }
    }
};

static const Registered<GameDressupCategoryView, GameDressupItemView, GameDressupChangeColorView, NextGuideControl> registered;

}  // namespace game
