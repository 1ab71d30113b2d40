#include "game/kit/entry_buttons.h"

#include "presentation/sounds/sound_mapping.h"

namespace game {

namespace {
const Registered<GameLoadLevelModelView> gameLoadLevelModelView;
const Registered<GameFlurryClickEnterSceneType> gameFlurryClickEnterSceneType;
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

}  // namespace game
