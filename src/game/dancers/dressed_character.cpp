/*
 * Turns wishes about clothes into meshes on one dancer. Requests land in two waiting lists and
 * raise a flag; the next `OnUpdate` empties both lists, loads the models of what goes on, hangs
 * copies of their meshes on her bones and notes each item in `worn_` under its category. What
 * depends on the outfit as a whole follows after the last item: the suit, the record, hair under a
 * hat, feet, lashes and make-up. The role's own outfit fills the gaps that a change leaves.
 */
#include "game/dancers/dressed_character.h"

#include <charconv>

#include "engine/camera.h"
#include "engine/cloth.h"
#include "engine/particles.h"
#include "engine/resources.h"
#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/hair_data.h"
#include "game/dancers/outfit_record.h"
#include "game/dancers/role_data.h"
#include "game/dancers/worn_makeup.h"
#include "game/kit/main_controller.h"

namespace game {

using enum AssetCategoryType;

static const Registered<GameCharacterController> registered;

// The search goes on behind the inserted text, so a replacement that contains `from` is not
// replaced again. `from` must not be empty, or the search would not end. With "suits" and "top",
// suits_001_1 becomes top_001_1.
static std::string Replaced(std::string text, std::string_view from, std::string_view to) {
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size()) text.replace(at, from.size(), to);
    return text;
}

// What her role wears unless somebody dresses her.
static const Ids& OwnOutfit() {
    const RoleData& roles = RoleData::Instance();
    return roles.GameDesignDressInfos(roles.curRole);
}

void GameCharacterController::AddListeners() {
    GameData::Instance().enableMeshRenderCloth.Add<&GameCharacterController::OpenOrCloseCloth>(this);
    initCharacterSignal->Add<&GameCharacterController::InitCharacter>(this);
    requestClothSignal->Add<&GameCharacterController::AddClothByGroupEvent>(this);
}

void GameCharacterController::InitCharacter(const KiwaCharacterData& data) {
    // The signal names the body that it is meant for, and other dancers who hear it ignore it.
    if (data.targetBoneTrans != object) return;
    object->Rename(data.targetPersonName);
    mCharacterTrans = object;
    mCharacterRootTrans = object->Parent();
    // The name decides more than a label: `IsMainCharacter` compares it, and with it saving,
    // make-up and the marks in the UI. Until this runs she counts as the main character, since
    // that is the default.
    selfCharacterName = data.targetPersonName;
    selfPersonType = data.targetPersonType;
    selfCharacterIndex = data.targetPersonIndex;
    selfAnimator = object->GetOrAdd<Animator>();
}

// Wishes

AssetPointer GameCharacterController::GetNewKiwaAssetDataById(std::string_view id) {
    const KiwaAssetsHolder* const holder = KiwaAssetsManager::instance()->GetKiwaAssetsHolderById(id);
    if (!holder) return nullptr;
    // A new item for each call, because it collects the meshes and materials of one wearer;
    // sharing it between dancers would mix them up.
    auto item = std::make_shared<KiwaAssetData>();
    item->InitAssetData(*holder);
    return item;
}

AssetPointer GameCharacterController::GetNewKiwaAssetDataByType(AssetCategoryType category) {
    const KiwaAssetsHolder* const holder = KiwaAssetsManager::instance()->GetKiwaAssetsHolderByType(category);
    return holder ? GetNewKiwaAssetDataById(holder->id) : nullptr;
}

void GameCharacterController::RequestNewClothByClothAssetData(const std::string& id, bool showEffect) {
    RequestNewClothByClothAssetData(GetNewKiwaAssetDataById(id), showEffect);
}

