#include "game/venues/cafe/cafe_views.h"

#include <algorithm>

#include "engine/canvas.h"
#include "engine/rays.h"
#include "engine/tween.h"
#include "game/core/game_context.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameRestaurantDragItemView> gameRestaurantDragItemView;
static const Registered<GameRestaurantTipView> gameRestaurantTipView;
static const Registered<GameRestaurantGoldMoveView> gameRestaurantGoldMoveView;

static const GameBindings restaurant{[](GameContext& context) {
    context.Singleton<RestaurantPlayAniSignal>();
    context.Singleton<IsRestaurantCanDragSignal>();
    context.Singleton<RestaurantTipSignal>();
}};

// A dish

void GameRestaurantDragItemView::OnRegister() {
    GameView::OnRegister();
    initPosition_ = object->Position();
}

void GameRestaurantDragItemView::SetIsCanDrag(bool can) {
    IsCanDrag_ = can;
    if (can) object->Get<Image>()->SetEnabled(true);  // there is more of it
}

void GameRestaurantDragItemView::OnPointerDown(PointerEvent&) {
    if (!IsCanDrag_) return;
    held_ = true;
    object->SetScale(targetScale);
    shiledObj->touches = true;
    mRestaurantTipSignal->Dispatch(itemId, true);
}

void GameRestaurantDragItemView::OnDrag(PointerEvent& event) {
    if (!IsCanDrag_ || !held_) return;
    const std::optional<Vector2> place = Canvas::PointOn(*object->Parent(), event.position);
    if (!place) return;
    object->SetPosition({*place, initPosition_.z});
    const Vector3 here = object->WorldPosition();
    const std::optional<RayHit> hit = Rays::Between({here.x, here.y, -50}, {here.x, here.y, 50});
    std::string name = hit ? hit->object->Name() : "";
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return static_cast<char>(std::tolower(letter)); });
    if (name.find("collider") == std::string::npos) return;
    object->Get<Image>()->SetEnabled(false);
    LetGo();
    mRestaurantPlayAniSignal->Dispatch(itemId);
}

void GameRestaurantDragItemView::LetGo() {
    if (IsCanDrag_) {
        object->SetScale(1);
        object->SetPosition(initPosition_);
        mRestaurantTipSignal->Dispatch(itemId, false);
    }
    held_ = shiledObj->touches = false;
}

// The tip

void GameRestaurantTipView::OnRegister() {
    GameView::OnRegister();
    ShowPictures(false);
    handTrans->SetActive(false);
}

void GameRestaurantTipView::SetTip(GameRestaurantItemId item, bool show) {
    StopRoutines();
    Tween::Cancel(handTrans);
    ShowPictures(false);
    handTrans->SetActive(false);
    handTrans->SetWorldPosition(ItemTrans.at(static_cast<size_t>(item) - 1)->WorldPosition());
    initPos_ = handTrans->Position() - Vector3(0, 90, 0);
    handTrans->SetPosition(initPos_);
    if (!show) return;
    StartRoutine(Blink());
    StartRoutine(ShowTheWay());
}

void GameRestaurantTipView::ShowPictures(bool show) {
    for (Object* picture : TipTrans->Children()) picture->SetActive(show);
}

Routine GameRestaurantTipView::Blink() {
    for (int i = 0; i < 3; ++i) {
        ShowPictures(false);
        co_await Seconds{0.5f};
        ShowPictures(true);
        co_await Seconds{1};
    }
    ShowPictures(false);
}

Routine GameRestaurantTipView::ShowTheWay() {
    for (int i = 0; i < 3; ++i) {
        handTrans->SetActive(true);
        handTrans->SetPosition(initPos_);
        Tween::MoveLocal(handTrans, targetPos, 1);
        co_await Seconds{1.5f};
    }
    handTrans->SetActive(false);
}

// A coin

void GameRestaurantGoldMoveView::OnUnRegister() {
    gameData->dressCanDrag = true;
    GameGoldMoveView::OnUnRegister();
}

void GameRestaurantGoldMoveView::Fly(Vector3 to) {
    GameGoldMoveView::Fly(to);
    Tween::Scale(object, {0.48f, 0.48f, 0}, 0.8f);
}

void GameRestaurantGoldMoveView::Arrive() {
    mGoldMoveFinishSignal->Dispatch(value);
    soundManager->PlaySound(CustomSoundMapping::Map().GoldFlyToTarget);
    object->Parent()->Destroy();
}

}  // namespace game
