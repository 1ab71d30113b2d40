// The dance studio: the player makes up a dance of eight moves. Each move that she taps is shown by her team; the whole dance can
// be watched before she takes it. The show dances what she took.
#pragma once

#include "game/dance/music/music_control.h"
#include "game/dance/stage/camera_flight.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/dance/studio/dance_preview.h"
#include "game/dance/studio/design_list.h"
#include "game/dance/studio/design_save.h"
#include "game/kit/scene_manager_base.h"
#include "game/kit/touch_shield.h"

namespace game {

class GameDanceSceneManager : public GameSceneManagerBase {
public:
    Ref<DanceTroupe> troupe;
    Ref<CameraFlight> flight;  // makes room for whoever speaks
    Ref<GameMusicControl> music;
    Ref<DesignDanceManagerView> designDanceView;
    Ref<DesignDanceSaveView> m_DanceSave;
    Ref<DancePreview> preview;
    Ref<Object> homeButton, m_MusicPauseButton, dance_Complete;
    Ref<Object> bottomLeftPoint;  // the move next to it is shown to those who wait
    Ref<ScrollView> skillListScrollRect;
    Ref<Object> bgShield;                    // while there is a story
    std::vector<Ref<Object>> designButtons;  // of no use once she takes her dance
    Vector3 m_CameraTargetPos{0.02f, 1.42f, 4.89f}, m_CameraTargetEulerAngles{5, 180, 0};

    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, troupe, flight, music, designDanceView, m_DanceSave, preview, homeButton, m_MusicPauseButton, dance_Complete, bottomLeftPoint,
               skillListScrollRect, bgShield, designButtons, m_CameraTargetPos, m_CameraTargetEulerAngles);
    }

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;
    void PlayEnd(GameSceneID next) override;
    void OnButtonClickByName(const std::string& name) override;
    bool ProcessBackkeyEvent() override;
    bool ProcessGamePause(bool pause) override;

private:
    Routine InitCharacter();
    void LookFromFront();
    void MakeRoom(bool movesShown);
    void ProcessDanceStepEvent(DanceStep step);
    Routine ShowStoryForDesignDance();

    // They dance
    void ProcessDanceSkillItemSelectEvent(int move);
    void ProcessDanceItemSelectEvent(DanceStep step, const std::string& name);
    void PlayDancePreview();
    void StopDancePreview();
    Routine ShowDancePreview();
    Routine ShowNextSkillItemTip(int move);
    Routine ShowSkillItemTipAfterFTUE();
    void OnFingerDown(FingerGesture);

    // Pauses and ways out
    void ShowMusicPausePopup();
    void HideMusicPausePopup();
    Routine ProcessMusicPopupClose(bool leave);
    void ShowConfirmLeavePopup();
    void ProcessShowConfirmLeave(bool leave);
    void SaveDance();
    void OnDanceSaveFinish();

    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<DanceDesignState> design{this};
    Inject<ProcessDanceStepSignal> danceStepSignal{this};
    Inject<DanceSaveFinishSignal> danceSaveFinishSignal{this};

    int shownMove_ = -1;  // the move that is shown
    std::optional<FingerLimit> fingers_;
    bool touched_ = false;
    RoutineHandle watching_, nextTip_;
    Ref<KiwaUIPopupView> pausePopup_;
    bool leavePopupShows_ = false, completed_ = false, finished_ = false;
};

}  // namespace game