void GameCharacterController::RequestNewClothByClothAssetData(const AssetPointer& item, bool showEffect) {
    if (!item) return;
    // Compared with what she wears, not with what is waiting: two equal requests in one frame are
    // both queued.
    const AssetPointer worn = GetDressupStatusRef(item->targetCategoryType());
    if (worn && worn->targetAssetId() == item->targetAssetId()) {
        Log::Info(" Already wear {}", item->targetAssetId());
        return;
    }
    // The caller's item serves only for its id; a new one is worn, so the caller's is left
    // unchanged.
    const AssetPointer wanted = GetNewKiwaAssetDataById(item->targetAssetId());
    if (!wanted) return;
    // Must be set before the companions are queued, as the parts of a suit take their effect from
    // it.
    wanted->showEffect = showEffect;
    if (const Ref<GameMainController> main = GameMainController::Instance()) main->SetDressupAchievements(wanted->targetAssetId());
    QueueCompanions(wanted);
    RequestNewClothByDesign(wanted, showEffect);
}

void GameCharacterController::RequestNewClothByDesign(const std::string& id, bool showEffect) {
    RequestNewClothByDesign(GetNewKiwaAssetDataById(id), showEffect);
}

void GameCharacterController::RequestNewClothByDesign(const AssetPointer& item, bool showEffect) {
    if (!item) return;
    item->showEffect = showEffect;
    item->targetCharacterName = selfCharacterName;
    // The item itself is queued, not a copy. Later entries win: if two of one category wait, the
    // second replaces the first in the same round.
    requestClothList_.push_back(item);
    isProcessClothList_ = true;
}

AssetPointer GameCharacterController::Lend(std::string_view id) {
    // It goes past the waiting lists and `worn_`, so nothing here would remove its meshes later;
    // they can be reached through the returned item. An unknown id gives null.
    const AssetPointer item = GetNewKiwaAssetDataById(id);
    if (item) ProcessChangeCloth(*item);
    return item;
}

// A suit is a top and a skirt; and who takes off a tutu for one piece gets the rest of her own outfit back.
void GameCharacterController::QueueCompanions(const AssetPointer& item) {
    const AssetCategoryType category = item->targetCategoryType();
    if (category == Dressup_Suits)
        for (const char* const part : {"top", "skirts"}) RequestNewClothByDesign(Replaced(item->targetAssetId(), "suits", part), item->showEffect);
    // Looked up before anything has changed, as the tutu is still worn until the next round.
    const AssetPointer tutu = GetDressupStatusRef(Dressup_Tutus);
    const bool ofHerHead =
        (category >= Makeup_Eyebrow && category <= Makeup_Painting) || category == HairSalon_Hair || category == HairSalon_HeadDress;
    if (category == Dressup_Tutus || !tutu || ofHerHead) return;  // eyes of another colour leave her clothes alone
    // Each list is what remains of top, skirt and shoes once the chosen piece has its place: a new
    // skirt calls for top and shoes. The chosen category is left out, or the default would compete
    // with the wish.
    static constexpr AssetCategoryType all[] = {Dressup_Top, Dressup_Skirts, Dressup_Shoes}, legs[] = {Dressup_Skirts, Dressup_Shoes},
                                       clothes[] = {Dressup_Top, Dressup_Skirts}, outer[] = {Dressup_Top, Dressup_Shoes};
    switch (category) {
        // Only the shoes, the last of the three: top and skirt were queued above as parts of the
        // suit.
        case Dressup_Suits: QueueDefaults(std::span(all).last(1)); break;
        case Dressup_Skirts: QueueDefaults(outer); break;
        case Dressup_Shoes: QueueDefaults(clothes); break;
        case Dressup_Top: QueueDefaults(legs); break;
        default: QueueDefaults(all);
    }
    // Things come off before others go on, so the tutu is gone before its substitutes arrive,
    // although they were queued earlier.
    removeClothList_.push_back(tutu);
}

void GameCharacterController::QueueDefaults(std::span<const AssetCategoryType> categories) {
    // An id does not tell its category, so an item is made for each one to ask it. Ids without an
    // asset are passed over.
    for (const std::string& id : OwnOutfit())
        if (const AssetPointer item = GetNewKiwaAssetDataById(id);
            item && std::ranges::find(categories, item->targetCategoryType()) != categories.end())
            RequestNewClothByDesign(item, false);
}

