#include "game/dancers/character_visit.h"

#include "engine/canvas.h"
#include "engine/tween.h"
#include "game/dancers/face_shape.h"

namespace game {

CharacterVisit::CharacterVisit(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& states, Vector3 place, float scale)
    : she_(dancers.CreateMainCharacter(true)),
      root_(dancers.mCharacterRootTrans),
      body_(dancers.mCharacterTrans),
      head_(body_.object->FindBelow("Bip001 Head")),
      wasActive_(body_.object->ActiveSelf()),
      touch_(body_.object->Get<CapsuleCollider>()),
      radius_(touch_->radius),
      height_(touch_->height),
      shadow_(body_.object->Get<GamePlayerShadowController>()),
      shadowOffset_(shadow_->offsetPos) {
    dancers.mCurCharacterController = she_;
    dancers.mCurCharacterTrans = body_.object;
    she_->mIsFaceToCamera = false;  // whoever she turned to before
    for (const Ref<Object>& part : {root_.object, body_.object}) {
        part->SetPosition({0, 0, 0});
        part->SetAngles({0, 0, 0});
    }
    body_.object->SetActive(true);
    body_.object->SetPosition(place);
    body_.object->SetScale(scale);
    she_->selfAnimator->SetController(states);
    she_->ShowFromNear(GameCharacterController::Near::Bust, true);
}

CharacterVisit::~CharacterVisit() {
    if (!she_) return;
    she_->ShowFromNear(GameCharacterController::Near::Nothing);
    she_->selfAnimator->SetController(nullptr);
    she_->mIsFaceToCamera = false;
    if (root_.object->Parent()) {
        root_.object->SetParent(nullptr);
        root_.object->KeepAcrossLevels();
    }
    root_.Restore();
    body_.Restore();
    head_.Restore();
    body_.object->SetActive(wasActive_);
    touch_->radius = radius_;
    touch_->height = height_;
    shadow_->offsetPos = shadowOffset_;
    if (shadowColor_) shadow_->Dye(*shadowColor_);
    ChangeBack();
    for (const Ref<Object>& part : aside_)
        if (part) part->SetActive(true);
    if (hat_) she_->ChangeHair(true);
}

void CharacterVisit::Stand::Restore() const {
    Tween::Cancel(object);
    object->SetPosition(place);
    object->SetScale(scale);
    object->SetRotation(rotation);
}

void CharacterVisit::DyeShadow(Color color) { shadowColor_ = shadow_->Dye(color); }

std::vector<Ref<Object>> HideWorn(GameCharacterController& she, std::initializer_list<AssetCategoryType> worn) {
    std::vector<Ref<Object>> hidden;
    for (const AssetCategoryType category : worn) {
        const AssetPointer item = she.GetDressupStatusRef(category);
        if (!item) continue;
        for (const Ref<Object>& part : item->targetGameObjs) {
            if (!part || !part->ActiveSelf()) continue;
            part->SetActive(false);
            hidden.push_back(part);
        }
    }
    return hidden;
}

void CharacterVisit::PutAside(std::initializer_list<AssetCategoryType> worn) {
    std::ranges::copy(HideWorn(*she_, worn), std::back_inserter(aside_));
    constexpr AssetCategoryType Hat = AssetCategoryType::Dressup_Hairdeco;
    if (std::ranges::count(worn, Hat) == 0 || !she_->GetDressupStatusRef(Hat)) return;
    she_->ChangeHair(false);
    hat_ = true;
}

void CharacterVisit::ChangeInto(std::initializer_list<const char*> clothes) {
    using enum AssetCategoryType;
    std::swap(aside_, clothes_);
    PutAside({Dressup_Top, Dressup_Skirts, Dressup_Suits, Dressup_Tutus, Dressup_Jacket, Dressup_Tights, Dressup_Socks, Dressup_Shoes, Dressup_Gloves,
              Dressup_Necklace});
    std::swap(aside_, clothes_);
    for (const char* const id : clothes) Lend(id);
}

AssetPointer CharacterVisit::Lend(const char* thing) {
    AssetPointer item = she_->Lend(thing);
    if (item) lent_.push_back(item);
    return item;
}

void ColorLike(const KiwaAssetData& hair, Material& other) {
    if (hair.targetMats.empty()) return;
    for (const char* color : {"_Color", "_Discolor"}) other.SetColor(color, hair.targetMats.front()->GetColor(color));
}

void CharacterVisit::TieHair(const char* style) {
    const AssetPointer own = she_->GetDressupStatusRef(AssetCategoryType::HairSalon_Hair);
    std::swap(aside_, clothes_);
    PutAside({AssetCategoryType::HairSalon_Hair, AssetCategoryType::HairSalon_HeadDress});
    std::swap(aside_, clothes_);
    const AssetPointer tied = Lend(style);
    if (own && tied && !tied->targetMats.empty()) ColorLike(*own, *tied->targetMats.front());
}

void CharacterVisit::ChangeBack() {
    if (lent_.empty()) return;
    for (const AssetPointer& item : lent_) item->CleanModelsAsset();
    for (const Ref<Object>& part : clothes_)
        if (part) part->SetActive(true);
    lent_.clear();
    clothes_.clear();
}

float CharacterVisit::Units(float pixels) { return pixels * Canvas::Height / static_cast<float>(std::max(Screen::Height(), 1)); }

void CharacterVisit::Turn(GameCharacterController& she, float pixels) {
    if (!she.mIsFaceToCamera) she.object->SetRotation(FromAngles({0, -0.5f * Units(pixels), 0}) * she.object->Rotation());
}

Ref<Object> CharacterVisit::Touched(Vector2 finger) {
    const Ref<Camera> camera = Camera::Main();
    const std::optional<RayHit> hit = camera ? Rays::Nearest(camera->RayThrough(finger), Rays::Unlimited, Rays::SeenBy(*camera)) : std::nullopt;
    return hit ? hit->object : nullptr;
}

void Grip::Take(const Object& she, Vector2 finger) {
    depth_ = she.WorldPosition().z;
    height_ = she.WorldPosition().y - Point(finger).y;
}

Vector3 Grip::Place(Vector2 finger) const { return Point(finger) + Vector3(0, height_, 0); }

Vector3 Grip::Point(Vector2 finger) const {
    const Ray ray = Camera::Main()->RayThrough(finger);
    return ray.At((depth_ - ray.origin.z) / ray.direction.z);
}

GuestVisit::GuestVisit(GamePlayerDressController& dancers, const std::shared_ptr<Controller>& states, const std::vector<std::string>& clothes)
    : dancers_(&dancers) {
    if (const Ref<Object> player = dancers.mCharacterTrans) {
        wasActive_ = player->ActiveSelf();
        player->SetActive(false);
    }
    she_ = dancers.CreateNewCharaterTrans("Stooge_0", DressPersonType::kiwa, 0);
    she_->object->GetOrAdd<GameMorphController>();
    she_->ShowFromNear(GameCharacterController::Near::Bust, true);
    std::string eyes = "eyecolor_001_1", brows = "eyebrow_001_1";
    const RoleData& roles = RoleData::Instance();
    for (const std::string& id : roles.GetCharacterDressRecord(roles.curRole)) {
        if (id.find("eyecolor") != std::string::npos) eyes = id;
        if (id.find("eyebrow") != std::string::npos) brows = id;
    }
    for (const std::string& id : {std::string("head_001"), std::string("body_001"), std::string("eyelash_002"), eyes, brows})
        she_->RequestNewClothByDesign(id, false);
    for (const std::string& id : clothes) she_->RequestNewClothByDesign(id, false);
    she_->selfAnimator->SetController(states);
}

GuestVisit::~GuestVisit() {
    if (!dancers_) return;
    if (she_) dancers_->RemoveCharacterController(she_->selfCharacterName);
    dancers_->mCurCharacterController = dancers_->mCharacterController;
    dancers_->mCurCharacterTrans = dancers_->mCharacterTrans;
    if (dancers_->mCharacterTrans) dancers_->mCharacterTrans->SetActive(wasActive_);
}

Routine GuestVisit::Dressed(Ref<GameCharacterController> guest) {
    do co_await EndOfFrame{};
    while (!guest->IsAllClothReady());
    GameData::Instance().setTargetMorphValueSignal.Dispatch(guest->object);
    co_await NextFrame{};
}

}  // namespace game
