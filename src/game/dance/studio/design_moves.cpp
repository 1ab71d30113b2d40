#include "game/dance/studio/design_moves.h"

#include "engine/canvas.h"
#include "engine/events.h"
#include "game/dance/dance_design_state.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<DesignDanceSkillItemView> designDanceSkillItemView;
static constexpr const char* guidedMovePlaced = "isNotPlayingGuide";

void DesignDanceSkillItemView::AddListeners() {
    gameData->showSkillItemTipByDisSignal.Add<&DesignDanceSkillItemView::onShowSkillTipByDis>(this);
    gameData->showSkillItemTipSignal.Add<&DesignDanceSkillItemView::onShowSkillItemTip>(this);
    gameData->curDanceSkillSelectSignal.Add<&DesignDanceSkillItemView::ProcessSkillButtonClickEvent>(this);
    gameData->setDanceItemStateSignal.Add<&DesignDanceSkillItemView::SetButtonEnable>(this);
}

void DesignDanceSkillItemView::OnRegister() {
    GameView::OnRegister();
    tipHand_ = object->Parent()->Child("Tip_Hand");
    if (tipHand_) tipHand_->SetActive(false);
    scrollRect_ = object->GetAbove<ScrollView>();
    home_ = targetMoveObj->Parent();
    recordScale_ = targetMoveObj->Scale();
    selectEffectObj->object->SetActive(true);
    selectEffectObj->amount = 0;
}

DanceDesignState::Picture DesignDanceSkillItemView::Picture() const {
    const std::shared_ptr<Sprite> sprite = targetMoveObj->Get<Image>()->sprite;
    return sprite ? sprite->texture : nullptr;
}

void DesignDanceSkillItemView::PutIntoDance() {
    design->CheckDanceListItemInitDisByPress(targetMoveObj, Picture(), targetAnimIndex, isAdvanced);
}

// Hands that point at a move

void DesignDanceSkillItemView::onShowSkillItemTip(int move) {
    if (tipHand_) tipHand_->SetActive(move == targetAnimIndex);
}

void DesignDanceSkillItemView::onShowSkillTipByDis(Ref<Object> point) {
    if (std::abs(object->FromWorld(point->WorldPosition()).x) < 50) gameData->showSkillItemTipSignal.Dispatch(targetAnimIndex);
}

// Taps

void DesignDanceSkillItemView::OnPointerDown(PointerEvent&) {
    if (!isEnable_) return;
    design->IsTeachStep = false;
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
    if (imageShield) imageShield->SetActive(true);
}

void DesignDanceSkillItemView::OnPointerUp(PointerEvent&) {
    if (!isEnable_) return;
    if (imageShield) imageShield->SetActive(false);
    if (std::exchange(draged_, false)) return;
    if (!mainController->isGuideOver())
        pluginManager->LogEvent("FirstTimeFlow_6a_Dance_Move_Clicks", "Dance_Move", fmt::format("{}_unlocked", targetAnimIndex + 1));
    gameData->curDanceSkillSelectSignal.Dispatch(targetAnimIndex);
    design->curDanceSkillIndex = targetAnimIndex;
    // In the guide it comes into the dance when it has been danced.
    if (isGuide_) isEnable_ = false;
    else PutIntoDance();
    gameData->curDanceShowAnimSignal.Dispatch(targetAnimIndex);
    if (recordStateModel->Data().showTeachStep == 0) recordStateModel->Set(&GameRecordData::showTeachStep, 1);
}

void DesignDanceSkillItemView::ProcessSkillButtonClickEvent(int selected) {
    if (selected == -1 && isGuide_) return;
    if (selected == targetAnimIndex) {
        if (!processSelectEffect_) StartRoutine(Drain());
        processSelectEffect_ = true;
    } else {
        processSelectEffect_ = false;
        selectEffectObj->amount = 0;
    }
}

Routine DesignDanceSkillItemView::Drain() {
    co_await NextFrame{};
    selectEffectObj->amount = 1;
    while (selectEffectObj->amount > 0) {
        co_await NextFrame{};
        const float seconds = std::max(1.f, DanceMoves::Seconds(design->mDanceAnimaType, targetAnimIndex));
        selectEffectObj->amount = std::max(0.f, selectEffectObj->amount - Time::Delta() / seconds);
    }
    processSelectEffect_ = false;
}

void DesignDanceSkillItemView::SetButtonEnable(bool enable) {
    if (enable == isEnable_) return;
    if (targetAnimIndex == 0) {
        if (!enable) {
            isGuide_ = true;
            return;
        }
        if (!recordStateModel->GetBool(guidedMovePlaced)) recordStateModel->SetData(guidedMovePlaced, true);
        isGuide_ = false;
        PutIntoDance();
    }
    isEnable_ = enable;
    const float light = enable ? 1 : 0.5f;
    targetMoveObj->Get<Image>()->color = {light, light, light, 1};
}

// Drags

void DesignDanceSkillItemView::OnDragBegin(PointerEvent& event) {
    if (!CanDrag()) return;
    draged_ = true;
    startDragPos_ = event.position;
    startTime_ = Time::Now();
    dragDir_ = DragDirection::None;
}

void DesignDanceSkillItemView::ScrollBy(float pixels) {
    const float window = scrollRect_->object->Size().x, hidden = scrollRect_->content->Size().x - window;
    if (hidden <= 0) return;
    scrollRect_->SetHorizontalPosition(scrollRect_->HorizontalPosition() - pixels / design->ScreenUIFactor / hidden);
}

void DesignDanceSkillItemView::OnDrag(PointerEvent& event) {
    if (!draged_ || !CanDrag()) return;
    const Vector2 way = event.position - startDragPos_;
    if (dragDir_ == DragDirection::None && glm::dot(way, way) > 4) {
        const float angle = glm::degrees(std::atan2(std::abs(way.y), std::abs(way.x)));
        dragDir_ = angle > dragAngel ? DragDirection::Vertical : DragDirection::Horizontal;
        scrollRect_->movement = ScrollView::Movement::Free;
        if (dragDir_ == DragDirection::Vertical) {
            if (useScale) targetMoveObj->SetScale(targetScale);
            targetMoveObj->SetParent(targetDragParent.Get());
        }
    }
    if (dragDir_ == DragDirection::Horizontal) ScrollBy(event.delta.x);
    else if (dragDir_ == DragDirection::Vertical)
        if (const auto place = Canvas::PointOn(*targetDragParent, event.position)) targetMoveObj->SetPosition(Vector3(*place, 0) + offSetPos);
}

void DesignDanceSkillItemView::OnDragEnd(PointerEvent& event) {
    // The finger may lift before or after this.
    if (!CanDrag()) return;
    const DragDirection direction = std::exchange(dragDir_, DragDirection::None);
    if (direction == DragDirection::Horizontal) {
        const float seconds = Time::Now() - startTime_;
        const Vector2 way = event.position - startDragPos_;
        if (seconds > 0) scrollRect_->velocity = way / seconds / design->ScreenUIFactor;
    } else if (direction == DragDirection::Vertical) {
        design->CheckDanceListItemInitDis(*event.camera, *targetMoveObj, Picture(), targetAnimIndex, isAdvanced);
        gameData->checkDesignDanceOverSignal.Dispatch();
    }
    scrollRect_->movement = ScrollView::Movement::Elastic;
    targetMoveObj->SetParent(home_.Get());
    targetMoveObj->SetPosition({0, 0, 0});
    if (useScale) targetMoveObj->SetScale(recordScale_);
}

}  // namespace game
