#include "game/venues/home/face_design.h"

#include "presentation/sounds/sound_mapping.h"

namespace game {

static PerRun<std::weak_ptr<FaceDesignData>> newest;

std::shared_ptr<FaceDesignData> FaceDesignData::Instance() { return newest->lock(); }

std::shared_ptr<FaceDesignData> FaceDesignData::Make() {
    using enum DesignFaceStep;
    const auto data = std::make_shared<FaceDesignData>();
    for (const auto& [step, name] :
         {std::pair{Eyecolor, "eyecolor"}, {Eyebrow, "eyebrow"}, {Skin, "skin"}, {Face, "face"}, {Eye, "eye"}, {Nose, "nose"}, {Mouth, "mouth"}}) {
        FaceDesignCategory category;
        category.faceStep = step;
        category.normalSprites = {"common_category_btn_normal", fmt::format("facial_icon_{}", name)};
        category.selectedSprites = {"common_category_btn_focus", fmt::format("facial_icon_{}_xz", name)};
        for (int i = 0; i < 6 && step != Eyecolor && step != Eyebrow; ++i) {
            const bool locked = step != Skin && (i == 1 || i == 4);
            category.allFaceItems.push_back({fmt::format("{}_0{}", name, i + 1), step, i, locked, locked});
        }
        data->designFaceCategoryList.push_back(std::move(category));
    }
    *newest = data;
    return data;
}

// Tabs

class FaceDesignCategoryView : public GameView {
public:
    std::vector<Ref<Image>> changeImages;  // one for each picture of a category
    static void Describe(auto& type) { FIELDS(type, changeImages); }

    void OnPointerClick(PointerEvent&) override {
        soundManager->PlaySound({"1.01"});
        const std::shared_ptr<FaceDesignData> data = FaceDesignData::Instance();
        if (!isSelect_ && data) data->curSelectedFaceCategorySignal.Dispatch(FaceDesignCategory(curCategory_));
    }

protected:
    void AddListeners() override {
        const std::shared_ptr<FaceDesignData> data = FaceDesignData::Instance();
        if (!data) return;
        data->initFaceCategorySignal.Add<&FaceDesignCategoryView::Init>(this);
        data->curSelectedFaceCategorySignal.Add<&FaceDesignCategoryView::OnCategory>(this);
    }

private:
    void Init(const FaceDesignCategory& category) {
        FaceDesignData::Instance()->initFaceCategorySignal.Remove<&FaceDesignCategoryView::Init>(this);
        curCategory_ = category;
        Select(isSelect_);
    }

    void OnCategory(const FaceDesignCategory& category) { Select(category.faceStep == curCategory_.faceStep); }

    void Select(bool select) {
        isSelect_ = select;
        const std::vector<std::string>& pictures = select ? curCategory_.selectedSprites : curCategory_.normalSprites;
        for (size_t i = 0; i < changeImages.size() && i < pictures.size(); ++i) {
            changeImages[i]->sprite = Sprite::Load(pictures[i]);
            changeImages[i]->SetNativeSize();
        }
    }

    Inject<SoundManager> soundManager{this};
    FaceDesignCategory curCategory_;
    bool isSelect_ = false;
};

// Choices

void FaceChoice::OnRegister() {
    GameView::OnRegister();
    Select(IsRecorded());
}

bool FaceChoice::IsRecorded() const {
    return recordSelect && std::ranges::find(roles->designFaceDataList, selfName) != roles->designFaceDataList.end();
}

void FaceChoice::Select(bool select) {
    isSelect_ = select;
    if (selectEffectObj) selectEffectObj->SetActive(select);
}

void FaceChoice::OnPointerDown(PointerEvent&) {
    if (useScale) object->SetScale(toScale);
    gameData->curDanceButtonUIPressSignal.Dispatch(selfName);
}

void FaceChoice::OnPointerUp(PointerEvent&) {
    if (useScale) object->SetScale(recordScale);
}

void FaceChoice::OnPointerClick(PointerEvent&) {
    if (!isSelect_ || workUnderSelect) Chosen().Dispatch(targetStep, std::string(selfName), targetMorphIndex);
    else if (enableUnSelect) Chosen().Dispatch(targetStep, selfName + "unSelect", targetMorphIndex);
}

void FaceChoice::OnButtonSelectedEvent(DesignFaceStep step, const std::string& name, int) {
    if (step != targetStep || name.empty()) return;
    Select(name == selfName);
    if (!recordSelect) return;
    std::erase(roles->designFaceDataList, selfName);
    if (isSelect_) roles->designFaceDataList.push_back(selfName);
}

// A choice in the grid of the home scene. It takes the first item that is announced after it was made.
class HomeUIItemView final : public FaceChoice {
public:
    Ref<Image> picture;
    static void Describe(auto& type) {
        type.template Base<FaceChoice>();
        FIELDS(type, picture);
    }

    void OnPointerDown(PointerEvent& event) override {
        soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
        FaceChoice::OnPointerDown(event);
    }

protected:
    Choice& Chosen() override { return gameData->curDesignFaceItemSelectSignal; }

    void AddListeners() override {
        FaceChoice::AddListeners();
        if (const auto data = FaceDesignData::Instance()) data->initFaceItemSignal.Add<&HomeUIItemView::Init>(this);
    }

private:
    void Init(const FaceDesignItem& item) {
        FaceDesignData::Instance()->initFaceItemSignal.Remove<&HomeUIItemView::Init>(this);
        picture->sprite = Sprite::Load(item.itemId);
        picture->SetNativeSize();
        selfName = item.itemId;
        targetStep = item.faceStep;
        targetMorphIndex = item.morphIndex;
        Select(IsRecorded());
    }
};

static const Registered<ChangeSkin, FaceDesignCategoryView, HomeUIItemView> registered;

}  // namespace game
