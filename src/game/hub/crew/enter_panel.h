// The screen of the hub on which she stands among her crew: the panel with the venue buttons, the dark behind it, the star bar
// that has one place on the stage and one over the panel, and the main buttons that come when the guide is over.
//
//     panel->OnEnterPanelAnimOverCallbackOnce = [panel] { panel->ShowGetStar(); };
//     panel->ShowEnterPanel(true);
#pragma once

#include "engine/camera.h"
#include "game/hub/stage_door.h"
#include "game/hub/venue_button.h"

namespace game {

// A pulsing arrow that stays above somebody on the stage.
class ArrowAnimControl : public Component {
public:
    Ref<Object> FlowTransform;  // whom
    Ref<Camera> mUICamera, mModelCamera;
    static void Describe(auto& type) { FIELDS(type, FlowTransform, mUICamera, mModelCamera); }
    void OnCreated() override;
    void OnLateUpdate() override;
};

class MainSceneUIControl : public GameView {
public:
    Ref<ProgressBarControl> mainProgressBar;
    std::vector<Ref<SceneEnterBtnControl>> mLoadLevelButtons;
    Ref<Image> mMask, mModelMask;  // over the stage, and over who stands on it
    Ref<Object> mButtonsPanel, mBackButton, enterPanelBgForBack, guideTouchImage, EnterStageBut, EnterStageGrayBut;
    Ref<MainSceneDoorControl> mDoorControl;
    Ref<Text> characterName;
    Ref<ArrowAnimControl> selectRoleArrow;
    std::shared_ptr<Template> doorOpenEffect, particleEffect;
    std::vector<Ref<Object>> mainButtons;  // the first one leads to the ladder
    Vector3 progressBarMainPos{-388, 226, 0}, progressBarActivityPos{20, 311, 0};

    // Each is called once.
    std::function<void()> OnShowMaskAnim, OnEnterPanelAnimOverCallbackOnce, OnStarAnimOverCallback, OnProgressBarBackCallBack;

    static void Describe(auto& type) {
        FIELDS(type, mainProgressBar, mLoadLevelButtons, mMask, mModelMask, mButtonsPanel, mBackButton, enterPanelBgForBack, guideTouchImage,
               EnterStageBut, EnterStageGrayBut, mDoorControl, characterName, selectRoleArrow, doorOpenEffect, particleEffect, mainButtons,
               progressBarMainPos, progressBarActivityPos);
    }

    void ShowEnterPanel(bool showMask);
    void ShowEnterPanelwithOutAnim();
    void HideEnterScenePanel();  // the panel still counts as open until somebody says otherwise
    bool IsShowEnterPanel() const { return open_; }
    void SetShowEnterPanel(bool show);
    // The venue buttons appear one by one, and the stars that were earned fly to the bar.
    void ShowGetStar();

    void InitUI();
    void ShowMask();
    void ShowOrHideGuide(bool show, Vector3 position);
    void ShowSelectRoleArrow(bool show);
    void ShowRankButton();
    void OndoorOverCallback(MainSceneDoorControl::DoorState state);
    void OnStart() override;

protected:
    void AddListeners() override;

private:
    Routine OpenPanel(bool withMask);
    Routine Appear();
    Routine OpenStageButton();
    void ShowVenues(bool show);
    void InitMainButtons();
    void UpdateMainbuttons();
    void OnProgressbarChange(int percent);
    void SetModelMask(float alpha);
    void FadeInModelMask(float seconds);
    void MoveBar(Vector3 to, std::function<void()> done = {});

    Inject<EnterSceneBtnEnableSignal> mBtnEnableSignal{this};
    Inject<GameData> gameData{this};
    Inject<GameMainController> mainCtrl{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> plguinManager{this};
    Inject<SoundManager> soundManager{this};
    Inject<ProgressBarSignal> mProgressBarSignal{this};
    bool open_ = false;
};

}  // namespace game
