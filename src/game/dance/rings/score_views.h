// The points of the tap game on the screen: a star that fills, and the number.
#pragma once

#include "engine/clipplayer.h"
#include "engine/image.h"
#include "engine/text.h"
#include "game/dance/rings/tap_ring.h"

namespace game {

struct ScoreValueResetSignal : Signal<> {};      // empty the star
struct ScoreBarFullSignal : Signal<> {};         // it is full
struct TShowScoreChangeSignal : Signal<int> {};  // all points so far
struct TShowCameraEffectSignal : Signal<> {};    // for a camera that follows the hits

class TShowScoreBarView : public GameView {
public:
    static constexpr int ScoreValueCount = 100;  // points that fill it
    Ref<Object> burst;                           // when it is full; it flies behind the score
    static void Describe(auto& type) { FIELDS(type, burst); }
    void OnStart() override;
    void ScoreChange(int points);

protected:
    void AddListeners() override;

private:
    void addScore(int points);
    void resetValue();

    Inject<TShowSendScoreSignal> mTShowSendScoreSignal{this};
    Inject<ScoreValueResetSignal> mScoreValueResetSignal{this};
    Inject<ScoreBarFullSignal> mScoreBarFullSignal{this};
    Ref<Image> bar_;
};

class TShowScoreView : public GameView {
public:
    static void Describe(auto&) {}
    void OnStart() override;

protected:
    void AddListeners() override { tShowScoreChangeSignal->Add<&TShowScoreView::ScoreChange>(this); }

private:
    void ScoreChange(int score);
    Inject<TShowScoreChangeSignal> tShowScoreChangeSignal{this};
    Ref<Text> text_;
    Ref<ClipPlayer> jump_;
};

}  // namespace game
