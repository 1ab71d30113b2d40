// One headless run of the engine with a fixed clock, as the measurements need it.
#pragma once

#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "engine/log.h"

extern uint64_t allocations;  // so far

// They may be started in any folder.
inline engine::StartOptions Options(engine::StartOptions::Show show) {
    engine::StartOptions options;
    options.assets = PROJECT "/assets";
    options.built = BUILT "/assets";
    options.data = "/tmp/glamvine-benchmark";
    options.show = show;
    options.sound = false;
    options.clock = 1.f / 30;
    options.seed = 1;
    return options;
}

class Run {
public:
    Run() {
        engine::Log::OnlyProblems(true);
        engine::Engine::Start(Options(engine::StartOptions::Show::Nothing));
    }
    ~Run() { engine::Engine::Stop(); }
    // What a frame costs, as the median of many.
    void MeasureFrames(benchmark::State& state) {
        for (int i = 0; i < 10; ++i) engine::Engine::Frame();
        for (auto _ : state) engine::Engine::Frame();
    }
};
