#include "game/venues/salon/salon_hair.h"

#include <charconv>

#include "engine/template.h"
#include "game/venues/salon/salon_items.h"
#include "game/venues/shelf.h"

namespace game {

using enum AssetCategoryType;

// "hair_002_17" is hair_002 in colour 17.
static std::string StyleOf(const std::string& id) { return id.substr(0, 8); }
static int DyeOf(const std::string& id) {
    int number = 0;
    const size_t last = id.rfind('_') + 1;
    std::from_chars(id.data() + last, id.data() + id.size(), number);
    return number;
}
static std::string HairId(const std::string& style, int dye) { return fmt::format("{}_{}", style, dye); }
static bool IsPlain(const std::string& id) { return id.find("001") != std::string::npos; }  // what everybody wears while she is worked on
// Hair is softer than the dye in its bottle.
static Color ColorOfHair(const SalonItemData& dye) {
    const AssetPointer hair = GameCharacterController::GetNewKiwaAssetDataById(HairId("hair_001", dye.colorIndex));
    if (!hair) return dye.color;
    const std::shared_ptr<Material> material = Material::Load(hair->AssetsHolder().modelHolderList.front().materialHolderList.front().materialPath);
    return material ? material->GetColor() : dye.color;
}

void SalonHair::AddListeners() {
    KiwaSignals::HairSalonChangeHairTypeSignal.Add<&SalonHair::ChangeHairType>(this);
    KiwaSignals::HairSalonChangeHairColorSignal.Add<&SalonHair::KeepMixedColor>(this);
    KiwaSignals::HairSalonSelectItemSignal.Add<&SalonHair::ChangeHair>(this);
    KiwaSignals::HairSalonChangeHeadDressSignal.Add<&SalonHair::ChangeHeadDress>(this);
    gameData->SetHairState.Add<&SalonHair::SetHairActive>(this);
    gameData->endSceneSignal.Add<&SalonHair::GoHome>(this);
}

void SalonHair::OnUnRegister() {
    gameData->delayEndScene = false;  // whatever it waited for
    GameView::OnUnRegister();
}

Routine SalonHair::Prepare(Ref<GameCharacterController> she) {
    she_ = she;
    const AssetPointer own = Worn(HairSalon_Hair);
    hairId_ = own ? own->targetAssetId() : "hair_001_1";
    const std::shared_ptr<Material> colour = own && !own->targetMats.empty() ? own->targetMats.front() : nullptr;
    std::string plain;
    if (!own || !IsPlain(hairId_)) {
        plain = HairId("hair_001", DyeOf(hairId_));
        she_->RequestNewClothByDesign(plain, false);
    }
    while (!she_->IsAllClothReady()) co_await NextFrame{};
    // Put up, it is still hers: every style has a natural colour of its own.
    if (const AssetPointer up = Worn(HairSalon_Hair); up && colour && !plain.empty())
        for (const std::shared_ptr<Material>& material : up->targetMats) material->CopyFrom(*colour);
    she_->SaveHairRecord(plain, hairId_);
}

// The lists

void SalonHair::FillLists(const Ref<Object>& dyes, const Ref<Object>& styles, const Ref<Object>& headDresses) {
    dyes_ = dyes;
    hairData->usedSalonItems.clear();
    const SalonItemData* const dye = hairData->GetSalonItemdataByColorIndex(DyeOf(hairId_));
    hairData->mCurColorSelectData = dye ? *dye : SalonItemData();
    BuildList(SalonItemType::Color, "SalonColorItem", dyes);

    SalonItemData plain;
    plain.type = SalonItemType::HairType;
    plain.iconName = "girl_hair_001";
    plain.modelName = "hair_001";
    hairData->mCurHairTypeSelectdata = plain;
    BuildList(SalonItemType::HairType, "SalonHairTypeItem", styles);

    hairData->mCurHeadDressSelectdata = {};
    BuildList(SalonItemType::HeadDress, "SalonHeadDressItem", headDresses);
}

void SalonHair::BuildList(SalonItemType type, const char* entry, const Ref<Object>& grid) {
    const std::vector<SalonItemData>* const items = hairData->GetSalonItemDatas(type);
    const std::shared_ptr<Template> card = Template::Load(entry);
    if (!items || !card) return;
    for (int i = 0; const SalonItemData& item : *items) {
        const Ref<Object> made = card->Make(grid.Get());
        made->SetScale(1);
        const Ref<GameSalonItemView> view = made->Get<GameSalonItemView>();
        view->Index = i++;
        view->Init(item);
    }
    const Vector3 place = grid->Position();
    grid->SetPosition({place.x, -10000, place.z});  // its list brings it back to its start
}

// A comb changes the style and leaves her colour.
void SalonHair::ChangeHairType(HairType type) {
    hairId_ = HairId(StyleOf(HairData::HairTypeID(type, AssetColorType::Color_LightBrown)), DyeNumber());
    she_->RequestNewClothByDesign(hairId_, false);
    if (const SalonItemData* const style = hairData->GetSalonItemdataByName("girl_" + StyleOf(hairId_))) hairData->mCurHairTypeSelectdata = *style;
    if (type != HairType::Default) FitHeadDress();
}

void SalonHair::ChangeHair() {
    const SalonItemData& style = hairData->mCurHairTypeSelectdata;
    AddNew(hairData->usedSalonItems, style.iconName);
    const std::string id = HairId(style.modelName, DyeNumber());
    she_->RequestNewClothByDesign(id, false);
    if (IsPlain(id)) {
        hairId_ = HairId(StyleOf(hairId_), DyeNumber());
        StartRoutine(KeepUnderPlainHair(id));
    } else hairId_ = id;
    FitHeadDress();
}

// She wears the plain hair; her outfit has her own, in the new colour.
Routine SalonHair::KeepUnderPlainHair(std::string plain) {
    while (!she_->IsAllClothReady()) co_await NextFrame{};
    she_->SaveHairRecord(plain, hairId_);
}

// What was mixed by hand is the shop's nearest colour from now on: for new styles, and for when she has gone home.
void SalonHair::KeepMixedColor(AssetColorType) {
    const AssetPointer hair = Worn(HairSalon_Hair);
    if (!hair || hair->targetMats.empty()) return;
    const Color mixed = hair->targetMats.front()->GetColor("_Discolor");
    const auto distance = [mixed](const SalonItemData& dye) {
        const Color color = ColorOfHair(dye);
        const Vector3 way(color.r - mixed.r, color.g - mixed.g, color.b - mixed.b);
        return glm::dot(way, way);
    };
    hairData->mCurColorSelectData = *std::ranges::min_element(*hairData->GetSalonItemDatas(SalonItemType::Color), {}, distance);
    hairId_ = HairId(StyleOf(hairId_), DyeNumber());
    she_->SaveHairRecord(std::string(hair->targetAssetId()), hairId_);
    for (const Ref<GameSalonItemView>& entry : dyes_->AllBelow<GameSalonItemView>(true)) entry->ItemButtonSelectEvent();
}

void SalonHair::ChangeHeadDress() {
    if (hairData->mCurHeadDressSelectdata.type == SalonItemType::None) she_->RemoveDressupStatusRef(HairSalon_HeadDress);
    else FitHeadDress();
}

// The chosen one sits differently on every style. The one that she came with is aside.
void SalonHair::FitHeadDress() {
    const SalonItemData& chosen = hairData->mCurHeadDressSelectdata;
    if (chosen.type != SalonItemType::None) she_->RequestNewClothByDesign(chosen.modelName + "_1", false);
}

void SalonHair::SetHairActive(bool on) {
    if (!on && parts_.empty())
        for (Object* const part : she_->object->Children())
            if (part->Name().starts_with("hair_")) parts_.emplace_back(part);
    for (const Ref<Object>& part : parts_)
        if (part) part->SetActive(on);
}

void SalonHair::GoHome(GameSceneID) {
    if (hairId_.empty()) return;
    gameData->delayEndScene = true;
    SetHairActive(true);
    StartRoutine(DressForHome());
}

Routine SalonHair::DressForHome() {
    she_->RequestNewClothByDesign(hairId_, false);
    if (const AssetPointer headDress = Worn(HairSalon_HeadDress)) she_->RequestNewClothByDesign(std::string(headDress->targetAssetId()), false);
    while (!she_->IsAllClothReady()) co_await NextFrame{};
    if (Worn(Dressup_Hairdeco) && hairData->mCurHeadDressSelectdata.type != SalonItemType::None) {
        she_->RemoveDressupStatusRef(Dressup_Hairdeco);  // there is only room for one
        she_->SaveClothRecord();
    } else if (Worn(Dressup_Hairdeco)) she_->ChangeHair(true);
    gameData->delayEndScene = false;
    gameData->endSceneSignal.Remove<&SalonHair::GoHome>(this);
}

}  // namespace game
