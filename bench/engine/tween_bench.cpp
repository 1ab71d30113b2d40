/*
 * Measures tweens in two ways: as the cost of a frame while many run, and as the cost of starting
 * one and cancelling it at once.
 */
#include "engine/tween.h"
#include "run.h"

using namespace engine;

static void FrameWithTweens(benchmark::State& state) {
    Run run;
    const Ref<Object> parent = Object::Create("Parent");
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<Object> star = Object::Create("Star", parent.Get());
        // The kinds take turns, so 1000 stars get 250 of each. PingPong keeps them going, so the
        // load does not fade during the measurement.
        switch (i % 4) {
            case 0: Tween::MoveLocal(star, {100, 0, 0}, 0.7f).With(Ease::OutQuad).PingPong(); break;
            case 1: Tween::Scale(star, 1.1f, 0.5f).With(Ease::InOutQuad).PingPong(); break;
            case 2: Tween::MoveLocalY(star, 10, 0.5f).With(Ease::OutBack).PingPong(); break;
            default: Tween::TurnLocalZ(star, 90, 0.5f).PingPong(); break;
        }
    }
    run.MeasureFrames(state);
}
// The case without tweens shows what the bare frame costs.
BENCHMARK(FrameWithTweens)->Arg(0)->Arg(1000)->Unit(benchmark::kMicrosecond);

static void TweenStartedAndEnded(benchmark::State& state) {
    Run run;
    const Ref<Object> star = Object::Create("Star");
    for (auto _ : state) {
        const Tween made = Tween::Scale(star, 1.1f, 0.5f).With(Ease::OutBack);
        // No frame runs in this loop, so without the Cancel unfinished tweens would pile up on the
        // star.
        made.Cancel();
    }
}
BENCHMARK(TweenStartedAndEnded);
