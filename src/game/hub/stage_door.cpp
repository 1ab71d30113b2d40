#include "game/hub/stage_door.h"

#include "engine/tween.h"

namespace game {

static const Registered<MainSceneDoorControl> mainSceneDoorControl;

void MainSceneDoorControl::OnRegister() {
    GameView::OnRegister();
    Turn(m_CloseStateY);
    m_OpenDoorButton->SetActive(open_);
    m_CloseDoorButton->SetActive(!open_ && GameData::MayEnter(recordState->Data().guideIndex, GameSceneID::Show));
}

void MainSceneDoorControl::OnStart() {
    GameView::OnStart();
    CheckOpenState();
}

void MainSceneDoorControl::CheckOpenState() {
    if (!std::exchange(open_, true)) OpenDoor();
}

void MainSceneDoorControl::OpenDoor() {
    if (!mainController->isGuideOver()) pluginManager->LogEvent("FirstTimeFlow_9_Main_Scene_Unlocked_Impression");
    Tween::Number(m_CloseStateY, m_OpenStateY, 0.5f, [self = Ref<MainSceneDoorControl>(this)](float degrees) {
        self->Turn(degrees);
    }).For(m_Door3DSceneobject);
    m_OpenDoorButton->SetActive(true);
    m_CloseDoorButton->SetActive(false);
}

void MainSceneDoorControl::OpenDoorButtonClickEvent() {
    if (!GameData::MayEnter(recordState->Data().guideIndex, GameSceneID::Show)) return;
    if (!mainController->isGuideOver()) pluginManager->LogEvent("FirstTimeFlow_10_Enter_Main_Scene");
    gameData->ClickEnteySceneType = EnteySceneClickType::From_Activity_Select_Click;
    loadLevel->Dispatch(GameSceneID::Show);
}

void MainSceneDoorControl::GreyOpenDoorButtonClickEvent() {
    if (recordState->CurrentStar() < recordState->Data().maxStar) loadMyStatusSignal->Dispatch(MyStatusType::StarNotEnough);
    else OpenDoorButtonClickEvent();
}

}  // namespace game
