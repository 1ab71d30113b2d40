#include "game/venues/clinic/clinic_tools.h"

#include "engine/time.h"
#include "engine/tween.h"
#include "game/venues/held_tool.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameClinicItemView> gameClinicItemView;
static const Registered<GameClinicSparyView> gameClinicSparyView;
static const Registered<GameTweenPositionView> gameTweenPositionView;

using enum GameClinicItemId;

void ClinicTool::OnRegister() {
    GameView::OnRegister();
    initPosition_ = TargetSceneObject->Position();
    TargetSceneObject->SetActive(false);
    if (mCompleteObj) mCompleteObj->SetActive(false);
}

void ClinicTool::OnPointerDown(PointerEvent&) {
    shiledObj->touches = true;
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
    Held(true);
}

void ClinicTool::OnPointerUp(PointerEvent&) {
    shiledObj->touches = false;
    Held(false);
}

void ClinicTool::OnDragBegin(PointerEvent&) {
    if (!IsCanDrag_) return;
    selfSceneObject->SetEnabled(false);
    TargetSceneObject->SetActive(true);
}

void ClinicTool::OnDrag(PointerEvent& event) {
    if (!IsCanDrag_ || !IsOut()) return;
    HoldAt(TargetSceneObject, event.position, -offset);
    if (!IsDone()) Work();
}

void ClinicTool::OnDragEnd(PointerEvent&) {
    if (IsCanDrag_) PutBack();
}

void ClinicTool::PutBack() {
    TargetSceneObject->SetPosition(initPosition_);
    TargetSceneObject->SetActive(false);
    selfSceneObject->SetEnabled(true);
}

void ClinicTool::SetDone() { careState->SetClinicItemState(itemId, true); }

void ClinicTool::Tick() {
    if (!IsDone() || !mCompleteObj || mCompleteObj->ActiveSelf()) return;
    soundManager->PlaySound(CustomSoundMapping::Map().EffectComplete);
    mCompleteObj->SetActive(true);
}

void ClinicTool::SetIsCanDrag(bool can) {
    IsCanDrag_ = can;
    if (can) StartRoutine(MoveBack());
}

Routine ClinicTool::MoveBack() {
    if (IsUsedUp() && IsDone()) {
        Tick();
        shiledObj->touches = false;
        object->Destroy();
        co_return;
    }
    if (!IsOut()) co_return;
    Tween::MoveLocal(TargetSceneObject, initPosition_, BackSeconds());
    co_await Seconds{BackSeconds()};
    PutBack();
    Tick();
}

// A touch is enough

void GameClinicItemView::Held(bool held) {
    if (!IsCanDrag_) return;
    if (held) mPlayStandLoopSignal->Dispatch();
    mClinicTipSignal->Dispatch(itemId, held);
    if (!held) mStopPlayStandLoopSignal->Dispatch();
}

void GameClinicItemView::Work() {
    for (const RayHit& hit : Behind(trigger->WorldPosition())) {
        const Ref<GameClinicSickItemView> spot = hit.object->Get<GameClinicSickItemView>();
        if (!spot || spot->itemId != itemId) continue;
        mClinicTipSignal->Dispatch(itemId, false);
        SetDone();
        if (TargetSprite) selfSceneObject->sprite = TargetSprite;
        return OnDragFinish();
    }
}

void GameClinicItemView::OnDragFinish() {
    shiledObj->touches = false;
    mClinicPlayAniSignal->Dispatch(itemId);
    switch (itemId) {
        case Injector: StartRoutine(Enter({{125, 20, 0}, {110, 10, 0}, 0, 0.5f, 2, Ease::InBounce})); break;
        case Termomete: StartRoutine(Enter({{-30, 51, 0}, {-30, 57, 0}, 0.3f, 0.3f, 1.9f, Ease::OutQuad})); break;
        case Pill:
            selfSceneObject->color = {0, 0, 0, 0};
            TargetSceneObject->SetActive(false);
            break;
        case IceBag: TargetSceneObject->SetActive(false); break;
        default: break;
    }
}

Routine GameClinicItemView::Enter(Visit visit) {
    TargetSceneObject->SetPosition(visit.outside);
    co_await Seconds{visit.before};
    Tween::MoveLocal(TargetSceneObject, visit.inside, visit.in).With(visit.ease);
    co_await Seconds{visit.in};
    trigger->SetActive(false);
    co_await Seconds{visit.stay};
    Tween::MoveLocal(TargetSceneObject, visit.outside, 0.3f);
    co_await Seconds{0.3f};
    trigger->SetActive(true);
}

// Rubbing

void GameClinicSparyView::Held(bool held) {
    if (held) {
        mPlayStandLoopSignal->Dispatch();
        mSprayHandTipSignal->Dispatch(true);
        mClinicTipSignal->Dispatch(itemId, true);
    } else {
        mStopPlayStandLoopSignal->Dispatch();
        mClinicTipSignal->Dispatch(itemId, false);
        mSprayHandTipSignal->Dispatch(false);
    }
}

void GameClinicSparyView::OnDragBegin(PointerEvent& event) {
    ClinicTool::OnDragBegin(event);
    ShowMist(false);
}

void GameClinicSparyView::OnDragEnd(PointerEvent& event) {
    ClinicTool::OnDragEnd(event);
    ShowMist(false);
}

void GameClinicSparyView::Work() {
    const std::vector<RayHit> hits = Behind(trigger->WorldPosition());
    if (hits.empty()) return ShowMist(false);
    mClinicTipSignal->Dispatch(itemId, false);
    mSprayHandTipSignal->Dispatch(false);
    for (const RayHit& hit : hits)
        if (const auto spot = hit.object->Get<GameClinicSickItemView>(); spot && spot->itemId == itemId) return ClearScarAndHurtProgress(spot);
}

void GameClinicSparyView::ClearScarAndHurtProgress(const Ref<GameClinicSickItemView>& spot) {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    if (itemId == Spray) ShowMist(true);
    else soundManager->PlaySound({"3.04"});
    const Ref<Tinted> mark = spot->SpineObj->Get<Tinted>();
    Color color = mark->Tint();
    color.a = std::clamp(color.a - speed * Time::Delta(), 0.f, 1.f);
    const bool cured = color.a <= 0.3f;
    if (cured) color.a = 0;
    mark->SetTint(color);
    if (!cured) return;

    soundManager->PlaySound(cues.SingleComplete);
    if (starBurst) {
        const Ref<Object> stars = starBurst->Make(spot->object->Parent());
        stars->SetPosition(spot->object->Position());
        Object::Destroy(stars, 3);
    }
    spot->object->Destroy();
    if (++cureSickCount_ < SickCount) return mPlaySparyAnimSingal->Dispatch();
    if (cureSickCount_ > SickCount) return;
    SetDone();
    ShowMist(false);
    if (itemId == Corron) TargetSceneObject->SetActive(false);
    shiledObj->touches = false;
    mClinicPlayAniSignal->Dispatch(itemId);
}

void GameClinicSparyView::ShowMist(bool show) {
    if (taragetPar && taragetPar->ActiveSelf() != show) taragetPar->SetActive(show);
}

// A tray

void GameTweenPositionView::OnPointerDown(PointerEvent&) { soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick); }

void GameTweenPositionView::MoveItem(MoveType which) {
    if (which != type || std::abs(target->Position().y - targetPosition.y) <= 100) return;
    target->SetPosition(initPosition);
    Tween::MoveLocal(target, targetPosition, time).With(mTweenType);
}

}  // namespace game
