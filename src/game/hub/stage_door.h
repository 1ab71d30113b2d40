// The door through which she goes on stage. It swings open as soon as the hub is there, and its button begins the show.
#pragma once

#include "game/hub/hub_scene.h"
#include "game/kit/main_controller.h"
#include "game/kit/star_bar.h"
#include "game/platform/plugin_manager.h"

namespace game {

class MainSceneDoorControl : public GameView {
public:
    enum class DoorState { None, OpenState, CloseState, NeesShowAnim };

    float m_OpenStateY = 0, m_CloseStateY = 36;  // degrees around its hinge
    Ref<Object> m_Door3DSceneobject;             // modelled lying on its back
    Ref<Object> m_OpenDoorButton, m_CloseDoorButton;
    DoorState mDoorState = DoorState::CloseState;  // others tell each other by it

    static void Describe(auto& type) {
        FIELDS(type, m_OpenStateY, m_CloseStateY, m_Door3DSceneobject, m_OpenDoorButton, m_CloseDoorButton);
        METHODS(type, OpenDoorButtonClickEvent, GreyOpenDoorButtonClickEvent);
    }
    void OnStart() override;
    void CheckOpenState();
    void OpenDoorButtonClickEvent();
    void GreyOpenDoorButtonClickEvent();  // a closed door asks for stars first

protected:
    void OnRegister() override;
    void AddListeners() override { mMainSceneAddStarSignal->Add<&MainSceneDoorControl::CheckOpenState>(this); }

private:
    void OpenDoor();
    void Turn(float degrees) { m_Door3DSceneobject->SetAngles({-90, degrees, 0}); }

    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameData> gameData{this};
    Inject<GameLoadLevelSignal> loadLevel{this};
    Inject<GameLoadMyStatusSignal> loadMyStatusSignal{this};
    Inject<GameRecordStateModel> recordState{this};
    Inject<MainSceneAddStarSignal> mMainSceneAddStarSignal{this};
    bool open_ = false;
};

}  // namespace game
