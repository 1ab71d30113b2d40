// Small views around the gym's exercises.
#pragma once

#include "engine/calls.h"
#include "engine/image.h"
#include "engine/text.h"
#include "game/kit/load_level.h"
#include "game/platform/plugin_manager.h"
#include "game/venues/gym/gym_state.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

// Three, two, one, go! Runs whenever it is shown, and hides itself.
class GYMCountDownView : public GameView {
public:
    static constexpr float totalTime = 3.2f;
    std::vector<std::shared_ptr<Sprite>> countDownSprites;  // "1", "2", "3", "go"
    static void Describe(auto& type) { FIELDS(type, countDownSprites); }
    void OnEnabled() override { StartRoutine(StartCountDown()); }

private:
    Routine StartCountDown();
    Inject<SoundManager> soundManager{this};
};

const char* GymGradeName(GYMGrade grade);  // for analytics; none if none was chosen

// How the training went.
class GYMResultView : public GameView {
public:
    Ref<Text> txtTime, txtScore, txtCal;  // hits in a row, points, perfect hits
    static void Describe(auto& type) { FIELDS(type, txtTime, txtScore, txtCal); }
    void OnStart() override;

protected:
    void AddListeners() override { KiwaSignals::kiwaUIButtonNameSignal.Add<&GYMResultView::btnNameHandler>(this); }

private:
    void btnNameHandler(const std::string& name);
    Inject<GymState> gymState{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
};

}  // namespace game
