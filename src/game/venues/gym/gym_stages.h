// The three exercises of the gym, one after another on the manager's object: rope, balance, turns.
//
// While one runs, tap buttons may appear. After three misses she falls at the end of her round, sits a moment, and goes on.
#pragma once

#include "engine/animator.h"
#include "game/dance/music/beat.h"
#include "game/venues/companion.h"
#include "game/venues/gym/gym_state.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

class GYMStage : public GameView {
public:
    Ref<Animator> charaterAnimator;  // once she is dressed, until the exercise is over
    Ref<SoundSource> music;          // with which she keeps time

    virtual void LaunchGame();
    void TerminateGame() { StartRoutine(OverGame()); }
    Routine OverGame();

    void OnUpdate() override;

protected:
    struct Moves {
        const char *start, *round, *drop, *win;
        float beats;                 // in a round
        float fallsFrom;             // so much of the round is over
        float untilThud, afterThud;  // seconds
    };
    explicit GYMStage(const Moves& moves) : moves_(moves) {}
    void AddListeners() override { KiwaSignals::GymMissSignal.Add<&GYMStage::OnMissHandler>(this); }
    virtual Routine Prepare();  // before it begins

private:
    Routine OnBuildGame();
    void StartGame();
    Routine EndGame();
    void OnMissHandler();
    bool AtEndOfRound();
    void Allow(bool buttons) { isGaming_ = gymState->isCanCreateGymBtn = buttons; }
    void Play(const char* state);

    Inject<GymState> gymState{this};
    Inject<SoundManager> soundManager{this};
    const Moves& moves_;
    int missCount_ = 0;
    bool isGaming_ = false;
    float lastTime_ = 0;  // of the round, a frame ago
    Beat beat_;
    Ref<Companion> friend_;  // who jumps with her
};

class GYMJumpGame : public GYMStage {
public:
    Ref<Object> countDown;
    static void Describe(auto& type) { FIELDS(type, countDown); }
    GYMJumpGame() : GYMStage(moves) {}

protected:
    Routine Prepare() override;

private:
    static constexpr Moves moves{"gym_jump_start", "gym_jump_ing", "gym_jump_drop", "gym_jump_win", 8, 0.98f, 1.1f, 2.1f};
};

class GYMBalanceGame : public GYMStage {
public:
    static void Describe(auto&) {}
    GYMBalanceGame() : GYMStage(moves) {}

private:
    static constexpr Moves moves{"gym_balance_start", "gym_balance_ing", "gym_balance_drop", "gym_balance_win", 4, 0, 2.1f, 2.467f};
};

class GYMRotateGame : public GYMStage {
public:
    static void Describe(auto&) {}
    GYMRotateGame() : GYMStage(moves) {}

private:
    static constexpr Moves moves{"gym_rotate_start", "gym_rotate_start", "gym_rotate_drop", "gym_rotate_win", 4, 0.98f, 1.1f, 2.23f};
};

}  // namespace game
