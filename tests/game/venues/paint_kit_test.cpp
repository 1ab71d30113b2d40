// Paint lies where masks allow it, in the exact colours of its layers, however many strokes and layers there are.
#include "game/dancers/paint_kit.h"

#include <random>

#include "harness.h"

using namespace game;

namespace {

// Holds one kit and one material for each test. On gives them a picture, and With gives a brush, a
// mask and a pattern. PaintsExactly then sends the same random strokes through the kit and through
// Plainly, and both must agree in every pixel.
struct PaintKit : GameTest {
    // The seed is fixed, so a failing round comes again on the next run of the same build.
    std::mt19937 chance{5};
    int Draw(int below) { return static_cast<int>(chance() % static_cast<unsigned>(below)); }

    std::shared_ptr<Texture> Picture(int width, int height, std::function<Pixel()> pixel) {
        const auto made = std::make_shared<Texture>(width, height);
        for (Pixel& one : made->Pixels()) one = pixel();
        return made;
    }
    std::shared_ptr<Texture> Plain(int width, int height, Pixel color) {
        return Picture(width, height, [color] { return color; });
    }
    std::shared_ptr<Material> material = Material::Make("lit");
    KiwaMakeupPaintKit kit;
    // The texture goes in before Init, which looks for it in the material and logs an error when
    // there is none.
    void On(std::shared_ptr<Texture> source) {
        material->SetTexture("_MainTex", std::move(source));
        kit.Init(material);
    }
    void With(const std::shared_ptr<Texture>& brush, float size, const std::shared_ptr<Texture>& mask, const std::shared_ptr<Texture>& pattern,
              KiwaMakeupPattern::FillMode fill = KiwaMakeupPattern::FillMode::CanvasArea) {
        kit.CurrentBrush.emplace(brush, size, Pixel{128, 128, 128, 255});
        kit.CurrentPaintMask.emplace(mask);
        kit.CurrentPattern.emplace(pattern, fill);
    }
    Pixel At(int x, int y) { return kit.TargetTexture()->Pixels()[static_cast<size_t>(y * kit.TargetTexture()->Width() + x)]; }
};

// The rules as one would write them down, pixel by pixel and layer by layer.
struct Plainly {
    int width, height;
    std::vector<Pixel> source;
    std::map<int, std::vector<Pixel>> layers;

