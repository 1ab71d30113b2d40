// The scene in which the player chooses the crew that dances with her, and the colours of the two in front: she stands before
// them with her phone, the crews stand side by side, and the camera goes along.
#pragma once

#include "engine/gestures.h"
#include "game/hub/crew/crew_panel.h"
#include "game/hub/crew/random_control.h"
#include "game/platform/plugin_manager.h"

namespace game {

// Three colours to choose from, and a mark on the chosen one.
class SkinColorBarControl : public Component {
public:
    std::vector<Ref<Object>> colorIcons;
    Ref<Object> selectEffect;
    static void Describe(auto& type) { FIELDS(type, colorIcons, selectEffect); }
    int CurColorIndex() const { return curColorIndex_; }
    void SetColorType(int index);

private:
    int curColorIndex_ = 0;
};

class GameSelectCrewSceneManager : public GameView {
public:
    std::shared_ptr<Controller> targetAnimController;  // hers
    float mDistance = -4.2f;                           // how far away the crews stand
    std::vector<Ref<SkinColorBarControl>> skinbars;    // left and right
    Ref<Object> pages, selectButton;
    std::vector<Ref<Object>> leftbtn, rightbtn;  // the arrow, and a grey one for its place
    Ref<Camera> CharacterCamera;                 // shows her alone, wherever the other one goes
    Ref<CrewGroups> crews;
    static void Describe(auto& type) {
        FIELDS(type, targetAnimController, mDistance, skinbars, pages, selectButton, leftbtn, rightbtn, CharacterCamera, crews);
    }
    int GetIndexByCameraPos(float x) const;
    int Page() const { return page_; }
    void OnStart() override;

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    Routine BuildCrews();
    void OnButtonClick(const std::string& name);
    void OnColorBtnClick(int barindex, int colorIndex);
    void ProcessDragGesture(DragGesture drag);
    Routine SelectCrewCameraAnim();
    void GoTo(int page);
    void UpdateSlectBtn();
    void UpdateColorBar();
    void clearCrewInfo(GameSceneID next);
    float crewPos(int index) const { return -static_cast<float>(index) * pageWidth_; }
    Ref<CharacterColorControl> InFront(int number) const;

    Inject<GamePlayerDressController> dressController{this};
    Inject<GameMainController> mainCtrl{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameCommonNameButtonSignal> nameButtonSignal{this};
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<SelectCrewSignal> mSelectCrewSignal{this};
    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<GamePluginManager> pluginManager{this};

    Ref<Object> camera_;
    Ref<RandomControlControl> poses_;
    int page_ = 0;
    float pageWidth_ = 1;
    bool onButton_ = false;
};

}  // namespace game
