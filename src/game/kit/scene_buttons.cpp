#include "game/kit/scene_buttons.h"

#include "engine/button.h"
#include "game/core/game_context.h"
#include "game/core/test_settings.h"
#include "game/platform/click_views.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameLoadLevelButtonView> gameLoadLevelButtonView;
static const Registered<GameBackButtonHandleView> gameBackButtonHandleView;
static const Registered<GameRVButtonControllerView> gameRVButtonControllerView;
static const Registered<GameUnlockShowView> gameUnlockShowView;

static const GameBindings touch{[](GameContext& context) { context.Singleton<ForbidButtonUITouchSignal>(); }};

void GameLoadLevelButtonView::AddListeners() {
    forbidTouchSignal->Add<&GameLoadLevelButtonView::ForbidTouchSingleCallBack>(this);
    if (handleBackButton) SubscribeToBackButtonEvent();
}

void GameLoadLevelButtonView::ForbidTouchSingleCallBack(ButtonLayerType layer) {
    if (layer == ButtonLayerType::None) allowTouch = true;
    else if ((static_cast<int>(layer) | static_cast<int>(type)) == static_cast<int>(layer)) allowTouch = false;
}

void GameLoadLevelButtonView::OnButtonClicked() {
    if (!allowTouch) return;
    const CustomSoundMapping& cues = CustomSoundMapping::Map();
    soundManager->PlaySound(AudioType == "BuildingButtonClick" ? cues.BuildingButtonClick
                            : AudioType == "BubbleClick"       ? cues.BubbleClick
                                                               : cues.CommonButtonClick);
    if (OnButtonClick) OnButtonClick(targetSceneId, *object);
    Go();
}

bool GameLoadLevelButtonView::HandleBackButtonPress() {
    if (handleBackButton && allowTouch) {
        soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
        loadLevelSignal->Dispatch(targetSceneId);
    }
    return true;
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

void GameUnlockShowView::OnStart() {
    GameView::OnStart();
    object->SetActive(KiwaSettings::TestMode());
}

void GameUnlockShowView::OnPointerClick(PointerEvent&) {
    recordStateModel->SetCurrentStar(3);
    KiwaSignals::refreshButtonRvSignal.Dispatch();
}

}  // namespace game
