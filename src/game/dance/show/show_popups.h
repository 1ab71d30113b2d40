// The pop-ups of the show that tell something: how the stage is designed, the picture of the performance, and what it was worth.
// They close by the names of buttons, wherever these are.
#pragma once

#include "engine/clipplayer.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/dance/show_state.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

class ShowFinalUIPopupViw : public GameView {
protected:
    void AddListeners() override { KiwaSignals::kiwaUIButtonNameSignal.Add<&ShowFinalUIPopupViw::ProcessNameButtonClicks>(this); }
    virtual void ProcessNameButtonClicks(const std::string& name);
    void CloseModal();

    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<SoundManager> soundManager{this};
};

// Zur comes in from the side and says what can be done with the stage.
class ShowStageTipPopup : public ShowFinalUIPopupViw {
public:
    Ref<Object> designStageTipUI, dialogUIParent;  // what slides in, and the bubble on it
    static void Describe(auto& type) { FIELDS(type, designStageTipUI, dialogUIParent); }
    void OnStart() override;

protected:
    void ProcessNameButtonClicks(const std::string& name) override;

private:
    Routine CloseDesignStagePopup();
    bool canClose_ = false, isClose_ = false;
};

// A photo was taken during the dance: it is shown, and flies into the corner.
class ShowSnapshotPopup : public ShowFinalUIPopupViw {
public:
    Ref<RawImage> videoCaptureImage, videoCaptureFlyImage;
    Ref<Object> topLeftParent, closeButton;  // where it flies; a button that the pop-up presses itself
    Ref<Particles> flashParticle;
    static void Describe(auto& type) { FIELDS(type, videoCaptureImage, videoCaptureFlyImage, topLeftParent, closeButton, flashParticle); }
    void OnStart() override;

private:
    Routine StartProcessCaptureUI();
};

// What is to be voted on: a picture of the rival's show and how many like it. It goes when the vote begins; who cannot wait for it
// taps "VotingPreviewPlay".
class ShowVotingPreview : public ShowFinalUIPopupViw {
public:
    Ref<RawImage> previewVideoImage;
    Ref<Text> votingFansText;
    Ref<Object> tipHandEffect;  // for the first vote
    static void Describe(auto& type) { FIELDS(type, previewVideoImage, votingFansText, tipHandEffect); }
    void OnEnabled() override;

protected:
    void ProcessNameButtonClicks(const std::string& name) override;

private:
    Inject<ShowState> showState{this};
};

// Three bars, the fans and the cups of a show count up; then it can go on.
class ShowFinalScorePopup : public ShowFinalUIPopupViw {
public:
    Ref<Object> effectParent;                // the panel
    Ref<Object> scoreTextParent;             // "Look_Score", "Shape_Score", "Dance_Score", "Total_Score" and "Total_FansScore" are below
    std::vector<Ref<Object>> yellowStars;    // the cups, each in its own place with sparks
    std::vector<Ref<Object>> effectButtons;  // come last
    Ref<Object> homeButton, judgeBgShield;
    Ref<Particles> particleParent;                                  // for three cups
    std::vector<std::shared_ptr<Sprite>> cupSprites, cupSpriteBgs;  // of the five leagues, the best one first

    static void Describe(auto& type) {
        FIELDS(type, effectParent, scoreTextParent, yellowStars, effectButtons, homeButton, judgeBgShield, particleParent, cupSprites, cupSpriteBgs);
    }
    void OnStart() override;
    static int CupsFor(int total, int completedShows);

protected:
    void AddListeners() override;
    void ProcessNameButtonClicks(const std::string& name) override;

private:
    struct Bar {
        const char* name;
        int score;
    };
    size_t Cups() const;
    void ChooseCups();
    void ArrangePrizes();
    Routine StartProcessSingleSocres();
    void ShowBar(const Bar& bar, float value);
    void LetCupsShine();
    Routine ProcessCups();
    Routine FlyHearts();
    void PointAtNext();
    void OnHandFinished(int hand);
    void DisappearPopupView();

    float totalTempScore_ = 0;  // of the bars that are full
    int totalScore_ = 0;
};

// A kind word on it.
class TShowDesignerEvaluateView : public GameView {
public:
    static void Describe(auto&) {}
    void OnStart() override;

private:
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
};

}  // namespace game
