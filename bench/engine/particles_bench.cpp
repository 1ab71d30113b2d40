/*
 * Measures a frame with one looping particle source, whose rate and upper limit are both the
 * benchmark's argument and whose particles live for exactly 1, so that the number alive stays near
 * that limit.
 */
#include "engine/particles.h"
#include "run.h"

using namespace engine;

static void FrameWithParticles(benchmark::State& state) {
    Run run;
    const Ref<Object> fountain = Object::Create("Fountain");
    auto* const particles = fountain->Add<Particles>();
    particles->loops = particles->warm = true;
    particles->life = {1, 1};
    particles->rate = static_cast<float>(state.range(0));
    particles->most = static_cast<int>(state.range(0));
    particles->Play();
    run.MeasureFrames(state);
}
BENCHMARK(FrameWithParticles)->Arg(1000)->Unit(benchmark::kMicrosecond);
