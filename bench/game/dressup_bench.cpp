// What a child could feel in the dress-up venue: how long it takes to open, and the slowest frame after a tap on a tab or on a
// piece of clothing. Frames draw nothing here, but fetch all that drawing them would need.
#include <ctime>

#include "engine/canvas.h"
#include "engine/image.h"
#include "engine/levels.h"
#include "engine/mesh.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "game/characters/dressup_scene.h"
#include "run.h"

using namespace game;

namespace {

class Visit {
public:
    Visit() {
        Log::OnlyProblems(true);
        setenv("ALSOFT_DRIVERS", "null", 0);  // sounds are read, but nobody hears them
        StartOptions options;
        options.data = "/tmp/glamvine-benchmark";
        options.show = StartOptions::Show::Offscreen;
        options.width = 64;  // now and then the engine draws a frame in software, which says nothing about a phone
        options.height = 36;
        options.clock = 1.f / 30;
        options.seed = 1;
        Engine::Start(options);
        Levels::Load("Start");
        while (!GameMainController::Instance() || Levels::Name() != "CoverPage") Engine::Frame();
        Frames(30);
        GameMainController::EnterScene(GameSceneID::Dress);
        while (Levels::Name() != "Dressup") opening = Frame();
        while (!GameMainController::Instance()->SceneTranstionFinished()) opening += Frame();
        Frames(60);
    }
    ~Visit() { Engine::Stop(); }

    // In seconds of the processor.
    static double Frame() {
        const double from = Now();
        Engine::Frame();
        for (const Ref<Image>& image : Object::FindAll<Image>())
            if (image->sprite && image->sprite->texture && Seen(*image->object)) image->sprite->texture->Handle();
        for (const Ref<MeshRenderer>& renderer : Object::FindAll<MeshRenderer>()) {
            if (renderer->mesh) renderer->mesh->Array();
            for (const auto& material : renderer->materials)
                if (const auto texture = material ? material->GetTexture() : nullptr) texture->Handle();
        }
        return Now() - from;
    }
    // The slowest of them. Those that the engine draws in software do not count.
    static double Frames(int count) {
        double slowest = 0;
        while (count-- > 0) {
            const double frame = Frame();
            if (Time::Frame() % 30) slowest = std::max(slowest, frame);
        }
        return slowest;
    }
    // A quick finger: it stays for two frames.
    static double Tap(const Object& button) {
        const Vector2 place = Canvas::OnScreen(button);
        Touches::Pretend(Touch::Phase::Began, place, 0);
        const double slowest = Frames(2);
        Touches::Pretend(Touch::Phase::Ended, place, 0);
        return std::max(slowest, Frames(20));
    }

    double opening = 0;

private:
    static double Now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    }
    static bool Seen(const Object& picture) {
        if (!Canvas::Above(picture)) return false;  // a button that waits for the next list
        const Ref<Object> window = Object::Find("Shelf/Window");
        return !window || !picture.IsBelow(window.Get()) || std::abs(picture.WorldPosition().y - window->WorldPosition().y) < 5;
    }
};

void DressupOpens(benchmark::State& state) {
    for (auto _ : state) state.SetIterationTime(Visit().opening);
}
BENCHMARK(DressupOpens)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);

void SlowestFrameOfATab(benchmark::State& state) {
    const Visit visit;
    const Ref<Object> tabs = Object::Find("Gride - BigCategory");
    double slowest = 0;
    int next = 0;
    for (auto _ : state) {
        const double frame = Visit::Tap(*tabs->Child(++next % tabs->ChildCount()));
        slowest = std::max(slowest, frame);
        state.SetIterationTime(frame);
    }
    state.counters["worst ms"] = slowest * 1000;
}
BENCHMARK(SlowestFrameOfATab)->UseManualTime()->Iterations(12)->Unit(benchmark::kMillisecond);

void SlowestFrameOfAPiece(benchmark::State& state) {
    const Visit visit;
    const Ref<Object> tab = Object::Find("Gride - BigCategory")->Child(static_cast<int>(state.range(0)));
    state.SetLabel(tab->Name());
    Visit::Tap(*tab);
    double slowest = 0;
    int next = 1;
    for (auto _ : state) {
        const Ref<Object> items = Object::Find("Items"), piece = items->Child(++next);
        const float down = Object::Find("Shelf/Window")->WorldPosition().y - piece->WorldPosition().y;
        if (down > 2) items->SetWorldPosition(items->WorldPosition() + Vector3(0, down, 0));
        Visit::Frames(10);
        const double frame = Visit::Tap(*piece);
        slowest = std::max(slowest, frame);
        state.SetIterationTime(frame);
    }
    state.counters["worst ms"] = slowest * 1000;
}
BENCHMARK(SlowestFrameOfAPiece)->DenseRange(0, 5)->UseManualTime()->Iterations(16)->Unit(benchmark::kMillisecond);

}  // namespace
