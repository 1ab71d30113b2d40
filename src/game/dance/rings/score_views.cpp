#include "game/dance/rings/score_views.h"

#include "game/core/game_context.h"

namespace game {

static const Registered<TShowScoreBarView> tShowScoreBarView;
static const Registered<TShowScoreView> tShowScoreView;
static const GameBindings scoreViews{[](GameContext& context) {
    context.Singleton<ScoreValueResetSignal>();
    context.Singleton<ScoreBarFullSignal>();
    context.Singleton<TShowScoreChangeSignal>();
    context.Singleton<TShowCameraEffectSignal>();
}};

void TShowScoreBarView::AddListeners() {
    mTShowSendScoreSignal->Add<&TShowScoreBarView::addScore>(this);
    mScoreValueResetSignal->Add<&TShowScoreBarView::resetValue>(this);
}

void TShowScoreBarView::OnStart() {
    GameView::OnStart();
    mScoreBarImage = object->Get<Image>();
    resetValue();
}

void TShowScoreBarView::addScore(int points) {
    if (!mScoreBarImage || mScoreBarImage->amount >= 1) return;
    mScoreBarImage->amount += static_cast<float>(points) / ScoreValueCount;
    if (mScoreBarImage->amount < 0.9999f) return;
    mScoreBarImage->amount = 1;
    if (const Ref<Particles> burst = object->GetBelow<Particles>()) burst->Play();
    mScoreBarFullSignal->Dispatch();
}

void TShowScoreBarView::resetValue() {
    if (mScoreBarImage) mScoreBarImage->amount = 0;
}

void TShowScoreBarView::ScoreChange(int points) { mScoreBarImage->amount = static_cast<float>(std::min(points / ScoreValueCount, 1)); }

void TShowScoreView::OnStart() {
    GameView::OnStart();
    mScoreText = object->Get<Text>();
    mScoreAni = object->Get<ClipPlayer>();
    mScoreText->text = "0";
}

void TShowScoreView::ScoreChange(int score) {
    if (!mScoreText) return;
    mScoreText->text = std::to_string(score);
    if (mScoreAni) mScoreAni->Play();
}

}  // namespace game
