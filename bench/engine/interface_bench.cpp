// A list of 200 buttons, each with a picture and a word.
#include "engine/button.h"
#include "engine/canvas.h"
#include "engine/grid_layout.h"
#include "engine/scroll_view.h"
#include "engine/template.h"
#include "engine/text.h"
#include "engine/touch.h"
#include "engine/world.h"
#include "run.h"

using namespace engine;

namespace {

// The run is the first member, so the engine starts before the constructor's body needs it and
// stops after the other members are gone.
struct List {
    Run run;
    Ref<GridLayout> grid;
    Ref<Camera> camera;

    List() {
        // Five columns of 150 with four gaps of 10 take 790 of the 800 units in width. The 200
        // buttons make 40 rows, 40 * 60 + 39 * 10 = 2790 high, while the window of 700 has room
        // for about ten of them.
        World::JoinAll(SceneReader::Read("bench", R"({"objects": [
            {"name": "Camera", "Camera": {"orthographic": true, "layers": [5]}},
            {"name": "Canvas", "layer": "UI", "Canvas": {}, "children": [
                {"name": "List", "size": [800, 700], "ScrollView": {"content": "Grid"}, "Mask": {}, "children": [
                    {"name": "Grid", "anchor": "top", "pivot": [0.5, 1], "size": [800, 0],
                     "GridLayout": {"cell": [150, 60], "spacing": [10, 10], "columns": 5, "fits": true}}]}]}]})",
                                         false));
        grid = Object::Find("Grid")->Get<GridLayout>();
        camera = Object::Find("Camera")->Get<Camera>();
        for (int i = 0; i < 200; ++i) {
            const Ref<Object> button = Object::Create("Button", grid->object);
            button->Add<Image>();
            button->Add<Button>();
            const Ref<Object> word = Object::Create("Word", button.Get());
            // Anchors at both corners with offsets of zero stretch the word over its whole button.
            word->SetAnchors({0, 0}, {1, 1});
            word->SetOffsets({0, 0}, {0, 0});
            Text* const text = word->Add<Text>();
            text->text = "Button " + std::to_string(i);
        }
        // These frames pass before any benchmark starts its loop, so the first work on the new
        // objects is not measured.
        Engine::Frame();
        Engine::Frame();
    }
};

void ListLaidOutAnew(benchmark::State& state) {
    List list;
    for (auto _ : state) {
        // The width changes between 150 and 149 in each iteration. With a constant width there
        // would be no change to lay out.
        list.grid->cell.x = list.grid->cell.x == 150 ? 149 : 150;
        Canvas::LayOut();
    }
}
BENCHMARK(ListLaidOutAnew)->Unit(benchmark::kMicrosecond);

// A frame in which a finger lies on the list, and one in which it also moves: the difference to the idle frame is what
// a touch event costs.
void FrameWithList(benchmark::State& state) {
    List list;
    const Vector2 middle(683, 400);
    // The touch begins once and is never ended here, so the finger stays down through all
    // iterations of cases 1 and 2.
    if (state.range(0)) Touches::Pretend(Touch::Phase::Began, middle);
    float way = 0;
    for (auto _ : state) {
        // The offset goes 5, 0, 5, 0, so the finger moves in each frame and yet never strays more
        // than 5 from where it began.
        if (state.range(0) == 2) Touches::Pretend(Touch::Phase::Moved, middle + Vector2(0, way = 5 - way));
        Engine::Frame();
    }
}
BENCHMARK(FrameWithList)->ArgName("idle, pressed, moved")->DenseRange(0, 2)->Unit(benchmark::kMicrosecond);

// Takes the place of a real painter and just adds up the points it is given, so that the time is
// that of producing triangles and not of drawing them.
struct NoPainter final : Painter {
    size_t corners = 0;
    void Triangles(std::span<const PaintPoint> points, std::span<const uint16_t>, Texture*, Blend, Material*) override { corners += points.size(); }
    void PushClip(const Matrix&, Rect) override {}
    void PopClip() override {}
};

// No frame runs between the iterations, so the same unchanged list is painted again and again.
// Handing over the sum at the end keeps the counting from being optimised away.
void ListPainted(benchmark::State& state) {
    List list;
    NoPainter painter;
    for (auto _ : state) Canvas::Paint(*list.camera, painter, false);
    benchmark::DoNotOptimize(painter.corners);
}
BENCHMARK(ListPainted)->Unit(benchmark::kMicrosecond);

}  // namespace
