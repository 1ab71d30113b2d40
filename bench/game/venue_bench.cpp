// What it costs to go from one venue to the next, and the fullest scene of all: six dressed dancers and the whole interface of a
// show.
#include <fstream>

#include "game/core/dance_step.h"
#include "game/core/game_data.h"
#include "game/dance/dance_design_state.h"
#include "visit.h"

namespace {

// Handed to Apply, it registers one case per scene. The argument is the scene's enum value, which
// the benchmarks cast back.
void EachScene(benchmark::internal::Benchmark* measured) {
    using enum GameSceneID;
    for (const GameSceneID scene : {MainScene, Map, Dress, Dance, Show, MakeUp, HairSalon, Spa, Clinic, Restaurant, Gym, Photo, CoverShoot, Home})
        measured->Arg(static_cast<int>(scene));
}

// The time is the processor time that the Visit adds up while the scene opens, as the mean of
// three fresh visits.
void VenueOpens(benchmark::State& state) {
    const auto scene = static_cast<GameSceneID>(state.range(0));
    state.SetLabel(std::string(GameData::GetSceneName(scene)));
    for (auto _ : state) state.SetIterationTime(Visit(scene).opening);
}
BENCHMARK(VenueOpens)->Apply(EachScene)->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// The Visit must live through the loop, since its destructor stops the engine. The count is read
// after the scene has opened, so the opening's allocations are left out. The counter is an
// average: 2000 allocations in 200 iterations give 10.
void FrameOfAScene(benchmark::State& state) {
    const auto scene = static_cast<GameSceneID>(state.range(0));
    state.SetLabel(std::string(GameData::GetSceneName(scene)));
    const Visit visit(scene);
    const uint64_t before = allocations;
    for (auto _ : state) Engine::Frame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
}
BENCHMARK(FrameOfAScene)->Apply(EachScene)->Iterations(200)->Unit(benchmark::kMillisecond);

// The most that the process ever held.
double Megabytes() {
    std::ifstream status("/proc/self/status");
    // Linux gives this value in kB, so 204800 becomes 200. The conversion skips the blanks after
    // the colon and stops before the unit. Where the file or the line does not exist, the result
    // is 0.
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

void FrameOfAShow(benchmark::State& state) {
    const Visit visit(GameSceneID::Show);
    // Taps whichever of the two buttons exists and lets 20 frames pass, until the dance begins.
    // The limit on the clock ends the loop if it never does.
    while (DanceDesignState::Instance().curDanceStep < DanceStep::PlayDance && Time::Now() < 300) {
        for (const char* button : {"Panel/Next", "Buttons/Dance"})
            if (const Ref<Object> found = Object::Find(button)) Visit::Tap(*found);
        Visit::Frames(20);
    }
    // The loop may also have ended by the clock, so the step is checked again before anything is
    // measured.
    if (DanceDesignState::Instance().curDanceStep < DanceStep::PlayDance) return state.SkipWithError("the dance did not begin");
    // The first frames of the dance pass uncounted, so that the average describes the dance under
    // way.
    Visit::Frames(60);
    const uint64_t before = allocations;
    for (auto _ : state) Engine::Frame();
    state.counters["allocations"] = benchmark::Counter(static_cast<double>(allocations - before), benchmark::Counter::kAvgIterations);
    // This peak belongs to the whole process, so benchmarks that ran earlier in it count too.
    state.counters["MB"] = Megabytes();
}
BENCHMARK(FrameOfAShow)->Iterations(200)->Unit(benchmark::kMillisecond);

}  // namespace
