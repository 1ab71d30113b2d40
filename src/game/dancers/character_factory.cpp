#include "game/dancers/character_factory.h"

#include "engine/rays.h"
#include "game/core/scene_categories.h"
#include "game/dancers/cloth_body.h"
#include "game/dancers/face_shape.h"
#include "game/dancers/grip.h"
#include "game/dancers/living_face.h"
#include "game/dancers/outfit_record.h"

namespace game {

using enum AssetCategoryType;

namespace {

const Registered<GamePlayerDressController> registered;
PerRun<Ref<GamePlayerDressController>> instance;

bool Chance() { return Random::Float() > 0.5f; }

// One item of the category, if it has any that fits.
void Draw(std::vector<std::string>& ids, AssetCategoryType category) {
    const KiwaDressCategoryConfigHolder* const holder = KiwaAssetsManager::instance()->GetTargetCategoryHolder(category);
    if (!holder) return;
    std::vector<const std::string*> fitting;
    for (const KiwaAssetsHolder& item : holder->assetsHolderList) {
        const bool plain = item.id.find("hair_011") != std::string::npos || item.id.find("hair_001") != std::string::npos;
        if (category != HairSalon_Hair || !plain) fitting.push_back(&item.id);
    }
    if (!fitting.empty()) ids.push_back(*fitting[static_cast<size_t>(Random::Int(0, static_cast<int>(fitting.size())))]);
}

}  // namespace

Ref<GamePlayerDressController> GamePlayerDressController::Instance() { return *instance; }

void GamePlayerDressController::OnRegister() {
    if (*instance && *instance != this) {
        Object::Destroy(this);
        return;
    }
    *instance = this;
    GameView::OnRegister();
    RestoreOutfits(RoleData::Instance(), *gameRecord);
}

void GamePlayerDressController::AddListeners() {
    KiwaSignals::uiCategorySelectSignal.Add<&GamePlayerDressController::OnCategorySelected>(this);
    changeColorSignal->Add<&GamePlayerDressController::OnColorChanged>(this);
}

// Making and removing

Ref<GameCharacterController> GamePlayerDressController::CreateMainCharacter(bool loadBasicDress) {
    if (mainCharacterMade_) return mCharacterController;
    mCharacterController = CreateNewCharaterTrans("MainCharacter", DressPersonType::kiwa, 0);
    if (!mCharacterController) return nullptr;
    mainCharacterMade_ = true;
    mCharacterTrans = mCharacterController->object;
    mCharacterRootTrans = mCharacterTrans->Parent();
    mCharacterTrans->GetOrAdd<GameMorphController>();
    mCharacterRootTrans->KeepAcrossLevels();
    if (loadBasicDress) requestClothSignal->Dispatch("MainCharacter", GameDressGroup::Basic);
    return mCharacterController;
}

Ref<GameCharacterController> GamePlayerDressController::CreateNewCharaterTrans(const std::string& name, DressPersonType personType, int index) {
    const std::shared_ptr<Template> body = Template::Load(personType == DressPersonType::boy ? mBoyTemplateName : mDollTemplateName);
    if (!body) {
        Log::Error("Target Bone is NULL !!");
        return nullptr;
    }
    const Ref<Object> dancer = body->Make();
    dancer->SetParent(Object::Create(name + "_Parent").Get(), Keep::World);
    const Ref<CapsuleCollider> touch = dancer->GetOrAdd<CapsuleCollider>();
    touch->center = {0, 0.6f, 0};
    touch->radius = 0.2f;
    touch->height = 1.2f;
    AddClothBody(*dancer);
    const Ref<GameCharacterController> controller = dancer->GetOrAdd<GameCharacterController>();
    dancer->GetOrAdd<LivingFace>();
    dancer->GetOrAdd<Grip>();
    initCharacterSignal->Dispatch({dancer, name, personType, index});
    mCurCharacterTrans = dancer;
    RemoveCharacterController(name);
    characters_[name] = controller;
    mCurCharacterController = controller;
    return controller;
}

Ref<GameCharacterController> GamePlayerDressController::CreateCrewMember(const std::string& name, const CrewRoleData& role, const Ids& uniform) {
    const Ref<GameCharacterController> member = CreateNewCharaterTrans(name, role.isGirl ? DressPersonType::kiwa : DressPersonType::boy, 0);
    if (!member) return nullptr;
    member->mCharacterTrans->GetOrAdd<GameMorphController>();
    for (const std::string& id : role.allCloths) member->RequestNewClothByDesign(id, false);
    const bool dressed =
        std::ranges::any_of(role.allCloths, [](const std::string& id) { return id.find("top_") != id.npos || id.starts_with("suits_"); });
    if (!dressed)
        for (const std::string& id : uniform) member->RequestNewClothByDesign(id, false);
    return member;
}

Ref<GameCharacterController> GamePlayerDressController::GetCharacterControllerByName(const std::string& name) {
    const auto found = characters_.find(name);
    return found != characters_.end() && found->second ? found->second : CreateNewCharaterTrans(name, DressPersonType::kiwa, 0);
}

void GamePlayerDressController::RemoveCharacterController(const std::string& name) {
    const auto found = characters_.find(name);
    if (found == characters_.end() || !found->second) {
        Log::Info("Target name is not exist !");
        return;
    }
    Log::Info("Target name [ {} ] exist ! Replace it !", name);
    found->second->ClearDressupStatusRef();
    found->second->object->Destroy();
    characters_.erase(found);
}

void GamePlayerDressController::ShowOrHideCharacters(bool show) {
    for (const auto& [name, character] : characters_)
        if (character) character->ShowOrHideCharacter(show);
}

void GamePlayerDressController::SaveMainCharacterClothRecord() {
    if (mCharacterController) mCharacterController->SaveClothRecord();
}

void GamePlayerDressController::Expect(const KiwaAssetsHolder& item) {
    StopRoutine("expected");
    expected_.Clear();
    expected_.AddModels(item);
    StartRoutine(expected_.FetchAll(0.002f), "expected");
}

// Colours

void GamePlayerDressController::OnCategorySelected(const KiwaUICategoryData& category) {
    if (!category.assetCategoryTypes.empty()) mCurCategoryType = mCurDressupCategoryType = category.assetCategoryTypes.front();
}

void GamePlayerDressController::OnColorChanged(Color color) {
    const AssetPointer item = mCurCharacterController ? mCurCharacterController->GetDressupStatusRef(mCurDressupCategoryType) : nullptr;
    if (item) GameCharacterController::Paint(*item, color);
}

Color GamePlayerDressController::GetTargetColorByColorType(int type) {
    const auto of = [](int r, int g, int b) {
        return Color{static_cast<float>(r) / 255, static_cast<float>(g) / 255, static_cast<float>(b) / 255, 1};
    };
    using enum AssetColorType;
    switch (static_cast<AssetColorType>(type)) {
        case Default: return {1, 1, 1, 0};
        case Color_Red: return of(255, 0, 0);
        case Color_Purple: return of(135, 0, 255);
        case Color_Blue: return of(0, 76, 255);
        case Color_Green: return of(0, 255, 33);
        case Color_Yellow: return of(255, 227, 0);
        case Color_LightBrown: return of(99, 53, 8);
        case Color_Mauve: return of(255, 0, 248);
        case Color_Cyan: return of(0, 244, 255);
        case Color_Lime: return of(167, 255, 0);
        case Color_Brown: return of(150, 50, 0);
        default: return {0, 0, 0, 0};
    }
}

// By chance

std::vector<std::string> GamePlayerDressController::RandomCharacterDress() const {
    std::vector<AssetCategoryType> categories{Dressup_Shoes, HairSalon_Hair, Makeup_Eyebrow, Makeup_Eyecolor, Dressup_Top, Dressup_Skirts};
    for (const AssetCategoryType extra : {Dressup_Socks, Dressup_Pompoms, Dressup_WristBand})
        if (Chance()) categories.push_back(extra);
    std::vector<std::string> ids;
    for (const AssetCategoryType category : categories) Draw(ids, category);
    ids.insert(ids.end(), {"head_001", "body_001", "eyelash_002"});
    return ids;
}

std::vector<std::string> GamePlayerDressController::RandomCharacterMakep() const {
    std::vector<AssetCategoryType> categories;
    for (const AssetCategoryType layer : {Makeup_Eyeline, Makeup_EyeShadow, Makeup_Cheek, Makeup_Painting})
        if (Chance()) categories.push_back(layer);
    if (Chance()) categories.push_back(Chance() ? Makeup_Lipgloss : Makeup_Lipstick);
    std::vector<std::string> ids;
    for (const AssetCategoryType category : categories) Draw(ids, category);
    return ids;
}

}  // namespace game