void GameCharacterController::RemoveClothByClothAssetData(const std::string& id, bool showEffect) {
    if (const AssetPointer item = GetNewKiwaAssetDataById(id)) RemoveClothByClothAssetData(item, showEffect);
}

void GameCharacterController::RemoveClothByClothAssetData(const AssetPointer& item, bool showEffect) {
    if (!item) return;
    std::vector<AssetPointer> own;
    for (const std::string& id : OwnOutfit())
        if (const AssetPointer known = GetNewKiwaAssetDataById(id)) own.push_back(known);
    // Without an outfit to fall back on nothing is taken off at all, so that she is not left
    // undressed.
    if (own.empty()) {
        Log::Error("Desing Cloth Info Error !!");
        return;
    }
    isProcessClothList_ = true;
    // A suit has a top and a skirt under categories of their own; taking off the suit alone would
    // leave both on her, so basic ones replace them.
    if (item->targetCategoryType() == Dressup_Suits)
        for (const char* const id : {"top_001_1", "skirts_001_1"}) RequestNewClothByDesign(std::string(id), showEffect);
    // If her own outfit has a piece of this category, that piece goes on instead of leaving a gap.
    // If it is the very piece to be removed, it stays on.
    const auto stays = std::ranges::find(own, item->targetCategoryType(), &KiwaAssetData::targetCategoryType);
    if (stays == own.end()) removeClothList_.push_back(item);
    else if ((*stays)->targetAssetId() != item->targetAssetId()) RequestNewClothByDesign(*stays, showEffect);
}

void GameCharacterController::RemoveAllCloth() {
    if (worn_.empty()) return;
    // Cleared at once, while the outfit is only queued: until the next `OnUpdate` she wears
    // nothing.
    ClearDressupStatusRef();
    for (const std::string& id : OwnOutfit()) RequestNewClothByDesign(id, true);
}

void GameCharacterController::AddClothByGroupEvent(const std::string& name, GameDressGroup group) {
    if (group != GameDressGroup::Basic || name != selfCharacterName) return;
    // The record replaces everything, so nothing of the former outfit may stay in a category that
    // the record does not mention.
    ClearDressupStatusRef();
    const RoleData& roles = RoleData::Instance();
    for (const std::string& id : roles.GetCharacterDressRecord(roles.curRole)) RequestNewClothByDesign(id, false);
    isProcessClothList_ = true;
}

// Once a frame

void GameCharacterController::OnUpdate() {
    Turn();
    // A new head raises this flag while clothes are changed, further down; the animator is
    // therefore bound again one frame later, when the new meshes are in place.
    if (refreshAnimator_) {
        refreshAnimator_ = false;
        selfAnimator->Rebind();
    }
    if (!isProcessClothList_) return;
    // Lowered before the work starts: a request made by a listener during the round raises it
    // again and is served in the next frame.
    isProcessClothList_ = false;
    RequestChangeClothProcess();
    // After the round, when the replaced items have been cleaned and let go.
    Resources::FreeUnused();
}

void GameCharacterController::RequestChangeClothProcess() {
    // Whatever happens to one item, nobody waits for it for ever.
    const std::vector<AssetPointer> off = std::exchange(removeClothList_, {}), on = std::exchange(requestClothList_, {});
    const auto isHat = [](const AssetPointer& item) {
        return item->targetCategoryType() == Dressup_Hairdeco || item->targetCategoryType() == Boy_Headdress;
    };
    // Worked out anew for each round and from both lists, since a hat that comes off changes the
    // hair as much as one that goes on.
    needChangeHair_ = std::ranges::any_of(off, isHat) || std::ranges::any_of(on, isHat);
    // An exception ends the change of its own item only; it is logged under the item's id and the
    // next one follows.
    const auto each = [](const std::vector<AssetPointer>& items, auto&& change) {
        for (const AssetPointer& item : items) try {
                change(item);
            } catch (...) { Log::Exception(item->targetAssetId()); }
    };
    // Taking off goes by category, not by item. The other way round, a hat removed and another
    // requested in the same frame would end with the new one gone.
    each(off, [this](const AssetPointer& item) { TakeOff(item); });
    each(on, [this](const AssetPointer& item) { PutOn(item); });
    // Before saving, so that the record holds the suit as it is after this round.
    UpdateSuit();
    GameData::Instance().changedClothSignal.Dispatch();
    if (IsMainCharacter()) {
        // The whole face is shaped once, in the first round; afterwards `PutOn` sends the signal
        // for single categories.
        if (!std::exchange(initFaceData_, true)) GameData::Instance().setTargetMorphValueSignal.Dispatch(object);
        SaveClothRecord();
    }
    UpdateHair();
    UpdateFeet();
    InitEyeLashPaint();
    // The flag is cleared for everyone, but only the main character has make-up to restore. It is
    // set by a new head, so it is read after the items are on.
    if (std::exchange(initMakeup_, false) && IsMainCharacter())
        RestoreMakeup(*makeupController, *object, SceneCategories::Instance(), *recordStateModel);
}

