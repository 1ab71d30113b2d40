#include "game/venues/salon/salon_items.h"

#include "game/venues/salon/salon_scene.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

// One colour has pictures of its own; all others tint the plain one.
void ShowStyle(Image& picture, const std::string& style, const SalonItemData& dye) {
    const std::string name = dye.ChangeColorSpecial ? fmt::format("{}_{}", style, dye.colorIndex) : style;
    if (!picture.material || picture.material->name != name) {
        const std::shared_ptr<Material> shared = Material::Load(name);
        if (!shared) return;
        picture.material = shared->Copy();
        picture.material->name = name;
        if (const std::shared_ptr<Texture> hair = shared->GetTexture()) picture.object->SetSize({hair->Width(), hair->Height()});
    }
    if (!dye.ChangeColorSpecial) picture.material->SetColor("_Discolor", dye.color);
}

// An entry of a list

void GameSalonItemView::OnRegister() {
    GameView::OnRegister();
    KiwaSignals::HairSalonSelectItemSignal.Add<&GameSalonItemView::ItemButtonSelectEvent>(this);
    ItemButtonSelectEvent();
}

void GameSalonItemView::Init(const SalonItemData& data) {
    itemData_ = data;
    if (type == SalonItemType::HairType) KiwaSignals::HairSalonChangeHairTypeColorSignal.Add<&GameSalonItemView::ChangeHairTypeColor>(this);
    InitIcon();
}

void GameSalonItemView::InitIcon() {
    if (type == SalonItemType::HairType) ShowStyle(*mTargetImage, itemData_.iconName, {});
    else {
        mTargetImage->sprite = Sprite::Load(itemData_.iconName);
        mTargetImage->color = {1, 1, 1, 1};
        mTargetImage->SetNativeSize();
    }
    ItemButtonSelectEvent();
}

// Entries are filled before their list is ever seen, and so before they are introduced to anybody.
SalonItemData& GameSalonItemView::Chosen() const {
    HairData& data = HairData::Instance();
    if (type == SalonItemType::HeadDress) return data.mCurHeadDressSelectdata;
    return type == SalonItemType::HairType ? data.mCurHairTypeSelectdata : data.mCurColorSelectData;
}

void GameSalonItemView::ItemButtonSelectEvent() {
    const SalonItemData& chosen = Chosen();
    if (chosen.type == itemData_.type) isSelect_ = chosen.iconName == itemData_.iconName;
    else if (type == SalonItemType::HeadDress) isSelect_ = false;
    mSelectObj->SetActive(isSelect_);
}

void GameSalonItemView::OnPointerDown(PointerEvent&) {
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
    gameData->hideFeedTipHandSignal.Dispatch(1);
}

void GameSalonItemView::OnPointerClick(PointerEvent&) {
    const bool headDress = type == SalonItemType::HeadDress;
    if (isSelect_ && !headDress) return;
    if (isSelect_) {
        Chosen() = {};
        KiwaSignals::HairSalonSelectItemSignal.Dispatch();
        KiwaSignals::HairSalonChangeHeadDressSignal.Dispatch();
        return;
    }
    Chosen() = itemData_;
    if (headDress) KiwaSignals::HairSalonChangeHeadDressSignal.Dispatch();
    if (type == SalonItemType::Color) KiwaSignals::HairSalonChangeHairTypeColorSignal.Dispatch(itemData_);
    KiwaSignals::HairSalonSelectItemSignal.Dispatch();
    KiwaSignals::HairSalonPlayItemAnimationSignal.Dispatch(false);
}

// The button of a list

class GameSalonDyeChangeNextItemView : public GameButtonTouchDownUpView {
public:
    GameSalonItemId itemID = GameSalonItemId::Dye;
    int index = 1;  // its place among the three
    Ref<Image> iconImage, bjImage;
    std::shared_ptr<Sprite> initImageSpr, targetImageSpr, initBgSpr, targetBgSpr;  // sign and disc: usually, and while chosen
    Ref<GameHairSalonSceneManager> sceneManager;

    static void Describe(auto& type) {
        type.template Base<GameButtonTouchDownUpView>();
        FIELDS(type, itemID, index, iconImage, bjImage, initImageSpr, targetImageSpr, initBgSpr, targetBgSpr, sceneManager);
    }

    void OnStart() override {
        GameView::OnStart();
        KiwaSignals::HairSalonChangeButtonSelectSignal.Dispatch(GameSalonItemId::Dye);
    }

    void OnPointerDown(PointerEvent& event) override {
        GameButtonTouchDownUpView::OnPointerDown(event);
        soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
        GameData::Instance().hideFeedTipHandSignal.Dispatch(1);
    }

    void OnPointerClick(PointerEvent&) override {
        if (isSelect_ || (sceneManager && sceneManager->IsMoving())) return;
        if (itemID == GameSalonItemId::Dye) KiwaSignals::HairSalonChangeMaterialColorSignal.Dispatch();
        const int delta = index - selectIndex_;
        (delta > 0 ? KiwaSignals::HairSalonChangeNextItemSignal : KiwaSignals::HairSalonChangePreviousItemSignal).Dispatch(delta);
        KiwaSignals::HairSalonChangeButtonSelectSignal.Dispatch(itemID);
    }

protected:
    void AddListeners() override { KiwaSignals::HairSalonChangeButtonSelectSignal.Add<&GameSalonDyeChangeNextItemView::OnStepChosen>(this); }

private:
    void OnStepChosen(GameSalonItemId step) {
        if (step >= GameSalonItemId::Dye) selectIndex_ = static_cast<int>(step) - 2;
        isSelect_ = step == itemID;
        iconImage->sprite = isSelect_ ? targetImageSpr : initImageSpr;
        bjImage->sprite = isSelect_ ? targetBgSpr : initBgSpr;
    }

    Inject<SoundManager> soundManager{this};
    bool isSelect_ = false;
    int selectIndex_ = 1;  // the place of the one that is chosen
};

// A style that is always shown in the colour of her hair.
class SalonStylePicture : public GameView {
public:
    std::string style;
    static void Describe(auto& type) { FIELDS(type, style); }

protected:
    void AddListeners() override { KiwaSignals::HairSalonChangeHairTypeColorSignal.Add<&SalonStylePicture::Dye>(this); }

private:
    void Dye(const SalonItemData& dye) { ShowStyle(*object->Get<Image>(), style, dye); }
};

static const Registered<GameSalonItemView, GameSalonDyeChangeNextItemView, SalonStylePicture> registered;

}  // namespace game
