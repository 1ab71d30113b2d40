#include "game/venues/gym/gym_stages.h"

#include <cmath>

#include "game/venues/gym/gym_views.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

void GYMStage::LaunchGame() {
    missCount_ = 0;
    friend_ = Object::FindAny<Companion>();
    StartRoutine(OnBuildGame(), "OnBuildGame");
}

Routine GYMStage::OnBuildGame() {
    co_await Prepare();
    Play(moves_.start);
    StartGame();
}

Routine GYMStage::Prepare() { co_await EndOfFrame{}; }

Routine GYMJumpGame::Prepare() {
    countDown->SetActive(true);
    co_await Seconds{GYMCountDownView::totalTime};
}

void GYMStage::StartGame() {
    missCount_ = 0;
    Allow(true);
}

void GYMStage::OnMissHandler() {
    if (isGaming_) ++missCount_;
}

void GYMStage::OnUpdate() {
    if (isGaming_ && charaterAnimator && charaterAnimator->IsIn(moves_.round)) {
        charaterAnimator->speed = beat_.Pace(music, charaterAnimator->Length(), moves_.beats, charaterAnimator->NormalizedTime());
        if (friend_) friend_->KeepStep(*charaterAnimator, moves_.beats);
    }
    if (isGaming_ && missCount_ > 2 && AtEndOfRound()) StartRoutine(EndGame(), "EndGame");
}

bool GYMStage::AtEndOfRound() {
    if (!charaterAnimator || !charaterAnimator->IsIn(moves_.round)) return lastTime_ = 0, false;
    const float time = charaterAnimator->NormalizedTime(), last = std::exchange(lastTime_, time);
    // A slow device may see nothing of a round's last moment.
    return time - std::floor(time) >= moves_.fallsFrom || (last > 0 && std::floor(time) > std::floor(last));
}

Routine GYMStage::EndGame() {
    Allow(false);
    Play(moves_.drop);
    co_await Seconds{moves_.untilThud};
    soundManager->PlaySound(CustomSoundMapping::Map().GymPlayDrop);
    co_await Seconds{moves_.afterThud};
    lastTime_ = 0;
    StartGame();
}

Routine GYMStage::OverGame() {
    StopRoutine("OnBuildGame");
    StopRoutine("EndGame");
    Allow(false);
    Play(moves_.win);
    co_await EndOfFrame{};
    charaterAnimator = nullptr;
}

void GYMStage::Play(const char* state) {
    if (!charaterAnimator) return;
    charaterAnimator->speed = 1;
    charaterAnimator->Play(state);
}

static const Registered<GYMJumpGame, GYMBalanceGame, GYMRotateGame> registered;

}  // namespace game