void GameCharacterController::TakeOff(const AssetPointer& item) {
    const auto removed = std::make_shared<KiwaAssetData>();
    removed->Change().categoryType = item->targetCategoryType();
    removed->Change().id = "RemoveItem_" + item->targetAssetId();
    if (IsMainCharacter()) KiwaSignals::uiItemSelectSignal.Dispatch(removed);
    RemoveDressupStatusRef(item->targetCategoryType());
}

void GameCharacterController::PutOn(const AssetPointer& item) {
    // The new meshes are hung up before the former item is cleaned, which happens in
    // `AddDressupStatusRef`. An exception in loading thus leaves the former item noted as worn.
    ProcessChangeCloth(*item);
    AddDressupStatusRef(item->targetCategoryType(), item);
    if (IsMainCharacter()) GameData::Instance().setTargetMorphValueByTypeSignal.Dispatch(object, item->targetCategoryType());
}

// A top and a skirt of the same kind and colour are a suit, however she came to wear them.
void GameCharacterController::UpdateSuit() {
    const AssetPointer top = GetDressupStatusRef(Dressup_Top), skirt = GetDressupStatusRef(Dressup_Skirts);
    if (!top || !skirt) return;
    // What is left after the kind is cut out must agree: top_001_1 and skirts_001_1 both leave
    // _001_1, which leads to suits_001_1. If no such asset exists, she wears no suit.
    const std::string rest = Replaced(top->targetAssetId(), "top", "");
    const AssetPointer suit = rest == Replaced(skirt->targetAssetId(), "skirts", "") ? GetNewKiwaAssetDataById("suits" + rest) : nullptr;
    // The suit is only noted here; it does not pass through `ProcessChangeCloth` and brings no
    // meshes. The former entry is cleaned, so a suit that was put on with models of its own gives
    // way to this one.
    if (suit) AddDressupStatusRef(Dressup_Suits, suit);
    else RemoveDressupStatusRef(Dressup_Suits);
}

// What she wears

AssetPointer GameCharacterController::GetDressupStatusRef(AssetCategoryType category) const {
    for (const auto& [worn, item] : worn_)
        if (worn == category) return item;
    return nullptr;
}

bool GameCharacterController::ShowPompoms(bool show) const {
    bool changed = false;
    if (const AssetPointer pompoms = GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms))
        for (const Ref<Object>& part : pompoms->targetGameObjs) {
            // Parts that no longer exist are skipped, and those already in the wanted state do not
            // count as a change.
            if (!part || part->ActiveSelf() == show) continue;
            part->SetActive(show);
            changed = true;
        }
    return changed;
}

void GameCharacterController::AddDressupStatusRef(AssetCategoryType category, const AssetPointer& item) {
    if (IsMainCharacter()) KiwaSignals::uiItemSelectSignal.Dispatch(item);  // what others wear is marked nowhere
    // The new item takes the place of the former one, so the order of the list, and of the saved
    // record, stays the same. Passing the item that is already noted would clean the meshes it is
    // worn with.
    for (auto& [worn, former] : worn_)
        if (worn == category) {
            former->CleanModelsAsset();
            former = item;
            return;
        }
    worn_.emplace_back(category, item);
}

