#include "game/venues/makeup/makeup_views.h"

#include "engine/rays.h"
#include "engine/tween.h"
#include "game/venues/held_tool.h"
#include "game/venues/makeup/makeup_setup.h"
#include "game/venues/shelf.h"

namespace game {

using enum AssetCategoryType;

// A tab; it lets go when the dance's lists take over.
class GameMakeupCategoryView final : public GameDressupCategoryView {
public:
    static void Describe(auto& type) { type.template Base<GameDressupCategoryView>(); }

protected:
    void AddListeners() override {
        GameDressupCategoryView::AddListeners();
        gameData->curDanceCategorySelectSignal.Add<&GameMakeupCategoryView::OnDanceCategory>(this);
    }

private:
    void OnDanceCategory(DanceStep, const std::string&) { Select(false); }
};

// Brows and the colour of eyes: a tap puts them on or takes them off.
class GameMakeupWearItemView final : public GameDressupItemView {
public:
    static void Describe(auto& type) { type.template Base<GameDressupItemView>(); }

    void OnPointerClick(PointerEvent&) override {
        const Ref<GameCharacterController> she = dressController->mCurCharacterController;
        if (!she || !clothAssetData_) return;
        if (isSelect_) {
            she->RemoveClothByClothAssetData(clothAssetData_, true);
            return;
        }
        Reward();
        const AssetCategoryType category = clothAssetData_->targetCategoryType();
        if (const Ref<Camera> camera = Camera::Main()) {
            Tween::MoveLocal(camera->object, SceneCategories::GetCategoryTypeCamPos(category), 0.3f).With(Ease::OutQuad);
            camera->fieldOfView =
                std::max(camera->fieldOfView, SceneCategories::GetCategoryTypeCamView(category));  // her own room is seen wider on a tablet
        }
        she->MakeCharacterFaceToCamera();
        she->RequestNewClothByClothAssetData(clothAssetData_, true);
    }

protected:
    void Reward() override {
        if (!AddNew(dressController->changedDress, clothAssetData_->targetAssetId())) return;
        constexpr int plain[] = {35, 13, 10, 5}, dear[] = {35, 25, 20, 18};  // after 1, 2, 3 finished visits, else
        const bool precious = clothAssetData_->lockDefault();
        const int visits = recordStateModel->GetSceneComplteCount(GameSceneID::MakeUp), row = visits >= 1 && visits <= 3 ? visits - 1 : 3;
        KiwaSignals::GenerateStarSingal.Dispatch(precious ? 7 : 3, precious ? dear[row] : plain[row]);
    }
};

// The sponge

void GameMakeupClearItemView::OnPointerDown(PointerEvent&) {
    gameData->isTouched.Dispatch(true);
    if (dressController->mCharacterController) dressController->mCharacterController->MakeCharacterFaceToCamera();
    if (!dragParent_) dragParent_ = Object::Find("DragParent");
    clearFinished_ = false;
}

void GameMakeupClearItemView::OnDragBegin(PointerEvent&) {
    gameData->isTouched.Dispatch(true);
    MakeupKind::HoldStill(assetCategoryTypeNew_, true);
    gameData->makupClearItemDragSignal.Dispatch(0);
    object->SetParent(dragParent_.Get());
}

void GameMakeupClearItemView::OnDrag(PointerEvent& event) {
    HoldAt(object, event.position, {-52, 24, 0});
    if (makeupController->HasStep() && !clearFinished_) TryClear(PointOnScreen(*curToolRayPos1, {0, 0, 0}));
}

// Wide fields over her eyes and her mouth say what it is held to.
void GameMakeupClearItemView::TryClear(Vector2 point) {
    const MakeupKind* const kind = MakeupKind::Find(assetCategoryTypeNew_);
    const std::vector<RayHit> hits = Rays::All(Camera::Main()->RayThrough(point));
    if (!kind || hits.empty()) return;
    KiwaMakeupPaintKit* const kit = kind->Kit(*makeupController);
    if (!kit) return;
    if (kind->slot == &GameMakeupController::makeup || kind->slot == &GameMakeupController::eyeShadow) kit->SetCurrentCanvasLayer(kind->layer);
    const bool mouth = kind->slot == &GameMakeupController::makeup;
    const bool there = std::ranges::any_of(hits, [mouth](const RayHit& hit) {
        const std::string& name = hit.object->Name();
        return mouth ? name == "Chun" : name == "EyeLeft" || name == "EyeRight";
    });
    if (!there) return;
    const bool hadPaint = kit->HavePaint;
    kit->ResetCurrentLayer();
    if (assetCategoryTypeNew_ == Makeup_Eyelash) dressController->mCharacterController->ForceInitEyelashPaint();
    clearFinished_ = true;
    gameData->makupClearItemDragSignal.Dispatch(1);
    gameData->makeupClearItemFinihedSignal.Dispatch(hadPaint);
}

void GameMakeupClearItemView::PutBack() {
    gameData->isTouched.Dispatch(false);
    object->SetParent(oldParent.Get());
    object->SetPosition({0, 0, 0});
}

void GameMakeupClearItemView::OnPointerUp(PointerEvent&) {
    PutBack();
    LetHerPlay("Idle");
}

void GameMakeupClearItemView::OnDragEnd(PointerEvent&) {
    PutBack();
    MakeupKind::HoldStill(assetCategoryTypeNew_, false);
    gameData->makupClearItemDragSignal.Dispatch(1);
}

void GameMakeupClearItemView::RemovePaintingImage() {
    const Ref<GameCharacterController> she = dressController->mCharacterController;
    if (!she) return;
    for (const Ref<SkinnedRenderer>& mesh : she->object->AllBelow<SkinnedRenderer>()) {
        if (mesh->materials.empty() || !mesh->materials.front()->Has("_DetailTex3")) continue;
        categories->lastPaintingData.clear();
        mesh->OwnMaterial()->SetTexture("_DetailTex3", nullptr);
        return;
    }
}

static const Registered<GameMakeupClearItemView, GameMakeupCategoryView, GameMakeupWearItemView> registered;

}  // namespace game
