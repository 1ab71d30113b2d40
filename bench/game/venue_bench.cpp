// What it costs to go from one venue to the next, and the fullest scene of all: six dressed dancers and the whole interface of a
// show.
#include <fstream>

#include "game/core/game_data.h"
#include "visit.h"

namespace {

void VenueOpens(benchmark::State& state) {
    const auto scene = static_cast<GameSceneID>(state.range(0));
    state.SetLabel(std::string(GameData::GetSceneName(scene)));
    for (auto _ : state) state.SetIterationTime(Visit(scene).opening);
}
BENCHMARK(VenueOpens)
    ->ArgsProduct({{static_cast<int>(GameSceneID::MainScene), static_cast<int>(GameSceneID::Dance), static_cast<int>(GameSceneID::MakeUp),
                    static_cast<int>(GameSceneID::Spa), static_cast<int>(GameSceneID::Gym), static_cast<int>(GameSceneID::Clinic)}})
    ->UseManualTime()->Iterations(3)->Unit(benchmark::kMillisecond);

// The most that the process ever held.
double Megabytes() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("VmHWM:")) return std::stod(line.substr(6)) / 1024;
    return 0;
}

void FrameOfAShow(benchmark::State& state) {
    const Visit visit(GameSceneID::Show);
    GameData& data = GameData::Instance();
    while (DanceDesignState::Instance().curDanceStep < DanceStep::PlayDance && Time::Now() < 300) {
        for (const char* button : {"Panel/Next", "Buttons/Dance"})
            if (const Ref<Object> found = Object::Find(button)) Visit::Tap(*found);
        Visit::Frames(20);
    }
    if (DanceDesignState::Instance().curDanceStep < DanceStep::PlayDance) return state.SkipWithError("the dance did not begin");
    Visit::Frames(60);
    for (auto _ : state) Engine::Frame();
    state.counters["MB"] = Megabytes();
}
BENCHMARK(FrameOfAShow)->Iterations(200)->Unit(benchmark::kMillisecond);

}  // namespace