void GameCharacterController::RemoveDressupStatusRef(AssetCategoryType category) {
    const AssetPointer item = GetDressupStatusRef(category);
    if (!item) return;
    // The meshes must go before the entry does, because the item is what knows them.
    item->CleanModelsAsset();
    std::erase_if(worn_, [category](const auto& worn) { return worn.first == category; });
}

void GameCharacterController::ClearDressupStatusRef() {
    for (const auto& [category, item] : worn_) item->CleanModelsAsset();
    worn_.clear();
}

std::vector<std::string> GameCharacterController::GetDressTagsByCategory(AssetCategoryType category) const {
    const AssetPointer item = GetDressupStatusRef(category);
    return item ? item->AssetsHolder().tags : std::vector<std::string>();
}

std::vector<std::string> GameCharacterController::Uniform() const {
    Ids uniform;
    const auto add = [&](AssetCategoryType category) {
        const AssetPointer item = GetDressupStatusRef(category);
        if (item) uniform.push_back(item->targetAssetId());
        return item != nullptr;
    };
    // A worn top hides the suit that it belongs to: with top, suit and skirt of one kind, only top
    // and skirt are listed. With neither top nor suit, the clothes of the role's own outfit come
    // in.
    if (!add(Dressup_Top) && !add(Dressup_Suits))
        for (const std::string& id : OwnOutfit())
            if (id.starts_with("top_") || id.starts_with("skirts_") || id.starts_with("shoes_")) uniform.push_back(id);
    add(Dressup_Skirts);
    add(Dressup_Shoes);
    add(Dressup_Pompoms);
    return uniform;
}

// Models

void GameCharacterController::ProcessChangeCloth(KiwaAssetData& item) {
    // The item keeps the templates it was made from in `targetModels`. A model that cannot be
    // loaded is left out, and the others are still worn.
    for (const KiwaModelAssetsHolder& holder : item.AssetsHolder().modelHolderList) {
        const std::shared_ptr<Template> model = Template::Load(holder.fbxPath);
        if (!model) continue;
        item.targetModels.push_back(model);
        if (item.targetCategoryType() == HairSalon_HeadDress) WearHeaddress(item, *model);
        else WearModel(item, model->Tree(), holder);
    }
    // Only flags here: the animator is bound again in the next frame, and make-up and lashes are
    // done at the end of the round.
    if (item.targetCategoryType() == Basic_Head) refreshAnimator_ = initMakeup_ = true;
    if (item.targetCategoryType() == Basic_Eyelash) initEyeLash_ = true;
}

// Cameras that come near look at her face; below the waist, finer outlines would only cost. But the hem of a skirt is seen everywhere.
static bool Includes(GameCharacterController::Near part, bool isAlone, AssetCategoryType category) {
    using enum GameCharacterController::Near;
    if (isAlone && category == Dressup_Skirts) return true;
    if (part == Bust) return category != Dressup_Skirts && category != Dressup_Shoes && category != Dressup_Socks;
    // The order of the enum counts: each step includes the ones before it. Head takes in the hair
    // as well, Hair does not take in the head.
    return (part >= Hair && (category == HairSalon_Hair || category == Boy_Hair)) || (part >= Head && category == Basic_Head);
}

