#include "game/dancers/character_shadow.h"

#include "engine/polished_floor.h"

namespace game {

static const Registered<GamePlayerShadowController> registered;

static Ref<Object> Bone(const Object& body, const std::string& name) { return body.Child("Bip001")->FindBelow("Bip001 " + name); }

static std::vector<FloorShadow::Limb> ArmsAndLegs(const Object& body) {
    std::vector<FloorShadow::Limb> limbs;
    for (const std::string side : {"L ", "R "}) {
        const auto add = [&](std::string_view from, std::string_view to, float thick, float thickAtEnd) {
            limbs.push_back({Bone(body, side + std::string(from)), Bone(body, side + std::string(to)), {}, thick, thickAtEnd});
        };
        add("Thigh", "Shin", 0.055f, 0.042f);
        add("Shin", "Foot", 0.042f, 0.03f);
        add("Foot", "Toe", 0.032f, 0.032f);
        add("Arm", "Forearm", 0.032f, 0.025f);
        add("Forearm", "Fingers", 0.025f, 0.03f);
    }
    return limbs;
}

// Her outline, as the sun sees it.
static std::vector<FloorShadow::Limb> Outline(const Object& body) {
    const Ref<Object> hips = body.Child("Bip001"), head = Bone(body, "Head");
    std::vector<FloorShadow::Limb> limbs{
        {head, head, {0.11f, 0, 0}, 0.09f, 0.15f}, {Bone(body, "Chest"), hips, {}, 0.09f, 0.08f}, {hips, hips, {-0.12f, 0, 0}, 0.09f, 0.16f}};
    std::ranges::copy(ArmsAndLegs(body), std::back_inserter(limbs));
    return limbs;
}

// What covers each limb most: the clothes that follow its bones, or else skin.
static std::vector<std::shared_ptr<Material>> Covers(const Object& body, const std::vector<FloorShadow::Limb>& limbs) {
    std::vector<std::shared_ptr<Material>> covers(limbs.size());
    std::vector<int> most(limbs.size());
    for (const auto& [category, item] : body.Get<GameCharacterController>()->GetDressupStatusDic())
        for (const Ref<SkinnedRenderer>& worn : item->targetSMRs) {
            if (!worn || !worn->mesh || worn->materials.empty()) continue;
            std::vector<int> limbOf(worn->bones.size(), -1), points(limbs.size());
            for (size_t bone = 0; bone < limbOf.size(); ++bone)
                for (const Object* up = worn->bones[bone].Get(); up && limbOf[bone] < 0; up = up->Parent())
                    for (size_t i = 0; i < limbs.size(); ++i)
                        if (limbs[i].from == up) limbOf[bone] = static_cast<int>(i);
            for (const std::array<uint8_t, 4>& joints : worn->mesh->joints)
                if (joints[0] < limbOf.size() && limbOf[joints[0]] >= 0) ++points[limbOf[joints[0]]];
            for (size_t i = 0; i < limbs.size(); ++i) {
                if (category == AssetCategoryType::Basic_Body) points[i] = std::min(points[i], 1);  // it is below everything
                if (points[i] > most[i]) most[i] = points[i], covers[i] = worn->materials[0];
            }
        }
    return covers;
}

void GamePlayerShadowController::OnRegister() {
    if (const std::shared_ptr<Template> shadow = Template::Load(shadowTemplate)) {
        shadowTrans = shadow->Make(object);
        shadowTrans->SetScale(scale);
        if (const Ref<FloorShadow> cast = shadowTrans->GetBelow<FloorShadow>()) cast->limbs = Outline(*object);
        if (const Ref<Object> blob = shadowTrans->Child("Shadow")) below_ = blob->Get<SpriteRenderer>();
        mirrored_ = shadowTrans->GetBelow<FloorReflection>();
        if (mirrored_) mirrored_->limbs = ArmsAndLegs(*object);  // where she kneels, her hips would be a blot
        for (Object* part : shadowTrans->Children())
            if (const Ref<Object> toe = object->FindBelow(part->Name()); toe && toe != part)
                steps_.push_back({part->Get<SpriteRenderer>(), toe,
                                  object->FindBelow(part->Name().starts_with("Bip001 L") ? "Bip001 L Shin" : "Bip001 R Shin"), part->Scale()});
    }
    shadowFlowTrans = object->Child("Bip001");
    GameView::OnRegister();
}

Color GamePlayerShadowController::Dye(Color color) {
    for (const Ref<SpriteRenderer>& part : shadowTrans->AllBelow<SpriteRenderer>()) part->color = color.WithAlpha(part->color.a);
    const std::shared_ptr<Material> cast = shadowTrans->GetBelow<FloorShadow>()->materials[0];
    const Color before = cast->GetColor("_TintColor");
    cast->SetColor("_TintColor", color);
    return before;
}

void GamePlayerShadowController::OnLateUpdate() {
    if (!shadowTrans || !shadowFlowTrans) return;
    if (mirrored_ && PolishedFloor::Below(object->WorldPosition()) > 0 && std::exchange(hasChanged_, false))
        mirrored_->covers = Covers(*object, mirrored_->limbs);
    const Vector3 hips = object->FromWorld(shadowFlowTrans->WorldPosition());
    shadowTrans->SetPosition({hips.x + offsetPos.x, offsetPos.y, hips.z + offsetPos.z});
    // Where the sun's shadows end at her ankles, there is hardly one between her feet.
    const Ref<Camera> camera = Camera::Main();
    if (below_ && camera) below_->color.a = std::min(Light::Over(*camera).shadows / 0.3f, 1.f);
    // Who looks along the floor would see only the edge of what lies below a sole.
    const Vector3 view = camera ? glm::normalize(camera->object->WorldPosition() - object->WorldPosition()) : Vector3(0, 1, 0);
    const float deep = std::clamp(0.5f / std::max(view.y, 0.01f), 1.f, 2.6f);
    for (const auto& [shadow, toe, knee, size] : steps_) {
        constexpr float Stands = 0.05f, Gone = 0.16f;  // how high her toes are
        const Vector3 toes = object->FromWorld(toe->WorldPosition());
        // Below her sole's middle, and where she kneels, below her shin
        Vector3 at = glm::mix(toes, object->FromWorld(toe->Parent()->WorldPosition()), 0.35f);
        if (knee) {
            const Vector3 bent = object->FromWorld(knee->WorldPosition());
            at = glm::mix(at, bent, 0.7f * std::clamp((Gone - bent.y) / (Gone - Stands), 0.f, 1.f));
        }
        shadow->object->SetWorldPosition(object->ToWorld({at.x, offsetPos.y, at.z}));
        shadow->object->SetScale({size.x, size.y * deep, 1});
        shadow->color.a = std::clamp((Gone - toes.y) / (Gone - Stands), 0.f, 1.f) * std::min(0.3f + 0.4f * deep, 1.f);
    }
}

}  // namespace game
