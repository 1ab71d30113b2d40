// The other hub: she waits on the stage among her crew. A tap on her opens the choice of venues, a tap on the crew that of
// another crew. A new player is led from here through her first dress-up, dance, show and choice of a crew; later there are
// little stories between the shows.
//
// The game's own hub is `Mainscene`. No button leads to this one, the scene `CrewHub`; the tests play it.
#pragma once

#include "engine/gestures.h"
#include "game/dance/show_state.h"
#include "game/dancers/role_data.h"
#include "game/hub/crew/crew_panel.h"
#include "game/hub/crew/enter_panel.h"
#include "game/hub/crew/guide_system.h"
#include "game/hub/crew/random_control.h"
#include "game/kit/touch_shield.h"
#include "game/platform/plugin_manager.h"
#include "game/ranking/my_status.h"
#include "presentation/stories/dialog_manager.h"
#include "presentation/views/back_key_view.h"

namespace game {

class GameMainSceneManagerOld : public BackKeyView {
public:
    Ref<MainSceneUIControl> mUIControl;
    Ref<SelectCrewUIControl> mSelectCrewUIControl;
    Ref<GuideSystemControl> mGuideControl;
    Ref<CrewGroups> crews;
    std::shared_ptr<Controller> targetAnimController;
    Ref<Object> guidUIButton, topRightAnchor;  // the pointing hand, and where it points at what chooses the crew
    static void Describe(auto& type) {
        FIELDS(type, mUIControl, mSelectCrewUIControl, mGuideControl, crews, guidUIButton, targetAnimController, topRightAnchor);
    }

    void SelectCharacter();
    void HideEtnerPanel();
    void SelectCrew();
    bool HandleBackButtonPress() override;

    void OnStart() override;
    void OnLateUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;

private:
    // The stage
    Routine InitCharacter();
    void StandInFocus();
    Routine StepBack();
    void OpenPanelAgain();
    void FadeHalo(Color from, Color to, float seconds);
    void ProcessTapGesture(TapGesture tap);
    void OnButtonClick(const std::string& name);
    void LogFirstSelection(const std::string& clicked);
    void ChangeSceneId(GameSceneID target);
    void UpdateDoorInfo();
    void UpdateShow();
    void SetCrewSoundEnable(bool enable);
    void SetCharacterSoundEnable(bool enable);
    void Go(EnteySceneClickType how, GameSceneID scene);

    // The crews
    void ProcessSwipGesture(SwipeGesture swipe);
    Routine BuildCrew(int index);
    Routine TurnPage(mDragMoveType way, int step);
    Routine SureSelectCrew();
    void ShowGlow(bool show);
    void ShowSelectCrewOkButtonTip();
    void ClearCrew(GameSceneID next);

    // The guide and the stories
    void onStartFlowNextStep();
    Routine GirlStep();
    Routine DanceStepOfGuide();
    Routine ShowStep();
    Routine CrewStep();
    void TellStory();
    Routine StoryThree();
    Routine StoryFive();
    Routine Story(std::vector<std::string> lines, bool fromRight);
    Routine CheckRankIsPopup();
    void BeginStory(bool begin);
    Routine Says(Ref<Object> bubble, std::string key);
    Routine PlayerSays(std::string key, bool asks = false);
    // The bubble stays until she touches what the hand points at.
    Routine Invites(Ref<Object> bubble, std::string key, Vector3 place, float size);
    Routine PointAt(Vector3 place, float size);
    void OnGuideTouched() { pointing_ = false; }

    Inject<GamePlayerDressController> dressController{this};
    Inject<GameMainController> mainCtrl{this};
    Inject<CanClickButtonSignal> canClickButtonSignal{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameCommonNameButtonSignal> nameButtonSignal{this};
    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<RoleData> roles{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<GameLoadMyStatusSignal> loadMyStatusSignal{this};
    Inject<GamePluginManager> pluginManager{this};

    Ref<GameCharacterController> she_;
    Ref<Object> body_, glow_, crewGlow_;
    Ref<RandomControlControl> poses_;
    std::vector<std::shared_ptr<Material>> glowMaterials_;
    GameSceneID curSceneId_ = GameSceneID::None;
    std::optional<FingerLimit> fingers_;
    bool isStory_ = false, closes_ = false, crewsMove_ = false, pointsAtSelect_ = false, pointing_ = false;
};

}  // namespace game
