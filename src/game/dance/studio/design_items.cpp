#include "game/dance/studio/design_items.h"

#include "engine/tween.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<DanceUICategoryView, DanceUIItemView> registered;

// Tabs

void DanceUICategoryView::OnRegister() {
    GameView::OnRegister();
    targetImage_ = object->Get<Image>();
    if (targetImage_) recordSprite_ = targetImage_->sprite;
    if (contentImage) contentSprite_ = contentImage->sprite;
}

void DanceUICategoryView::AddListeners() {
    gameData->curDanceCategorySelectSignal.Add<&DanceUICategoryView::OnButtonSelectedEvent>(this);
    KiwaSignals::uiCategorySelectSignal.Add<&DanceUICategoryView::CategoryButtonSelectEvent>(this);
}

void DanceUICategoryView::OnPointerDown(PointerEvent&) {
    gameData->curDanceButtonUIPressSignal.Dispatch(selfName);
    if (enableClick) soundManager->PlaySound(CustomSoundMapping::Map().CategoryButtonClick);
}

void DanceUICategoryView::OnPointerClick(PointerEvent&) {
    if (!enableClick || isSelect_) return;
    gameData->designStageUIClickedSignal.Dispatch(true);
    gameData->curDanceCategorySelectSignal.Dispatch(targetDanceStep, std::string(selfName));
}

void DanceUICategoryView::OnButtonSelectedEvent(DanceStep step, const std::string& name) {
    if (step != targetDanceStep || name.empty()) return;
    Select(name == selfName);
    if (isSelect_ && step == DanceStep::PlayDance) design->IsTeachStep = false;
}

void DanceUICategoryView::Select(bool select) {
    isSelect_ = select;
    if (targetImage_) targetImage_->sprite = select && selectSprite ? selectSprite : recordSprite_;
    if (contentImage) contentImage->sprite = select && contentSelectSprite ? contentSelectSprite : contentSprite_;
}

// Things

void DanceUIItemView::OnRegister() {
    GameView::OnRegister();
    const std::vector<std::string>& chosen = design->listDesignStageData;
    Select(recordSelect && std::ranges::find(chosen, selfName) != chosen.end());
}

void DanceUIItemView::Select(bool select) {
    isSelect_ = select;
    for (const Ref<Object>& mark : {selectBgObj, selectEffectObj})
        if (mark) mark->SetActive(select);
}

void DanceUIItemView::HoldMusicList(bool hold) {
    if (selfName.find("music") != std::string::npos) gameData->musicListHoldSignal.Dispatch(hold);
}

void DanceUIItemView::OnPointerDown(PointerEvent&) {
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    soundManager->PlaySound(isDesignStage ? cues.ShowDesignStage : cues.CategoryItemButtonClick);
    HoldMusicList(true);
    if (useScale) object->SetScale(toScale);
}

void DanceUIItemView::OnPointerUp(PointerEvent&) {
    HoldMusicList(false);
    if (useScale) object->SetScale(recordScale);
}

void DanceUIItemView::OnPointerClick(PointerEvent&) {
    if (!useClick) return;
    if (isDesignStage) gameData->designStageUIClickedSignal.Dispatch(false);
    if (isSelect_ && !workUnderSelect) {
        if (enableUnSelect) gameData->curDanceItemSelectSignal.Dispatch(targetDanceStep, selfName + "unSelect");
        return;
    }
    // The old piece of its kind is still going.
    for (const std::string& kind : showState->listModelInFading)
        if (selfName.find(kind) != std::string::npos) return;
    gameData->curDanceItemSelectSignal.Dispatch(targetDanceStep, std::string(selfName));
    if (targetDanceStep == DanceStep::PlayDance) design->IsTeachStep = false;
}

void DanceUIItemView::OnButtonSelectedEvent(DanceStep step, const std::string& name) {
    if (step != targetDanceStep || name.empty()) return;
    Select(name == selfName);
    if (!recordSelect) return;
    std::vector<std::string>& chosen = design->listDesignStageData;
    std::erase(chosen, selfName);
    if (isSelect_) chosen.push_back(selfName);
}

}  // namespace game
