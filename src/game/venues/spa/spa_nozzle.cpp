// The shower head beside her: dragged over her face it rinses off foam and masks, and leaves her skin wet.
#include "engine/engine.h"
#include "engine/particles.h"
#include "engine/rays.h"
#include "engine/renderer.h"
#include "engine/time.h"
#include "engine/tween.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/role_data.h"
#include "game/venues/held_tool.h"
#include "game/venues/idle_poses.h"
#include "game/venues/spa/spa_setup.h"
#include "game/venues/spa/spa_state.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

using enum AssetCategoryType;

static constexpr Vector3 ShowPos{0.111f, 0.994f, -0.1141f}, HidePos{10, 10, 10};

class GameSpaNozzleItemView : public GameView {
public:
    float offSet = 0.011f;  // before the camera, while it is held
    Ref<Particles> waterParticle;
    std::shared_ptr<Texture> eraseMask, cleanserEraseCanvasMask, maskEraseCanvasMask;
    static void Describe(auto& type) { FIELDS(type, offSet, waterParticle, eraseMask, cleanserEraseCanvasMask, maskEraseCanvasMask); }

protected:
    void OnRegister() override {
        GameView::OnRegister();
        object->SetPosition(HidePos);
        KiwaSignals::SpaShowOrHidePlateSignal.Add<&GameSpaNozzleItemView::OnPlateChanged>(this);
        KiwaSignals::SpaMoveModelByPosSignal.Add<&GameSpaNozzleItemView::OnMoved>(this);
        KiwaSignals::SpaCategoryOverSignal.Add<&GameSpaNozzleItemView::OnCategoryOver>(this);
        if (!waterParticle) waterParticle = object->GetBelow<Particles>();
        waterParticle->Stop();
    }

    void OnUnRegister() override {
        makeupController->ResetSpa();
        makeupController->ClearMakupDataAssets();
        GameView::OnUnRegister();
    }

private:
    void OnPlateChanged(bool, AssetCategoryType category) {
        const bool active = category == Spa_Cleanser || category == Spa_Mask;
        if (const auto touch = object->Get<Collider>()) touch->SetEnabled(active);
        Tween::Cancel(object);
        object->SetScale(1);
        Tween::MoveLocal(object, active ? ShowPos : HidePos, 0.2f);
        if (!IsOver()) cleanSignal->Dispatch(curCategoryType_, false);  // half the work is none
        if (!active) return;
        curCategoryType_ = category;
        FillPoints();
        SetWet(0);
    }

    // Her face is covered: now it is the water's turn, and it says so.
    void OnCategoryOver(AssetCategoryType category) {
        if (category == None) Tween::Scale(object, 1.2f, 0.6f).With(Ease::InOutQuad).PingPong();
    }

    void OnMoved(Ref<Object> what, Vector3 finger) {
        if (what != object) return;
        if (finger.z < 0) return End();
        if (!waterParticle->IsPlaying()) Begin();
        const float unit = static_cast<float>(Screen::Height()) / 768;
        Spray(Vector2(finger) + Vector2(-120, 50) * unit);
        object->SetWorldPosition(Camera::Main()->ToWorld({finger.x, finger.y, offSet}));
    }

    void Begin() {
        if (dressController->mCurCharacterController) dressController->mCurCharacterController->MakeCharacterFaceToCamera();
        Tween::Cancel(object);
        object->SetScale(1);
        waterParticle->Play();
        Hum(*object, true);
        KiwaSignals::SpaNozzleStatusSignal.Dispatch(true);
        LetHerPlay("CloseEyes");
        WetSkin();
        SetUpRinse();
        lastPoint_ = Vector2(0);
    }

    void End() {
        object->SetPosition(ShowPos);
        waterParticle->Stop();
        Hum(*object, false);
        KiwaSignals::SpaNozzleStatusSignal.Dispatch(false);
        LetHerPlay("OpenEyes");
        if (!IsOver() || !isCategoryFinished_) return;
        SetWet(0);
        TakePose(*dressController->mCurCharacterController->selfAnimator, Random::Int(0, 7));
        KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(SpaState::GetNextSpaCategoryName(curCategoryType_));
    }

    void FillPoints() {
        isCategoryFinished_ = false;
        spaState->listSpaPaintPos = {{0.4492f, 0.584f},  {0.7402f, 0.584f},  {0.5566f, 0.4375f},
                                     {0.3809f, 0.3047f}, {0.7363f, 0.3145f}, {0.5488f, 0.1836f}};
        spaState->listSpaNozzlePos = spaState->listSpaPaintPos;
    }

    void SetUpRinse() {
        KiwaMakeupPaintKit* const kit = makeupController->spa.kit.get();
        if (!kit) return;
        const bool foam = curCategoryType_ == Spa_Cleanser;
        kit->IsEraseMode = true;
        TakeBrush(*kit, static_cast<int>(foam ? MakeupStepType::Cleanser : MakeupStepType::Mask), eraseMask, 150,
                  foam ? cleanserEraseCanvasMask : maskEraseCanvasMask);
    }

    void Spray(Vector2 at) {
        const Vector2 way = at - lastPoint_;
        KiwaMakeupPaintKit* const kit = makeupController->spa.kit.get();
        if (glm::dot(way, way) < 4 || !kit || !makeupController->spa.collider) return;
        lastPoint_ = at;
        const std::optional<RayHit> hit = makeupController->spa.collider->Hit(Camera::Main()->RayThrough(at), 5);
        if (!hit) return kit->PaintEnd();
        kit->Paint(hit->spot);
        if (waterMat_) SetWet(std::min(waterMat_->GetColor().a + 0.5f * Time::Delta(), 1.f));
        Rinse(hit->spot);
    }

    void Rinse(Vector2 spot) {
        std::vector<Vector2>& left = spaState->listSpaNozzlePos;
        if (!spaState->listSpaPaintPos.empty()) return FillPoints();  // too early: what was covered is washed off
        if (!left.empty()) {
            const auto near = std::ranges::find_if(left, [spot](Vector2 place) { return glm::dot(place - spot, place - spot) < 0.0081f; });
            if (near != left.end()) left.erase(near);
            return;
        }
        if (std::exchange(isCategoryFinished_, true)) return;
        KiwaSignals::SpaCategoryOverSignal.Dispatch(curCategoryType_);
        SetUpRinse();
        makeupController->spa.kit->ResetCurrentLayer();
    }

    void WetSkin() {
        const Ref<Renderer> face = makeupController->spa.target ? makeupController->spa.target->Get<Renderer>() : Ref<Renderer>();
        if (waterMat_ || !face) return;
        const std::shared_ptr<Material> wet = Material::Load(roles->curRole == GameCharacterTypes::Bella ? "Spa/spa_water_002" : "Spa/spa_water_001");
        if (!wet) return;
        waterMat_ = wet->Copy();
        face->materials.push_back(waterMat_);
        SetWet(0);
    }

    void SetWet(float alpha) {
        if (waterMat_) waterMat_->SetColor("_Color", waterMat_->GetColor().WithAlpha(alpha));
    }

    bool IsOver() const { return spaState->IsOver(curCategoryType_); }

    Inject<RoleData> roles{this};
    Inject<SpaState> spaState{this};
    Inject<GameMakeupController> makeupController{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<SpaCleanMainPaintSignal> cleanSignal{this};

    AssetCategoryType curCategoryType_ = None;  // what is washed off
    Vector2 lastPoint_{0};
    std::shared_ptr<Material> waterMat_;
    bool isCategoryFinished_ = false;
};
static const Registered<GameSpaNozzleItemView> registered;

}  // namespace game
