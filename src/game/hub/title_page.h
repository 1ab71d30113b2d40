// The title page: the team dances, one move after another, and the camera flies with it. The first time, "Play" begins with a
// little story: two friends, six lines, and a team without a leader.
#pragma once

#include "engine/animator.h"
#include "engine/clipplayer.h"
#include "game/characters/character_factory.h"
#include "game/core/scene_manager_base.h"
#include "game/dance/dance_moves.h"

namespace game {

class GameCoverPageManager : public GameSceneManagerBase {
public:
    Ref<Object> loadingObj, introButton, introStepParent, skipButton, logo;
    std::shared_ptr<Controller> targetAnimController, introAnimController;
    Ref<ClipPlayer> typeControllerAnimation;  // carries the places from one formation to the other
    std::vector<Ref<Object>> characterParent;
    Ref<Object> cameraAnimParent;
    Ref<Camera> introCamera;

    static void Describe(auto& type) {
        using Self = GameCoverPageManager;
        type.template Base<GameSceneManagerBase>().Field("loadingObj", &Self::loadingObj).Field("introButton", &Self::introButton);
        type.Field("introStepParent", &Self::introStepParent).Field("skipButton", &Self::skipButton).Field("logo", &Self::logo);
        type.Field("targetAnimController", &Self::targetAnimController).Field("introAnimController", &Self::introAnimController);
        type.Field("typeControllerAnimation", &Self::typeControllerAnimation).Field("characterParent", &Self::characterParent);
        type.Field("cameraAnimParent", &Self::cameraAnimParent).Field("introCamera", &Self::introCamera);
    }
    void OnStart() override;

protected:
    void OnRegister() override;
    void PlayEnd(GameSceneID next) override;
    void OnButtonClickByName(const std::string& name) override;
    bool ProcessBackkeyEvent() override;

private:
    enum class PlayStatus { None, Play, Intro };
    struct Dancer {
        std::string name;  // of one that belongs to the page
        Ref<Animator> animator;
        RoutineHandle steps;
    };
    Routine InitCharacter();
    Routine Dressed(Ref<GameCharacterController> who);
    void GiveFirstDress(GameCharacterController& she);
    void Place(const Ref<GameCharacterController>& who, Object& place, const std::shared_ptr<Controller>& controller);

    Routine PlayDanceAnims(PlayStatus during, std::vector<int> moves);
    static Routine PlayCharacterAnimation(Ref<Animator> animator, std::vector<std::string> clips);
    Routine PlayCameraAnim(std::string state);
    void StopDancers();
    void RemoveDancers();

    Routine StartIntroStep();
    Ref<GameCharacterController> MakeSpeaker(const char* name, const std::shared_ptr<Controller>& controller, const char* state, Vector3 place,
                                             float turn, const Ids& items);
    void PlayIntroBgMusic();

    Inject<QuilmSessionStartSignal> sessionStart{this};
    Inject<GamePlayerDressController> dressController{this};

    PlayStatus playStatus_ = PlayStatus::None;
    DanceAnimationType formation_ = DanceAnimationType::TypeA;
    std::vector<Dancer> dancers_;
    Ref<Animator> cameraAnimator_;
};

}  // namespace game
