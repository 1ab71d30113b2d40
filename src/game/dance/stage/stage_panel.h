// The panels at the right edge of the show. In the design of the stage: tabs for each kind of scenery, the list of the chosen kind,
// and the way on, which appears when something was chosen. Hands show a new player what to do. During the dance: the pause.
#pragma once

#include "engine/template.h"
#include "game/core/dance_step.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/music/music_control.h"
#include "game/dance/show_state.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

class DesignStageManagerView : public GameView {
public:
    Ref<Object> targetUIParent;  // slides in and out; the view itself if none is named
    Vector3 showPos{0, 0, 0}, hidePos{400, 0, 0};
    Ref<Object> targetHomeButton, targetNextButton;
    std::shared_ptr<Template> particleEffect;  // on the next button when it appears
    Ref<GameMusicControl> m_MusicControl;
    Ref<Object> categoryUIParent;  // the tabs

    static void Describe(auto& type) {
        FIELDS(type, targetUIParent, showPos, hidePos, targetHomeButton, targetNextButton, particleEffect, m_MusicControl, categoryUIParent);
    }

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    static constexpr const char* itemTipsSeen = "showStageButtonTip";
    void ProcessDanceStepEvent(DanceStep step);
    void ProcessCategorySelectEvent(DanceStep step, const std::string& path);
    Routine CreateItemsTemplate(std::string path);
    void ShowItemTip(bool music);
    void onUIClickedEvent(bool isCategoryUI);
    void ProcessDesignStageOverEvent();
    Routine ShowTipAfterUnhandleTime();
    void HideVButtonTip();
    void PointAt(int hand, const Ref<Object>& target);
    void OnFingerDown(FingerGesture) { HideVButtonTip(); }
    void OnFingerUp(FingerGesture);

    Inject<ProcessDanceStepSignal> danceStepSignal{this};
    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<DanceDesignState> design{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameMainController> mainController{this};

    Ref<Object> list_;  // the list that is shown
    bool musicRestored_ = false, timed_ = false, listensToFingers_ = false;
    bool tabTip_ = true, itemTip_ = true;  // still due
    bool ready_ = false;                   // the way on was shown
    RoutineHandle opening_, tip_;
};

class PlayDanceManagerView : public GameView {
public:
    Ref<Object> targetUIParent, pauseButton, secondTipObj;
    static void Describe(auto& type) { FIELDS(type, targetUIParent, pauseButton, secondTipObj); }

protected:
    void OnRegister() override;
    void AddListeners() override { danceStepSignal->Add<&PlayDanceManagerView::ProcessDanceStepEvent>(this); }

private:
    void ProcessDanceStepEvent(DanceStep step);

    Inject<ProcessDanceStepSignal> danceStepSignal{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameMainController> mainController{this};
    bool playing_ = false;
};

}  // namespace game
