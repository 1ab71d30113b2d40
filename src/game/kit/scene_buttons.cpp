#include "game/kit/scene_buttons.h"

#include "game/core/game_context.h"
#include "game/core/test_settings.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<GameLoadLevelButtonView, GameUnlockShowView> registered;

static const Singletons<ForbidButtonUITouchSignal> touch;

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

void GameUnlockShowView::OnStart() {
    GameView::OnStart();
    object->SetActive(KiwaSettings::TestMode());
}

void GameUnlockShowView::OnPointerClick(PointerEvent&) {
    recordStateModel->SetCurrentStar(3);
    KiwaSignals::refreshButtonRvSignal.Dispatch();
}

}  // namespace game