    // Touches the square of s pixels around q, which is in pixels. Fractions are cut off: size 7.5
    // at x 20 gives s 7 and px 16, so columns 16 to 22.
    void Touch(const KiwaMakeupPaintKit& kit, int layer, Vector2 q) {
        std::vector<Pixel>& pixels = layers.try_emplace(layer, source.size()).first->second;
        const KiwaMakeupBrush& brush = *kit.CurrentBrush;
        const KiwaMakeupPattern& pattern = *kit.CurrentPattern;
        const int s = static_cast<int>(brush.Size()), px = static_cast<int>(q.x - brush.Size() / 2), py = static_cast<int>(q.y - brush.Size() / 2);
        // Takes the centre of a pixel in an area of overX by overY to the pixel beneath it in a
        // picture of w by h: column 5 of 8 falls on 5.5 * 4 / 8 = 2.75, so column 2 of 4.
        const auto index = [](double x, double y, int w, int h, int overX, int overY) {
            return static_cast<size_t>(std::floor((y + 0.5) * h / overY) * w + std::floor((x + 0.5) * w / overX));
        };
        // What hangs over the edge is cut off, not pushed inside: with px at -3, column 0 of the
        // canvas still gets column 3 of the brush.
        for (int y = std::max(py, 0); y < std::min(py + s, height); ++y)
            for (int x = std::max(px, 0); x < std::min(px + s, width); ++x) {
                const int b = brush.MaskAlphas()[index(x - px, y - py, brush.MaskWidth(), brush.MaskHeight(), s, s)];
                const int c = kit.CurrentPaintMask
                                  ->MaskAlphas()[index(x, y, kit.CurrentPaintMask->MaskWidth(), kit.CurrentPaintMask->MaskHeight(), width, height)];
                // The mask only opens or closes a pixel, so its alpha of 1 counts like 255; the
                // alpha of the brush is how much is added or taken away.
                if (!b || !c) continue;
                Pixel& l = pixels[static_cast<size_t>(y * width + x)];
                if (kit.IsEraseMode) {
                    l.a = static_cast<uint8_t>(std::max(0, l.a - b));
                    continue;
                }
                const bool canvas = pattern.PatternFillMode == KiwaMakeupPattern::FillMode::CanvasArea;
                const Pixel p = pattern.PatternPixels()[canvas ? index(x, y, pattern.MaskWidth(), pattern.MaskHeight(), width, height)
                                                               : index(x - px, y - py, pattern.MaskWidth(), pattern.MaskHeight(), s, s)];
                // Dark pattern values are multiplied and light ones screened, in whole numbers:
                // 100 with 200 gives 40000 / 255 = 156, and 200 with 100 gives 255 - 17050 / 255 =
                // 189.
                const auto mixed = [](int p, int m) {
                    return static_cast<uint8_t>(p < 128 ? 2 * p * m / 255 : 255 - 2 * (255 - p) * (255 - m) / 255);
                };
                const Pixel m = brush.MixColor;
                // The colour is replaced, while alpha grows with each touch up to that of the
                // pattern. It can fall too: 200 over a pattern of 90 becomes 90.
                l = {mixed(p.r, m.r), mixed(p.g, m.g), mixed(p.b, m.b), static_cast<uint8_t>(std::min<int>(p.a, l.a + b))};
            }
    }

