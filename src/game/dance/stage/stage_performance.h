// What every dance has in common, in the studio, at the show and when it is shown again: the team comes in, dances its moves one after
// another while the camera flies around it, and takes its bow.
#pragma once

#include "game/dance/dance_design_state.h"
#include "game/dance/stage/camera_flight.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/kit/main_controller.h"

namespace game {

class StagePerformance : public GameView {
public:
    Ref<DanceTroupe> troupe;
    Ref<CameraFlight> flight;  // or the camera stands still
    static void Describe(auto& type) { FIELDS(type, troupe, flight); }

    void StandBy();
    Routine PlayEnterAniamtion();
    // With its voice, so many times, and a cheer.
    Routine PlayMove(int move, int voices = 2, bool cheer = true);
    Routine TakeBow(std::string (*steps)(int dancer) = DanceMoves::ToA);  // in the first formation; the steps lead there
    void StopDance();
    bool Speak(int move);  // with the voice of a move; false if there is nothing to say, or nobody would hear it now

protected:
    virtual void ShowMoveProgress(float /*part*/) {}
    void ShowAlone(int dancer, CameraFlight::View view = {});  // the picture is hers; everybody's again with -1

    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<GameMainController> mainController{this};
    Inject<SoundManager> soundManager{this};
};

}  // namespace game