// Only the meshes are copied: bones she has herself.
void GameCharacterController::WearModel(KiwaAssetData& item, const Object& model, const KiwaModelAssetsHolder& holder) {
    const std::vector<Ref<SkinnedRenderer>> meshes = model.AllBelow<SkinnedRenderer>(true);
    if (meshes.empty()) return;
    std::vector<std::shared_ptr<Material>> materials;
    for (const KiwaMaterialAssetsHolder& path : holder.materialHolderList)
        if (const std::shared_ptr<Material> material = Material::Load(path.materialPath)) materials.push_back(material);
    for (const Ref<SkinnedRenderer>& mesh : meshes) {
        const Ref<Object> copy = Object::Copy(*mesh->object, object);
        copy->Rename(mesh->object->Name());
        copy->SetPosition(Vector3(0));
        copy->SetScale(1);
        const Ref<SkinnedRenderer> renderer = copy->Get<SkinnedRenderer>();
        // Must come before the piece is used: the copy still refers to the bones of the model,
        // which do not move with her.
        FollowBones(*renderer);
        renderer->seenFromNear = Includes(near_, isAlone_, item.targetCategoryType());
        renderer->materials = materials;
        // These are the copies that `Paint` colours later; without them in `targetMats` a dye
        // would miss this piece.
        const std::vector<std::shared_ptr<Material>> own = renderer->OwnMaterials();
        item.targetMats.insert(item.targetMats.end(), own.begin(), own.end());
        if (item.showEffect) ShowEffect(*renderer);
        item.targetSMRs.push_back(renderer);
        // Both lists matter later: renderers for outlines, shapes and hair, objects for showing
        // and hiding.
        item.targetGameObjs.push_back(copy);
    }
}

void GameCharacterController::ShowFromNear(Near part, bool isAlone) {
    // Remembered as well as applied, so that pieces put on later get the same outlines.
    near_ = part;
    isAlone_ = isAlone;
    for (const auto& [category, item] : worn_)
        for (const Ref<SkinnedRenderer>& renderer : item->targetSMRs)
            if (renderer) renderer->seenFromNear = Includes(part, isAlone, category);
}

// A bone that her body lacks gives way to the nearest one above it that she has.
void GameCharacterController::FollowBones(SkinnedRenderer& renderer) const {
    renderer.FollowBonesOf(*object);
    bool missing = false;
    for (Ref<Object>& bone : renderer.bones) {
        // Bones already found in her body are kept; the rest are either null or still belong to
        // the model.
        if (bone && bone->IsBelow(object)) continue;
        missing = true;
        Ref<Object> own;
        // Climbs the model's own tree and looks for each name in her body. A null bone has no
        // parents to ask, so it goes straight to the body itself, and no entry stays empty.
        for (const Object* up = bone ? bone->Parent() : nullptr; up && !own; up = up->Parent()) own = object->FindBelow(up->Name());
        bone = own ? own : Ref<Object>(object);
    }
    if (missing) Log::Warning("{} has bones that {} lacks", renderer.object->Name(), selfCharacterName);
}

// Below the piece: the sparks cling to it.
void GameCharacterController::ShowEffect(const SkinnedRenderer& renderer) const {
    // Without the factory or its effect the piece simply appears without sparks.
    const Ref<GamePlayerDressController> factory = GamePlayerDressController::Instance();
    if (const auto effect = factory ? Template::Load(factory->dressEffect) : nullptr) effect->Make(renderer.object);
}

void GameCharacterController::WearHeaddress(KiwaAssetData& item, const Template& model) {
    const Ref<Object> head = object->FindBelow("Bip001 Head");
    if (!head) return;
    // One at a time: the former goes before the new one is made, and the member then refers to the
    // new one.
    if (headdress) headdress->Destroy();
    headdress = model.Make(head.Get());
    const AssetPointer hair = GetDressupStatusRef(HairSalon_Hair);
    if (!hair) return;
    item.targetGameObjs.push_back(headdress);
    // The style is the first eight characters: hair_013_2 gives hair_013. Styles with 001 borrow
    // the shadow and the place of hair_006.
    std::string style = hair->targetAssetId().substr(0, 8);
    if (style.find("001") != std::string::npos) style = "hair_006";
    for (Object* part : headdress->Children())  // its soft shadows, one for each style
        if (part->Name().starts_with("on_hair_")) part->SetActive(part->Name() == "on_" + style);
    const SalonItemData* const data = HairData::Instance().GetSalonHeadDressItemdataByModelName(item.targetAssetId().substr(0, 13));
    // The operand of decltype is not evaluated, so a null `data` is not touched; the empty
    // iterator is never compared, because the next line asks for `data` first.
    const auto place = data ? data->headdressPos.find(style) : decltype(data->headdressPos.end())();
    // Three entries are needed: position, angles and scale. With fewer, or with an unknown style,
    // it stays where the template put it.
    if (!data || place == data->headdressPos.end() || place->second.size() < 3) return;
    headdress->SetPosition(place->second[0]);
    headdress->SetAngles(place->second[1]);
    headdress->SetScale(place->second[2]);
}

