// The stars of this round: how many the player has of those that the next show needs.
#pragma once

#include "engine/image.h"
#include "engine/text.h"
#include "game/core/game_data.h"
#include "game/core/game_record.h"
#include "presentation/views/game_view.h"

namespace game {

struct ProgressBarSignal : Signal<int> {};    // filled so many percent
struct MainSceneAddStarSignal : Signal<> {};  // a star of a venue has arrived

class ProgressBarControl : public GameView {
public:
    Ref<Text> progressNum;
    Ref<Object> fullEffect;
    Ref<Image> ProgressMainImage;
    bool AutoUpdate = true;  // shows the record's stars by itself
    static void Describe(auto& type) { FIELDS(type, progressNum, fullEffect, ProgressMainImage, AutoUpdate); }
    void UpdateProgeress();
    void updateStatus(int pCurNum, int pMaxNum);
    Routine progressBarAnimByNum(int pCurNum, int pMaxNum);  // says with `ProgressBarSignal` when it has filled
    void ShowFullAnim(bool show);                            // only a full bar shows it
    int progressPrecent() const { return static_cast<int>(ProgressMainImage->amount * 100 + 0.001f); }

protected:
    void OnRegister() override;
    void AddListeners() override { mMainSceneAddStarSignal->Add<&ProgressBarControl::MainSceneFlyStarEvent>(this); }

private:
    void MainSceneFlyStarEvent();
    void Show(int stars, int most, float seconds);

    Inject<ProgressBarSignal> mProgressBarSignal{this};
    Inject<MainSceneAddStarSignal> mMainSceneAddStarSignal{this};
    Inject<GameRecordStateModel> recordData{this};
    int shown_ = 0;
};

}  // namespace game
