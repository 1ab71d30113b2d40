#include "game/offered/buttons.h"

#include "engine/button.h"
#include "game/core/game_context.h"
#include "game/kit/main_controller.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

namespace {
const Registered<GameLoadLevelModelView, GameFlurryClickEnterSceneType, NormalButtonFlurry, GameButtonFlurryView, GameBackButtonHandleView,
                 GameRVButtonControllerView, GameMoreAppsControllerView>
    registered;
const Singletons<ShowOrHideMoreAppsSignal> moreApps;
}  // namespace

void GameLoadLevelModelView::LoadLevel() {
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    loadLevelSignal->Dispatch(bulidSceneId);
}

void GameFlurryClickEnterSceneType::OnPointerClick(PointerEvent&) {
    if (!handleClick) return;
    gameData->ClickEnteySceneType = mType;
    Log::Info("OnButtonClick ClickEnteySceneType is : {}", NameOf(mType));
}

void NormalButtonFlurry::OnClick() {
    if (flurryEvent.empty()) return Log::Error("flurryEvent is empty");
    if (flurryKey.empty()) return Log::Error("flurryKey is empty");
    if (flurryValue.empty()) return Log::Error("flurryValue is empty");
    pluginMgr->LogEvent(flurryEvent, flurryKey, flurryValue);
}

void GameButtonFlurryView::SendFlurryData() {
    if (parameterNams.size() == parameterValues.size())
        pluginManager->CommonButtonClickRecord(eventName, parameterNams, parameterValues, needSceneId);
    else Log::Error("{} Flurry Parameter Count Error !", object->Name());
}

bool GameBackButtonHandleView::HandleBackButtonPress() {
    const auto events = handleFlurryEvent ? object->Get<GameButtonFlurryView>() : nullptr;
    const auto button = handleClickEvent ? object->Get<Button>() : nullptr;
    const bool clicks = button && button->onClick.Count() > 0;
    if (events) events->SendFlurryData();
    if (clicks) button->Click();
    return events || clicks;
}

void GameRVButtonControllerView::OnPointerDown(PointerEvent&) { soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick); }

void GameRVButtonControllerView::OnClick() {
    iSRVReady = false;
    iSNeedCheck = true;
}

void GameMoreAppsControllerView::OnStart() {
    GameView::OnStart();
    if (!mTargetTransform) mTargetTransform = object;
    mTargetTransform->SetPosition(showPosVec);
}

void GameMoreAppsControllerView::OnPointerDown(PointerEvent&) {
    if (useScale) mTargetTransform->SetScale(toScale);
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
}
void GameMoreAppsControllerView::OnPointerUp(PointerEvent&) {
    if (useScale) mTargetTransform->SetScale(recordScale);
}
void GameMoreAppsControllerView::OnPointerClick(PointerEvent&) {
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
    GameMainController::EnterScene(GameSceneID::CoverPage);
}

}  // namespace game