// Hair

void GameCharacterController::UpdateHair() {
    // Asks for hats only after the whole round, when a removed one is gone and a new one is noted.
    if (needChangeHair_) ChangeHair(GetDressupStatusRef(Dressup_Hairdeco) || GetDressupStatusRef(Boy_Headdress));
}

// Toes are tucked in where shoes and socks go over them.
void GameCharacterController::UpdateFeet() {
    const AssetPointer body = GetDressupStatusRef(Basic_Body);
    if (!body) return;
    const bool shod = GetDressupStatusRef(Dressup_Shoes) || GetDressupStatusRef(Dressup_Socks) || GetDressupStatusRef(Boy_Shoes);
    // Set in every round, also back to 0, so that bare feet regain their toes.
    for (const Ref<SkinnedRenderer>& renderer : body->targetSMRs)
        if (renderer) renderer->SetShape("Shod", shod ? 100.f : 0.f);
}

void GameCharacterController::ChangeHair(bool withHat) {
    AssetPointer hair = GetDressupStatusRef(HairSalon_Hair);
    if (!hair) hair = GetDressupStatusRef(Boy_Hair);
    if (!hair || hair->AssetsHolder().modelHolderList.empty()) return;
    // The hair has a second model for use under hats, named like the first with _t at the end.
    const std::string path = hair->AssetsHolder().modelHolderList.front().fbxPath + (withHat ? "_t" : "");
    for (const Ref<SkinnedRenderer>& renderer : hair->targetSMRs) {
        if (!renderer || !renderer->mesh) continue;
        // The name of the mesh tells which of the two is in place; if it is the wanted one
        // already, nothing is loaded.
        if ((renderer->mesh->name.find("_t") != std::string::npos) == withHat) return;
        const std::shared_ptr<Template> model = Template::Load(path);
        const Ref<SkinnedRenderer> other = model ? model->Tree().GetBelow<SkinnedRenderer>(true) : Ref<SkinnedRenderer>();
        if (!other) return;
        // Only mesh and bones change. The materials stay, and with them the colour of her hair.
        renderer->mesh = other->mesh;
        renderer->bones = other->bones;
        // The bones just taken over belong to the template, so they are exchanged for her own
        // here.
        FollowBones(*renderer);
    }
}

bool GameCharacterController::SaveHairRecord(const std::string& oldId, const std::string& newId) {
    bool changed = false;
    for (const auto& [category, item] : worn_)
        if (item->targetAssetId() == oldId) {
            // Only the id changes; no model is loaded again, and the hair on her head keeps its
            // look.
            item->Change().id = newId;
            changed = true;
        }
    SaveClothRecord();
    return changed;
}

void GameCharacterController::SetHairColorByString(const std::string& text) {
    const AssetPointer hair = GetDressupStatusRef(HairSalon_Hair);
    float parts[4];
    const char *at = text.data(), *const end = at + text.size();
    // All four numbers must be there, or her hair keeps its colour; text after the fourth is
    // ignored. The plus sign is skipped because `from_chars` does not accept one.
    for (float& part : parts) {
        while (at < end && (*at == ' ' || *at == ',' || *at == '+')) ++at;
        const auto [rest, error] = std::from_chars(at, end, part);
        if (error != std::errc()) return;
        at = rest;
    }
    if (hair) Paint(*hair, {parts[0], parts[1], parts[2], parts[3]});
}

void GameCharacterController::Paint(const KiwaAssetData& item, Color color) {
    // The materials are copies made for this wearer, so others in the same piece keep their
    // colour.
    for (const std::shared_ptr<Material>& material : item.targetMats) material->SetColor(material->Has("_Discolor") ? "_Discolor" : "_Color", color);
}

