// Six dressed dancers: their clips, and the matrices that bring the points of ten meshes along.
#include "engine/animator.h"
#include "engine/time.h"
#include "run.h"

using namespace engine;

namespace {

constexpr int bones = 55, meshes = 10;

// There are 91 keys at 30 a second, so the last one, 90 / 30 = 3, falls on the clip's length of 3
// seconds. A position takes three floats per key and a turn four, in the order x, y, z, w.
std::shared_ptr<Clip> Dance(const std::string& name, float angle) {
    auto clip = std::make_shared<Clip>(name, 3.f, true);
    std::vector<float> times, places;
    for (int key = 0; key <= 90; ++key) {
        times.push_back(static_cast<float>(key) / 30);
        places.insert(places.end(), {std::sin(times.back()), 1, 0});
    }
    for (int bone = 0; bone < bones; ++bone) {
        std::vector<float> turns;
        for (const float time : times) {
            // The bone's number shifts the phase, so at any moment the bones have different turns.
            // The angle is the widest swing to either side.
            const Quaternion turn = FromAngles({0, 0, angle * std::sin(time * 2 + static_cast<float>(bone))});
            turns.insert(turns.end(), {turn.x, turn.y, turn.z, turn.w});
        }
        clip->Add("Bone" + std::to_string(bone), Clip::Property::Turn, times, turns);
    }
    clip->Add("Bone0", Clip::Property::Position, times, places);
    return clip;
}

// One looping state holds two clips, and Blend stays at 0.5 because nothing here changes it. The
// reference to the state holds only as long as no further state is added to the vector.
std::shared_ptr<Controller> Steps() {
    auto steps = std::make_shared<Controller>();
    steps->parameters.push_back({Controller::Parameter::Kind::Number, "Blend", 0.5f});
    Controller::State& state = steps->states.emplace_back();
    state.name = "Dance";
    state.clips = {Dance("one", 20), Dance("two", 50)};
    state.blend = 0;
    state.loop = true;
    return steps;
}

struct Dancer {
    Ref<Object> body;
    std::vector<Ref<Object>> bones;
};

// The names Bone0 to Bone54 must match those that Dance gives its tracks, or the clips would have
// nothing to move.
Dancer MakeDancer(const std::shared_ptr<Controller>& steps) {
    Dancer dancer{Object::Create("Dancer"), {}};
    for (int i = 0; i < bones; ++i) {
        // The bones form a binary tree: 1 and 2 hang from 0, 3 and 4 from 1, and 54 from 26. The
        // parent's index is always smaller, so it exists already. The deepest bones lie five steps
        // below Bone0.
        const Ref<Object> above = i == 0 ? dancer.body : dancer.bones[static_cast<size_t>(i - 1) / 2];
        dancer.bones.push_back(Object::Create("Bone" + std::to_string(i), above.Get()));
        dancer.bones.back()->SetPosition({0, 0.1f, 0});
    }
    dancer.body->Add<Animator>()->SetController(steps);
    return dancer;
}

}  // namespace

// Besides the frame itself, an iteration makes 6 x 10 x 55 = 3300 matrix products. They all go
// into one buffer made before the loop, so no allocation for it is timed.
static void FrameWithSixDancers(benchmark::State& state) {
    Run run;
    const auto steps = Steps();
    std::vector<Dancer> dancers;
    for (int i = 0; i < 6; ++i) dancers.push_back(MakeDancer(steps));
    // Identity matrices leave the results unchanged, but the multiplication is still carried out
    // as it would be for real rest poses.
    const std::vector<Matrix> rests(bones, Matrix(1));
    std::vector<Matrix> matrices(bones);
    for (auto _ : state) {
        Engine::Frame();
        for (const Dancer& dancer : dancers)
            for (int mesh = 0; mesh < meshes; ++mesh) {
                for (int i = 0; i < bones; ++i) matrices[i] = dancer.bones[i]->World() * rests[i];
                benchmark::DoNotOptimize(matrices.data());
            }
    }
}
BENCHMARK(FrameWithSixDancers)->Unit(benchmark::kMicrosecond);

// The same dancers without the matrix products, so the difference to FrameWithSixDancers is what
// the matrices cost.
static void FrameWithSixDancersUnseen(benchmark::State& state) {
    Run run;
    const auto steps = Steps();
    std::vector<Dancer> dancers;
    for (int i = 0; i < 6; ++i) dancers.push_back(MakeDancer(steps));
    run.MeasureFrames(state);
}
BENCHMARK(FrameWithSixDancersUnseen)->Unit(benchmark::kMicrosecond);
