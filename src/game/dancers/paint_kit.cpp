#include "game/dancers/paint_kit.h"

#include <bit>

#include "engine/renderer.h"

namespace game {

// Masks, brushes, patterns

KiwaMakeupMask::KiwaMakeupMask(const std::shared_ptr<Texture>& mask) {
    if (!mask) return;
    width_ = mask->Width();
    height_ = mask->Height();
    alphas_.clear();
    for (const Pixel& pixel : mask->Pixels()) alphas_.push_back(pixel.a);
}

KiwaMakeupMask::KiwaMakeupMask(std::vector<uint8_t> alphas, int width)
    : width_(width), height_(static_cast<int>(alphas.size()) / width), alphas_(std::move(alphas)) {}

KiwaMakeupBrush::KiwaMakeupBrush(const std::shared_ptr<Texture>& mask) : KiwaMakeupMask(mask) {
    const int width = MaskWidth() + 1;
    size_ = static_cast<float>(std::max(width / 2, 1));
    spacing_ = width > 17 ? size_ / 8 : 1;
}

KiwaMakeupBrush::KiwaMakeupBrush(const std::shared_ptr<Texture>& mask, float size, Pixel mixColor) : KiwaMakeupMask(mask), MixColor(mixColor) {
    SetSize(size);
}

void KiwaMakeupBrush::SetSize(float size) {
    size_ = std::max(size, 1.f);
    spacing_ = size_ > 8 ? size_ / 8 : 1;
}

KiwaMakeupPattern::KiwaMakeupPattern(const std::shared_ptr<Texture>& pattern, FillMode fillMode) : PatternFillMode(fillMode) {
    if (!pattern) return;
    width_ = pattern->Width();
    height_ = pattern->Height();
    const std::span<const Pixel> pixels = pattern->Pixels();
    pixels_.assign(pixels.begin(), pixels.end());
}

// The kit

KiwaMakeupPaintKit::KiwaMakeupPaintKit(const Ref<Object>& target, const std::string& property) {
    const Ref<Renderer> renderer = target ? target->Get<Renderer>() : Ref<Renderer>();
    const std::shared_ptr<Material> material = renderer && !renderer->materials.empty() ? renderer->OwnMaterial() : nullptr;
    if (!material) {
        Log::Warning("KiwaMakeupPaintKit->Constructor: target material not found in object !");
        return;
    }
    Target = target;
    Init(material, property);
}

void KiwaMakeupPaintKit::Init(const std::shared_ptr<Material>& material, const std::string& property) {
    const std::string name = property.empty() ? "_MainTex" : property;
    if (!material || !material->Has(name)) {
        Log::Warning("KiwaMakeupPaintKit->InitTarget: target material or property not found !");
        return;
    }
    const std::shared_ptr<Texture> source = material->GetTexture(name);
    if (!source) {
        Log::Warning("KiwaMakeupPaintKit->InitTarget: target texture not found !");
        return;
    }
    const std::span<const Pixel> pixels = source->Pixels();
    origin_.assign(pixels.begin(), pixels.end());
    texture_ = std::make_shared<Texture>(source->Width(), source->Height(), std::string(), true);
    std::ranges::copy(origin_, texture_->Pixels().begin());
    // Over nothing, paint is weighed by its alpha as it is mixed.
    texture_->multiplied = std::ranges::all_of(origin_, [](const Pixel& pixel) { return pixel == Pixel{}; });
    texture_->Upload();
    material->SetTexture(name, texture_);
    layers_.clear();
    CurrentBrush.reset();
    CurrentPattern.reset();
    CurrentPaintMask.reset();
    CurrentCanvasLayer = nullptr;
    IsEraseMode = false;
}

void KiwaMakeupPaintKit::SetCurrentCanvasLayer(int id) {
    if (texture_) CurrentCanvasLayer = &layers_.try_emplace(id, id, origin_.size()).first->second;
}

void KiwaMakeupPaintKit::ResetCurrentLayer() {
    if (!CurrentCanvasLayer) return;
    CurrentCanvasLayer->Reset();
    ShowLayers();
    HavePaint = false;
}

void KiwaMakeupPaintKit::Reset() {
    if (!texture_) return;
    for (auto& [id, layer] : layers_) layer.Reset();
    std::ranges::copy(origin_, texture_->Pixels().begin());
    changed_ = Everything();
    Upload();
}

void KiwaMakeupPaintKit::ShowLayers() {
    if (!texture_) return;
    Compose(Everything());
    Upload();
}

// Strokes

bool KiwaMakeupPaintKit::Paint(Vector2 spot, bool upload) {
    if (!CanPaint()) {
        PaintEnd();
        return false;
    }
    const Vector2 size(texture_->Width(), texture_->Height()), place = spot * size;
    const Vector2 from = last_.value_or(place), way = place - from;
    // Half the square of the way decides both whether the points belong together and how many touches lie between them.
    const float apart = glm::dot(way, way) * 0.5f;
    Area touched;
    bool painted = false;
    if (apart < size.x * 0.25f && apart < size.y * 0.25f) {
        const float count = std::ceil(apart / CurrentBrush->PointMaxSpacing());
        for (float k = 1; k < count; ++k) touched.Add(Tap(from + way * (k / count), painted));
    }
    touched.Add(Tap(place, painted));
    Compose(touched);
    if (upload) Upload();
    last_ = place;
    HavePaint = true;
    return painted;
}

void KiwaMakeupPaintKit::PaintEnd() { last_.reset(); }

void KiwaMakeupPaintKit::Area::Add(const Area& other) {
    if (other.Empty()) return;
    if (Empty()) *this = other;
    else *this = {std::min(left, other.left), std::min(bottom, other.bottom), std::max(right, other.right), std::max(top, other.top)};
}

namespace {

// The pixel of a picture that lies in the middle of pixel `at`, if the picture is stretched over `length` of them.
uint32_t Stretched(int at, int picture, int length) {
    return static_cast<uint32_t>((2 * static_cast<int64_t>(at) + 1) * picture / (2 * static_cast<int64_t>(length)));
}

void StretchColumns(std::vector<uint32_t>& columns, int first, int count, int picture, int length) {
    columns.resize(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) columns[static_cast<size_t>(i)] = Stretched(first + i, picture, length);
}

// What a channel of the pattern becomes under the brush's colour: dark ones darker, light ones lighter.
std::array<uint8_t, 256> Overlay(int mix) {
    std::array<uint8_t, 256> table;
    for (int base = 0; base < 256; ++base)
        table[static_cast<size_t>(base)] = static_cast<uint8_t>(base < 128 ? 2 * base * mix / 255 : 255 - 2 * (255 - base) * (255 - mix) / 255);
    return table;
}

}  // namespace

// One touch of the brush on the current layer.
KiwaMakeupPaintKit::Area KiwaMakeupPaintKit::Tap(Vector2 middle, bool& painted) {
    const KiwaMakeupBrush& brush = *CurrentBrush;
    const KiwaMakeupMask& mask = *CurrentPaintMask;
    const KiwaMakeupPattern& pattern = *CurrentPattern;
    const int width = texture_->Width(), height = texture_->Height(), size = static_cast<int>(brush.Size());
    const Vector2 corner = glm::clamp(middle - brush.Size() / 2, Vector2(-1e8f), Vector2(1e8f));
    if (!(corner.x == corner.x && corner.y == corner.y)) return {};
    const int x = static_cast<int>(corner.x), y = static_cast<int>(corner.y);
    const Area area{std::max(x, 0), std::max(y, 0), std::min(x + size, width), std::min(y + size, height)};
    if (area.Empty()) return {};

    const int count = area.right - area.left;
    const bool wholeCanvas = pattern.PatternFillMode == KiwaMakeupPattern::FillMode::CanvasArea;
    StretchColumns(brushColumns_, area.left - x, count, brush.MaskWidth(), size);
    StretchColumns(maskColumns_, area.left, count, mask.MaskWidth(), width);
    StretchColumns(patternColumns_, wholeCanvas ? area.left : area.left - x, count, pattern.MaskWidth(), wholeCanvas ? width : size);
    const auto red = Overlay(brush.MixColor.r), green = Overlay(brush.MixColor.g), blue = Overlay(brush.MixColor.b);

    for (int row = area.bottom; row < area.top; ++row) {
        const uint8_t* const strength = brush.MaskAlphas().data() + size_t{Stretched(row - y, brush.MaskHeight(), size)} * brush.MaskWidth();
        const uint8_t* const allowed = mask.MaskAlphas().data() + size_t{Stretched(row, mask.MaskHeight(), height)} * mask.MaskWidth();
        const int patternRow = wholeCanvas ? row : row - y, patternLength = wholeCanvas ? height : size;
        const Pixel* const colors =
            pattern.PatternPixels().data() + size_t{Stretched(patternRow, pattern.MaskHeight(), patternLength)} * pattern.MaskWidth();
        Pixel* const layer = &CurrentCanvasLayer->LayerPixels[static_cast<size_t>(row) * width + area.left];
        for (int i = 0; i < count; ++i) {
            const int alpha = strength[brushColumns_[i]];
            if (!alpha || !allowed[maskColumns_[i]]) continue;
            painted = true;
            Pixel& pixel = layer[i];
            if (IsEraseMode) pixel.a = static_cast<uint8_t>(std::max(pixel.a - alpha, 0));
            else {
                const Pixel color = colors[patternColumns_[i]];
                pixel = {red[color.r], green[color.g], blue[color.b], static_cast<uint8_t>(std::min<int>(color.a, pixel.a + alpha))};
            }
        }
    }
    return area;
}

// All layers over the source, the highest first, until nothing below shows.
//
// The four channels of a pixel are weighed at once, each in 16 bits of a number: the weights add up to 255, so none overflows.
void KiwaMakeupPaintKit::Compose(const Area& area) {
    if (area.Empty()) return;
    constexpr uint64_t Bytes = 0x00FF00FF00FF00FF, Ones = 0x0001000100010001;
    const auto spread = [](Pixel pixel) {
        uint64_t lanes = std::bit_cast<uint32_t>(pixel);
        lanes = (lanes | lanes << 16) & 0x0000FFFF0000FFFF;
        return (lanes | lanes << 8) & Bytes;
    };
    const auto gather = [](uint64_t lanes) {
        lanes = (lanes | lanes >> 8) & 0x0000FFFF0000FFFF;
        return std::bit_cast<Pixel>(static_cast<uint32_t>(lanes | lanes >> 16));
    };
    std::vector<const Pixel*> layers;
    for (auto layer = layers_.rbegin(); layer != layers_.rend(); ++layer) layers.push_back(layer->second.LayerPixels.data());
    const std::span<Pixel> target = texture_->Pixels();
    for (int row = area.bottom; row < area.top; ++row) {
        const size_t first = static_cast<size_t>(row) * texture_->Width();
        for (size_t at = first + area.left, end = first + area.right; at < end; ++at) {
            uint32_t covered = 0;
            uint64_t sum = 0;
            for (const Pixel* const layer : layers) {
                const Pixel pixel = layer[at];
                if (!pixel.a) continue;
                const uint32_t weight = std::min<uint32_t>(pixel.a, 255 - covered);
                sum += weight * spread(pixel);
                covered += weight;
                if (covered == 255) break;
            }
            const Pixel source = origin_[at];
            sum += (255 - covered) * spread(source);
            sum = (sum + Ones + (sum >> 8 & Bytes)) >> 8 & Bytes;  // divided by 255
            Pixel mixed = gather(sum);
            mixed.a = std::max(static_cast<uint8_t>(covered), source.a);
            target[at] = mixed;
        }
    }
    changed_.Add(area);
}

void KiwaMakeupPaintKit::Upload() {
    if (!changed_.Empty()) texture_->Upload(changed_.left, changed_.bottom, changed_.right - changed_.left, changed_.top - changed_.bottom);
    changed_ = {};
}

}  // namespace game
