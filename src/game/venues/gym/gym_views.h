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
    float totalTime = 3.2f;
    std::vector<std::shared_ptr<Sprite>> countDownSprites;  // "1", "2", "3", "go"
    static void Describe(auto& type) { FIELDS(type, totalTime, countDownSprites); }
    void OnEnabled() override { StartRoutine(StartCountDown()); }

private:
    Routine StartCountDown();
    Inject<SoundManager> soundManager{this};
};

// A coin flies from each hit to the bar.
class GymGoldFlyView : public GameView {
public:
    std::string templateName = "UITemplates/GYMGold";
    Ref<Object> GoldParent, flyToTarget;
    static void Describe(auto& type) { FIELDS(type, templateName, GoldParent, flyToTarget); }

protected:
    void AddListeners() override { KiwaSignals::GymGenerateStarSignal.Add<&GymGoldFlyView::GenerateStar>(this); }

private:
    void GenerateStar(int value, Vector3 place);
    Routine DestoryStar(Ref<Object> coin, int value);
    Inject<SoundManager> soundManager{this};
};

const char* GymGradeName(GYMGrade grade);  // for analytics; none if none was chosen

// One of the buttons that say how fast the training shall be. The first choice counts.
class GymGradeBtnView : public GameView {
public:
    GYMGrade grade = GYMGrade::None;
    Calls targetEvent;  // closes the pop-up
    static void Describe(auto& type) { FIELDS(type, grade, targetEvent); METHODS(type, ClosePopup); }
    void OnStart() override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void ClosePopup();

private:
    bool Choose();

    Inject<GymState> gymState{this};
    Inject<SoundManager> soundManager{this};
    Inject<GamePluginManager> pluginManager{this};
    Vector3 scale_{1};
};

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
