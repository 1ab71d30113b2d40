// The gym: she skips, balances and turns while the player taps rings in a rhythm. Every hit brings gold; a hundred end the
// training, and she goes on to where she wants to be next.
//
// Two buttons stand on the screen at a time, so it is the only venue that needs more than one finger.
#pragma once

#include "engine/image.h"
#include "engine/particles.h"
#include "engine/text.h"
#include "game/dancers/character_visit.h"
#include "game/kit/scene_manager_base.h"
#include "game/kit/touch_shield.h"
#include "game/venues/gym/gym_stages.h"

namespace game {

class GYMSceneManager : public GameSceneManagerBase {
public:
    std::shared_ptr<Controller> targetAnimatorController;
    Ref<Object> CombooButPanel;  // where the tap buttons appear
    Ref<Text> CombooNumText, ScoreNumText, PerfectNumText;
    Ref<Particles> splash;  // of the lake, for each hit
    Ref<Object> TopPanel, btnHome, btnPause, pausePanel;
    Ref<Image> bubbleImage;
    std::vector<std::shared_ptr<Sprite>> bubbleSprites;  // clinic, spa, hair salon

    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, targetAnimatorController, CombooButPanel, CombooNumText, ScoreNumText, PerfectNumText, splash, TopPanel, btnHome, btnPause,
               pausePanel, bubbleImage, bubbleSprites);
    }
    void OnStart() override;
    int GoldScore() const { return goldScore_; }

protected:
    void OnRegister() override;
    void PlayEnd(GameSceneID next) override;
    void ProcessAppFocusEvent(bool focus) override;
    void OnButtonClickByName(const std::string& name) override;
    void OnButtonClickById(KiwaUIButtonId id) override;
    bool ProcessBackkeyEvent() override;
    void NextButton() override;

private:
    enum class GYMGameState { None = -1, Start, Stop, Over };

    Routine InitCharacter();
    void selectGradeHandler();
    void StartTraining();
    void setIsPause(bool pause);
    void GoHome();

    Routine OnLoop();
    void OnButtonClick(int points, Vector3 place);
    void OnButtonMiss();
    void OnClickPerfect();
    void OnbuttonEffectOver(int points);
    void UpdateCombooAndScore();

    Routine StartBallance();
    Routine StartRotate();
    Routine StopGame();
    void OnFinishStarCompleteHandler() { StartRoutine(SayWhereNext()); }
    Routine SayWhereNext();

    Inject<GymState> gymState{this};
    Inject<GamePlayerDressController> dressController{this};
    std::optional<FingerLimit> fingers_;
    std::optional<CharacterVisit> visit_;
    Ref<GYMJumpGame> jumpGame_;
    Ref<GYMBalanceGame> balanceGame_;
    Ref<GYMRotateGame> rotateGame_;
    GYMGameState gameState_ = GYMGameState::None;
    int goldScore_ = 0;
    bool currentPause_ = false;  // what was asked for last, heeded or not
    std::string dialogKey_;
    bool isMySelf_ = false;  // she says it, not the captain
    int scoreTween_ = 0;
};

}  // namespace game
