// One headless run of the engine with a fixed clock, as the measurements need it.
#pragma once

#include <benchmark/benchmark.h>

#include "engine/engine.h"
#include "engine/log.h"

class Run {
public:
    Run() {
        engine::Log::OnlyProblems(true);
        engine::StartOptions options;
        options.data = "/tmp/glamvine-benchmark";
        options.show = engine::StartOptions::Show::Nothing;
        options.sound = false;
        options.clock = 1.f / 30;
        options.seed = 1;
        engine::Engine::Start(options);
    }
    ~Run() { engine::Engine::Stop(); }
    // What a frame costs, as the median of many.
    void MeasureFrames(benchmark::State& state) {
        for (int i = 0; i < 10; ++i) engine::Engine::Frame();
        for (auto _ : state) engine::Engine::Frame();
    }
};
