/*
 * Plays a fade or a scaling of the component's own object in a routine started on enabling,
 * waiting out each tween before the next.
 */
#include "presentation/kit/self_tweens.h"

#include "engine/tinted.h"

namespace framework {

static const Registered<GameTweenAlphaView, GameTweenScaleView> registered;

void SelfTween::OnEnabled() {
    if (!std::exchange(isPlay_, true)) StartRoutine(Play());
}

Routine SelfTween::Play() {
    do {
        // The exchange zeroes delay, so later rounds and later runs start without it.
        if (delay != 0) co_await Seconds{std::exchange(delay, 0.f)};
        Begin();
        MoveTo(true).With(mTweenType);
        co_await Seconds{time};
        if (isPingPong) {
            MoveTo(false).With(mTweenType);
            co_await Seconds{time};
        }
    } while (isLoop);
}

void GameTweenAlphaView::Begin() {
    if (const Ref<Tinted> picture = object->Get<Tinted>()) picture->SetTint(picture->Tint().WithAlpha(initAlpha));
}

}  // namespace framework