// Lashes

void GameCharacterController::InitEyeLashPaint() {
    // The name is asked first, so for other dancers the flag is not used up.
    if (IsMainCharacter() && std::exchange(initEyeLash_, false)) ForceInitEyelashPaint();
}

void GameCharacterController::ForceInitEyelashPaint() {
    const AssetPointer lashes = GetDressupStatusRef(Basic_Eyelash);
    if (!lashes || lashes->targetSMRs.empty() || !lashes->targetSMRs.front()) return;
    PaintSlot& slot = makeupController->eyeLash;
    // A copy, because the slot gets another step below and the former one is put back at the end.
    const std::optional<MakeupStepData> former = slot.step;
    if (!slot.target) makeupController->SetMakeupEyeLashTarget(lashes->targetSMRs.front()->object);
    const std::shared_ptr<Texture> brush = Texture::Load("brush/brush"), usual = Texture::Load("eyelash/texutres/eyelash_013");
    // The step is set only if the slot does not hold the usual pattern already.
    if (!slot.step || slot.step->patternMask != usual)
        makeupController->SetMakeupEyeLashData({MakeupStepType::Eyelash, {}, 7, brush, brush, Texture::Load("Makeup/eyelash_mask"), usual});
    makeupController->UpdateEyeLashBrushSize(1024);
    // A single dab in the middle of the picture, with the large brush size set just before, takes
    // the place of strokes.
    slot.kit->Paint({0.5f, 0.5f});
    slot.kit->PaintEnd();
    // Reset so that this dab does not count as paint in the slot.
    slot.kit->HavePaint = false;
    if (former) makeupController->SetMakeupEyeLashData(*former);
}

// Turning

void GameCharacterController::MakeCharacterFaceToCamera(Ref<Object> camera, Ref<Object> target) {
    if (!camera)
        if (const Ref<Camera> main = Camera::Main()) camera = main->object;
    turning_ = target ? target : Ref<Object>(object);
    if (!camera) return;
    Vector3 way = camera->WorldPosition() - turning_->WorldPosition();
    // Without the height she turns about the upright axis only and does not lean towards a high or
    // low camera.
    way.y = 0;
    // Worked out once: if the camera moves on during the turn, she does not follow it.
    targetRotation_ = LookAlong(way);
    mIsFaceToCamera = true;
}

void GameCharacterController::Turn() {
    if (!mIsFaceToCamera || !turning_) return;
    const Quaternion now = turning_->WorldRotation();
    // A quaternion and its negative are the same rotation. Taking the one on the near side makes
    // the blend go the shorter way round.
    const Quaternion to = glm::dot(now, targetRotation_) < 0 ? -targetRotation_ : targetRotation_;
    // A share of the way that is left, so she slows down towards the end: 0.02 seconds give a
    // fifth. From 0.1 seconds on the cap gives the whole way; without it she would overshoot.
    const float part = std::min(1.f, 10 * Time::Delta());
    turning_->SetWorldRotation(glm::normalize(now * (1 - part) + to * part));
    const float left = ToAngles(turning_->WorldRotation()).y - ToAngles(targetRotation_).y;
    // Angles wrap around, so a difference of 359.95 degrees counts as 0.05 and ends the turn.
    mIsFaceToCamera = std::abs(std::remainder(left, 360.f)) > 0.1f;
}

void GameCharacterController::OpenOrCloseCloth(bool enable) {
    // Reaches the cloth that hangs on her at this moment; pieces put on later are not told.
    for (const Ref<Cloth>& cloth : object->AllBelow<Cloth>(true)) cloth->SetEnabled(enable);
}

void GameCharacterController::SaveClothRecord() {
    if (!IsMainCharacter()) return;
    Ids ids;
    for (const auto& [category, item] : worn_)
        if (category != Tranining_Helmet) ids.push_back(item->targetAssetId());
    SaveOutfit(RoleData::Instance(), *recordStateModel, std::move(ids));
}

}  // namespace game
