// The small things of which there are thousands: objects, their frames, and signals.
#include "engine/signal.h"
#include "engine/template.h"
#include "engine/world.h"
#include "run.h"

using namespace engine;

namespace {

// A copy consists of three objects: the coin, its face and its shadow.
void TemplateMadeAndDestroyed(benchmark::State& state) {
    const Run run;
    World::JoinAll(SceneReader::Read("bench", R"({"objects": [{"name": "Coin", "children": [{"name": "Face"}, {"name": "Shadow"}]}]})", false));
    const Ref<Object> coin = Object::Find("Coin");
    int made = 0;
    for (auto _ : state) {
        Object::Copy(*coin)->Destroy();
        // A frame runs after every thousandth copy, so its cost is spread over a thousand
        // iterations and destroyed objects do not pile up without limit.
        if (++made % 1000) continue;
        Engine::Frame();  // it is at the end of a frame that they really go
    }
}
BENCHMARK(TemplateMadeAndDestroyed);

struct Listener : Tracked {
    int heard = 0;
    void Hear(int value) { heard += value; }
};

// The signal is given the listeners' addresses, so the vector has its full size beforehand and
// must not grow. It is declared before the signal and therefore outlives it. With the argument
// 100, one Dispatch is meant to reach 100 listeners.
void SignalDispatched(benchmark::State& state) {
    std::vector<Listener> listeners(static_cast<size_t>(state.range(0)));
    Signal<int> signal;
    for (Listener& listener : listeners) signal.Add<&Listener::Hear>(&listener);
    for (auto _ : state) signal.Dispatch(1);
    benchmark::DoNotOptimize(listeners.front().heard);
}
BENCHMARK(SignalDispatched)->Arg(1)->Arg(10)->Arg(100);

struct Busy : Component {
    int frames = 0;
    void OnUpdate() override { ++frames; }
};
const Registered<Busy> busy;

// Case 0 has 10,000 bare objects and case 1 gives each a Busy. The difference divided by 10,000 is
// the price of one component's update.
void FrameWithObjects(benchmark::State& state) {
    Run run;
    for (int i = 0; i < 10000; ++i) {
        const Ref<Object> object = Object::Create("Idle");
        if (state.range(0)) object->Add<Busy>();
    }
    run.MeasureFrames(state);
}
BENCHMARK(FrameWithObjects)->ArgName("busy")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

}  // namespace
