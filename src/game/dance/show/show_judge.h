// Who speaks around a performance: Harper, Zur and the Judge in their bubbles, and the panel on which the Judge counts down to the
// final score.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "game/core/dance_step.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/stage/camera_flight.h"
#include "game/kit/main_controller.h"
#include "presentation/stories/story_dialog_manager.h"

namespace game {

class ShowJudge : public GameView {
public:
    // Child 0 speaks; child 1 counts: its children 1 and 2 are the line and the number, "Name" says who it is and "Image_UI" shows it.
    Ref<Object> votingJudgeUIParent;
    Ref<Object> grayVotingShieldBg;  // behind the panel
    Ref<Object> hush;                // the dark of the hall while all wait for the points
    Ref<Object> votingPreview;       // what the vote is about
    Ref<Object> bgShield;            // nothing can be touched during the first story
    Ref<CameraFlight> flight;        // makes room for whoever speaks
    static void Describe(auto& type) { FIELDS(type, votingJudgeUIParent, grayVotingShieldBg, hush, votingPreview, bgShield, flight); }
    void ResetVotingJudgeUI();  // out of sight
    void HideForReplay(bool hide);
    void ShowVotingJudgeUI();             // before the vote, which it starts
    void StartTimeCountToFinalScore();    // after it
    void ProcessChangeTextAfterVoting();  // speaks over the final score
    bool IsCounting() const { return showTimeCount_; }
    void StopCounting();                // the show went on without it
    Routine Comfort();                  // beside the final score, which was better before
    Routine ShowStoryForDesignDance();  // before the very first dance
    bool IsTellingStory() const { return bgShield->ActiveSelf(); }

private:
    Routine Introduce();
    Routine Count();
    void ShowSpeaker();
    void ArrangeCount();
    float AtEdge(float inside) const;
    bool FirstShow() const { return recordStateModel->Data().showCompleteTimes == 1; }
    Ref<Object> Part(int child) const { return votingJudgeUIParent->Child(child); }

    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    Inject<ProcessDanceStepSignal> danceStepSignal{this};
    RoutineHandle speaking_, counting_;
    bool showTimeCount_ = false;
};

}  // namespace game
