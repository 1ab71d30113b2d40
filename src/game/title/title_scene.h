// The title page: the team dances, one move after another, and the camera flies with it. The first time, "Play" begins with a
// little story: two friends, six lines, and a team without a leader.
#pragma once

#include "game/dance/dance_design_state.h"
#include "game/dance/stage/camera_flight.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/dancers/role_data.h"
#include "game/kit/scene_manager_base.h"
#include "platform/ravix/publisher_services.h"

namespace game {

class GameCoverPageManager : public GameSceneManagerBase {
public:
    Ref<Object> loadingObj, introButton, introStepParent, skipButton, logo, startButton, curtain;
    Ref<Object> greeting, greetingInTwoRows;  // where each of the team stands at first
    Ref<Object> toys, lamps;                  // they are before the team while it dances
    Ref<Object> glow;                         // behind it while it greets; later its podium is before it
    std::shared_ptr<Controller> introAnimController;
    Ref<DanceTroupe> team, introTeam;  // the second one dances behind the story
    Ref<CameraFlight> flight;
    Ref<Camera> introCamera;

    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, loadingObj, introButton, introStepParent, skipButton, logo, startButton, curtain, greeting, greetingInTwoRows, toys, lamps, glow,
               introAnimController, introCamera, team, introTeam, flight);
    }
    void OnStart() override;

protected:
    void OnRegister() override;
    void PlayEnd(GameSceneID next) override;
    void OnButtonClickByName(const std::string& name) override;
    bool ProcessBackkeyEvent() override;

private:
    enum class PlayStatus { None, Play, Intro };
    Routine InitCharacter();
    void GiveFirstDress(GameCharacterController& she);
    Ref<GameCharacterController> MakeStranger();
    void Uncover();
    void DrawCurtain(bool closed);
    Routine GreetAndDance(std::vector<int> moves);
    Routine PlayDanceAnims(Ref<DanceTroupe> dancers, std::vector<int> moves);

    Routine StartIntroStep();
    Routine DanceInTheMiddle();
    void StepBack();
    Ref<GameCharacterController> MakeRole(const char* name, const Ids& items);
    Ref<GameCharacterController> MakeSpeaker(const char* name, const char* state, Vector3 place, float turn, const Ids& items);
    void PlayIntroBgMusic();
    void ChangeIntroMusicVolme(float target);

    Inject<QuilmSessionStartSignal> sessionStart{this};
    Inject<DanceDesignState> design{this};
    Inject<RoleData> roles{this};
    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<GamePlayerDressController> dressController{this};

    PlayStatus playStatus_ = PlayStatus::None;
    bool wantsToPlay_ = false;  // she has touched a button already
    bool asks_ = false;         // before a closed curtain
};

}  // namespace game
