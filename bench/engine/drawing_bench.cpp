// What dancers cost: six dressed ones, of 52 bones and ten meshes each.
#include <epoxy/gl.h>

#include "engine/camera.h"
#include "engine/renderer.h"
#include "engine/template.h"
#include "run.h"

using namespace engine;

static void Begin(StartOptions::Show show) {
    Engine::Start(Options(show));
    const auto player = Template::Load("basic/player");
    if (!player) return;
    for (int dancer = 0; dancer < 6; ++dancer) {
        const Ref<Object> body = player->Make();
        // The dancers stand half a unit apart and centred on zero: the first at -1.25, the last at
        // 5 * 0.5 - 1.25 = 1.25.
        body->SetPosition({static_cast<float>(dancer) * 0.5f - 1.25f, 0, 0});
        // Pieces are made beneath the body and their renderers follow its bones, so moving the
        // body's bones is enough to move the clothes. A piece whose template does not load is left
        // out, which makes the dancer cheaper.
        for (const char* item : {"body/body_002", "head/head_001", "eyelash/eyelash_001", "eyebrow/eyebrow_001", "eyecolor/eyecolor_001",
                                 "hair/hair_002", "top/top_001", "skirts/skirts_001", "socks/socks_001", "shoes/shoes_001"})
            if (const auto model = Template::Load(std::string("Models/") + item))
                for (const auto& renderer : model->Make(body.Get())->AllBelow<SkinnedRenderer>()) renderer->FollowBonesOf(*body);
    }
    // The camera stands at z = 5 and is turned by 180 degrees to look back at the dancers, who
    // stand at z = 0.
    const Ref<Object> eye = Object::Create("Camera");
    eye->Add<Camera>()->fieldOfView = 30;
    eye->SetPosition({0, 1, 5});
    eye->SetAngles({4, 180, 0});
}

// All bones move each frame, as they do in a dance.
static void Dance(float time) {
    // Other renderers are passed over because they follow the body's bones. The small turn is
    // multiplied onto the rotation that a bone already has, so a pose builds on all calls before
    // it.
    for (const Ref<SkinnedRenderer>& renderer : Object::FindAll<SkinnedRenderer>()) {
        if (renderer->object->Name() != "body_002") continue;
        for (const Ref<Object>& bone : renderer->bones) bone->SetRotation(bone->Rotation() * FromAngles({0, 0, std::sin(time) * 0.1f}));
    }
}

static void SixDancersDrawn(benchmark::State& state) {
    Begin(StartOptions::Show::Offscreen);
    float time = 0;
    for (auto _ : state) {
        Dance(time += 0.03f);
        Engine::Frame();
        Camera::Main()->Render();
        // OpenGL may queue commands and return at once. Waiting here puts the time that the
        // graphics card needs into the iteration that caused it.
        glFinish();
    }
    Engine::Stop();
}
BENCHMARK(SixDancersDrawn)->Unit(benchmark::kMillisecond);

// The same dance with neither Render nor glFinish, which leaves the engine's own work on a frame.
static void SixDancersUnseen(benchmark::State& state) {
    Begin(StartOptions::Show::Nothing);
    float time = 0;
    for (auto _ : state) {
        Dance(time += 0.03f);
        Engine::Frame();
    }
    Engine::Stop();
}
BENCHMARK(SixDancersUnseen)->Unit(benchmark::kMicrosecond);

// A child waits while her photo is written.
static void PhotoToPng(benchmark::State& state) {
    const auto photo = Texture::LoadFile(BUILT "/assets/resources/Backdrops/home.png");
    if (!photo) return state.SkipWithError("there is no picture");
    // Asked for once before the loop, so that whatever the first call costs stays out of the time
    // for writing the PNG.
    photo->Pixels();
    for (auto _ : state) benchmark::DoNotOptimize(photo->ToPng(false));
}
BENCHMARK(PhotoToPng)->Unit(benchmark::kMillisecond);
