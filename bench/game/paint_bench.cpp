#include "game/dancers/paint_kit.h"
#include "run.h"

using namespace game;

// A finger that rubs a cheek: a stroke point with a large soft brush on a face of 512 x 512 with four layers.
static void StrokePoint(benchmark::State& state) {
    Run run;
    const std::shared_ptr<Material> face = Material::Make("lit");
    face->SetTexture("_MainTex", Texture::Load("Skin/head_000"));
    KiwaMakeupPaintKit kit;
    kit.Init(face);
    for (int layer = 1; layer <= 4; ++layer) kit.SetCurrentCanvasLayer(layer);
    kit.CurrentBrush.emplace(Texture::Load("brush/brush"));
    kit.CurrentBrush->SetSize(static_cast<float>(state.range(0)));
    kit.CurrentPaintMask.emplace(nullptr);
    kit.CurrentPattern.emplace(Texture::Load("Makeup/paint/cheek_001"));
    int at = 0;
    for (auto _ : state) kit.Paint({0.3f + 0.02f * static_cast<float>(++at % 20), 0.3f});
}
BENCHMARK(StrokePoint)->Arg(50)->Arg(100)->Arg(1024)->Unit(benchmark::kMicrosecond);
