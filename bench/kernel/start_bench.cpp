// From nothing to the first picture of the splash, without what the graphics card takes.
#include "engine/levels.h"
#include "run.h"

static void StartsToItsFirstPicture(benchmark::State& state) {
    for (auto _ : state) {
        const Run run;
        engine::Levels::Load("Start");
        for (int i = 0; i < 2; ++i) engine::Engine::Frame();
    }
}
BENCHMARK(StartsToItsFirstPicture)->Unit(benchmark::kMillisecond);
