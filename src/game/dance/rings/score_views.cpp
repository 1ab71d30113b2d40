#include "game/dance/rings/score_views.h"

#include "game/core/game_context.h"

namespace game {

static const Registered<TShowScoreBarView, TShowScoreView> registered;
static const Singletons<ScoreValueResetSignal, ScoreBarFullSignal, TShowScoreChangeSignal, TShowCameraEffectSignal> scoreViews;

void TShowScoreBarView::AddListeners() {
    mTShowSendScoreSignal->Add<&TShowScoreBarView::addScore>(this);
    mScoreValueResetSignal->Add<&TShowScoreBarView::resetValue>(this);
}

void TShowScoreBarView::OnStart() {
    GameView::OnStart();
    bar_ = object->Get<Image>();
    resetValue();
}

void TShowScoreBarView::addScore(int points) {
    if (!bar_ || bar_->amount >= 1) return;
    bar_->amount += static_cast<float>(points) / ScoreValueCount;
    if (bar_->amount < 0.9999f) return;
    bar_->amount = 1;
    if (burst) burst->Get<Particles>()->Play();
    mScoreBarFullSignal->Dispatch();
}

void TShowScoreBarView::resetValue() {
    if (bar_) bar_->amount = 0;
}

void TShowScoreBarView::ScoreChange(int points) { bar_->amount = static_cast<float>(std::min(points / ScoreValueCount, 1)); }

void TShowScoreView::OnStart() {
    GameView::OnStart();
    text_ = object->Get<Text>();
    jump_ = object->Get<ClipPlayer>();
    text_->text = "0";
}

void TShowScoreView::ScoreChange(int score) {
    if (!text_) return;
    text_->text = std::to_string(score);
    if (jump_) jump_->Play();
}

}  // namespace game