    // Goes from the highest layer number down and gives each layer as much of 255 as is left:
    // alphas 200 and 100 weigh 200 and 55, and nothing remains for the source. The sums are
    // divided once, at the end, so no layer is rounded by itself.
    Pixel Seen(size_t t) const {
        int acc = 0, r = 0, g = 0, b = 0;
        const auto add = [&](Pixel p, int weight) { r += weight * p.r, g += weight * p.g, b += weight * p.b; };
        for (auto layer = layers.rbegin(); layer != layers.rend() && acc < 255; ++layer) {
            const Pixel p = layer->second[t];
            add(p, acc + p.a < 256 ? p.a : 255 - acc);
            acc = std::min(acc + p.a, 255);
        }
        add(source[t], 255 - acc);
        const auto out = [](int sum) { return static_cast<uint8_t>(sum / 255); };
        return {out(r), out(g), out(b), static_cast<uint8_t>(std::max<int>(acc, source[t].a))};
    }
};

TEST_F(PaintKit, PaintsExactly) {
    const auto any = [this] {
        return Pixel{static_cast<uint8_t>(Draw(256)), static_cast<uint8_t>(Draw(256)), static_cast<uint8_t>(Draw(256)),
                     static_cast<uint8_t>(Draw(4) ? Draw(256) : Draw(2) * 255)};
    };
    for (int round = 0; round < 12; ++round) {
        const int width = 30 + Draw(60), height = 30 + Draw(60);
        const auto source = Picture(width, height, any);
        On(source);
        Plainly plainly{width, height, {source->Pixels().begin(), source->Pixels().end()}, {}};
        for (int stroke = 0; stroke < 30; ++stroke) {
            const auto brush = Picture(1 + Draw(40), 1 + Draw(40), any), mask = Picture(1 + Draw(90), 1 + Draw(90), any),
                       pattern = Picture(1 + Draw(90), 1 + Draw(90), any);
            With(Draw(9) ? brush : nullptr, 0.5f + static_cast<float>(Draw(900)) / 10, Draw(9) ? mask : nullptr, Draw(9) ? pattern : nullptr,
                 Draw(2) ? KiwaMakeupPattern::FillMode::CanvasArea : KiwaMakeupPattern::FillMode::BrushArea);
            kit.CurrentBrush->MixColor = any();
            kit.IsEraseMode = !Draw(4);
            const int layer = Draw(5);
            kit.SetCurrentCanvasLayer(layer);
            const Vector2 spot(static_cast<float>(Draw(1400) - 200) / 1000, static_cast<float>(Draw(1400) - 200) / 1000);
            kit.Paint(spot);
            // Without this the kit could join the next spot to this one, and Plainly knows single
            // touches only.
            kit.PaintEnd();
            plainly.Touch(kit, layer, spot * Vector2(width, height));
        }
        const std::span<const Pixel> seen = kit.TargetTexture()->Pixels();
        for (size_t t = 0; t < seen.size(); ++t)
            ASSERT_EQ(seen[t], plainly.Seen(t)) << "round " << round << ", pixel " << t % width << " " << t / width;
        EXPECT_EQ(source->Pixels()[0], plainly.source[0]);
        // seen was taken before Reset, so the kit has to bring the source back in the same
        // storage.
        kit.Reset();
        EXPECT_TRUE(std::ranges::equal(seen, plainly.source));
    }
}

// Half the square of the way between two points counts: both for how many touches join them and for whether they are joined.
TEST_F(PaintKit, JoinsPointsThatAreNear) {
    On(Plain(1024, 1024, {0, 0, 0, 255}));
    kit.SetCurrentCanvasLayer(1);
    With(Plain(4, 4, {0, 0, 0, 1}), 64, nullptr, nullptr);  // each touch adds 1
    const auto alpha = [this](int x) { return static_cast<int>(kit.CurrentCanvasLayer->LayerPixels[static_cast<size_t>(512 * 1024 + x)].a); };
    kit.Paint({0.5f, 0.5f});
    EXPECT_EQ(alpha(520), 1);
    // A brush of 64 has a spacing of 8. The way is 10 pixels, so 10 * 10 / 2 / 8 = 6.25 gives six
    // touches between.
    kit.Paint({522 / 1024.f, 0.5f});
    EXPECT_EQ(alpha(520), 8);  // six between and the last one
    kit.Paint({622 / 1024.f, 0.5f});
    EXPECT_EQ(alpha(570), 0);  // too far away
    kit.PaintEnd();
    kit.Paint({627 / 1024.f, 0.5f});
    EXPECT_EQ(alpha(622), 2);  // another stroke
    kit.ResetCurrentLayer();
    EXPECT_EQ(alpha(622), 0);
    EXPECT_FALSE(kit.HavePaint);
}

// The size is half the width, rounded up, and the spacing an eighth of that but at least 1: 17
// gives 9 and 9 / 8 = 1.125.
TEST_F(PaintKit, BrushesTakeTheirSizeFromTheirPicture) {
    const struct {
        int width;
        float size, spacing;
    } cases[] = {{255, 128, 16}, {16, 8, 1}, {17, 9, 1.125f}, {1, 1, 1}};
    for (const auto& [width, size, spacing] : cases) {
        const KiwaMakeupBrush brush(Plain(width, 1, {}));
        EXPECT_EQ(brush.Size(), size) << width;
        EXPECT_EQ(brush.PointMaxSpacing(), spacing) << width;
    }
}

// Each step gets further than the one before: no material, no such property, no texture in it. The
// calls at the end must then leave nothing painted.
TEST_F(PaintKit, TellsWhatCannotBePainted) {
    KiwaMakeupPaintKit none{Ref<Object>()};
    ExpectLogged("KiwaMakeupPaintKit->Constructor: target material not found in object !");
    none.Init(material, "_Nothing");
    ExpectLogged("KiwaMakeupPaintKit->InitTarget: target material or property not found !");
    none.Init(material);
    ExpectLogged("KiwaMakeupPaintKit->InitTarget: target texture not found !");
    none.SetCurrentCanvasLayer(1);
    none.Paint({0.5f, 0.5f});
    none.ResetCurrentLayer();
    none.Reset();
    EXPECT_FALSE(none.HavePaint);
}

}  // namespace
