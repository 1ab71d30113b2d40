#include "game/dancers/worn_makeup.h"

#include <fmt/ranges.h>

#include <cstring>
#include <sstream>

#include "engine/files.h"
#include "engine/renderer.h"

namespace game {

namespace {

struct Place {
    PaintSlot GameMakeupController::*slot;
    const char* property;
};
constexpr Place places[] = {{&GameMakeupController::makeup, "_MainTex"},
                            {&GameMakeupController::eyeShadow, "_DetailTex2"},
                            {&GameMakeupController::painting, "_DetailTex3"},
                            {&GameMakeupController::eyeLash, "_MainTex"}};
constexpr size_t Lashes = 3;

// A rectangle of pixels of a layer, followed by them.
struct Patch {
    int32_t place = 0, layer = 0, left = 0, bottom = 0, width = 0, height = 0;
};

constexpr const char* Products = "MakeupProducts";

std::string File() { return Files::DataFolder() + "/makeup.paint"; }

Patch PaintedPart(const KiwaMakeupCanvasLayer& layer, int width) {
    Vector2 low(1e9f), high(-1);
    for (size_t i = 0; i < layer.LayerPixels.size(); ++i) {
        if (!layer.LayerPixels[i].a) continue;
        const Vector2 at(static_cast<float>(static_cast<int>(i) % width), static_cast<float>(static_cast<int>(i) / width));
        low = glm::min(low, at);
        high = glm::max(high, at);
    }
    if (high.x < 0) return {};
    const Vector2 size = high - low + 1.f;
    return {0, layer.LayerId, static_cast<int>(low.x), static_cast<int>(low.y), static_cast<int>(size.x), static_cast<int>(size.y)};
}

}  // namespace

Ref<Object> FaceOf(const Object& character) {
    Ref<Object> face;
    for (const Ref<SkinnedRenderer>& mesh : character.AllBelow<SkinnedRenderer>(true))
        if (const std::string& name = mesh->object->Name(); name.find("head") != std::string::npos && name.size() <= 8) face = mesh->object;
    return face;
}

void SaveMakeup(const GameMakeupController& makeup, const SceneCategories& categories, GameRecordStateModel& record) {
    std::string out;
    for (size_t i = 0; i < std::size(places); ++i) {
        KiwaMakeupPaintKit* const kit = (makeup.*places[i].slot).kit.get();
        if (!kit || !kit->TargetTexture() || (i == Lashes && !kit->HavePaint)) continue;  // her usual lashes come by themselves
        const int width = kit->TargetTexture()->Width();
        for (const auto& [id, layer] : kit->CanvasLayers()) {
            Patch patch = PaintedPart(layer, width);
            patch.place = static_cast<int32_t>(i);
            if (patch.width == 0) continue;
            out.append(reinterpret_cast<const char*>(&patch), sizeof patch);
            for (int y = patch.bottom; y < patch.bottom + patch.height; ++y)
                out.append(reinterpret_cast<const char*>(&layer.LayerPixels[static_cast<size_t>(y * width + patch.left)]),
                           sizeof(Pixel) * static_cast<size_t>(patch.width));
        }
    }
    if (out.empty()) Files::Delete(File());
    else if (!Files::Write(File(), out)) Log::Error("The make-up could not be kept");
    const std::string products = fmt::format("{}", fmt::join(categories.MakeupToolsRecordNameList, ","));
    if (record.GetString(Products) != products) record.SetData(Products, products);
}

static void RestoreProducts(SceneCategories& categories, const std::string& products) {
    std::istringstream rest(products);
    for (std::string id; std::getline(rest, id, ',');)
        if (const KiwaAssetsHolder* const item = KiwaAssetsManager::instance()->GetKiwaAssetsHolderById(id)) {
            categories.MakeupToolsRecordNameList.push_back(id);
            categories.MakeupToolsRecordList.push_back(item->categoryType);
        }
}

void RestoreMakeup(GameMakeupController& makeup, const Object& character, SceneCategories& categories, const GameRecordStateModel& record) {
    const std::string text = Files::Read(File()).value_or("");
    const Ref<Object> face = text.empty() ? nullptr : FaceOf(character);
    if (!face) return;
    if (categories.MakeupToolsRecordNameList.empty()) RestoreProducts(categories, record.GetString(Products));
    std::string_view rest = text;
    std::array<bool, std::size(places)> bound{};
    // False if it is none.
    const auto restorePatch = [&] {
        Patch patch;
        if (rest.size() < sizeof patch) return false;
        std::memcpy(&patch, rest.data(), sizeof patch);
        rest.remove_prefix(sizeof patch);
        constexpr int lastLayer = 10;
        if (patch.place < 0 || patch.place >= static_cast<int32_t>(std::size(places)) || patch.layer < 0 || patch.layer > lastLayer) return false;
        const auto index = static_cast<size_t>(patch.place);
        PaintSlot& slot = makeup.*places[index].slot;
        if (!std::exchange(bound[index], true) && index != Lashes) slot.kit = std::make_shared<KiwaMakeupPaintKit>(face, places[index].property);
        if (!slot.kit || !slot.kit->TargetTexture()) return false;
        const int width = slot.kit->TargetTexture()->Width(), height = slot.kit->TargetTexture()->Height();
        const auto fits = [](int from, int size, int whole) { return from >= 0 && size > 0 && size <= whole && from <= whole - size; };
        if (!fits(patch.left, patch.width, width) || !fits(patch.bottom, patch.height, height)) return false;
        const size_t row = sizeof(Pixel) * static_cast<size_t>(patch.width);
        if (rest.size() < row * static_cast<size_t>(patch.height)) return false;
        slot.kit->SetCurrentCanvasLayer(patch.layer);
        for (int y = patch.bottom; y < patch.bottom + patch.height; ++y, rest.remove_prefix(row))
            std::memcpy(&slot.kit->CurrentCanvasLayer->LayerPixels[static_cast<size_t>(y * width + patch.left)], rest.data(), row);
        slot.kit->HavePaint = true;
        return true;
    };
    while (!rest.empty())
        if (!restorePatch()) {
            Log::Warning("The kept make-up is broken");
            break;
        }
    for (size_t i = 0; i < std::size(places); ++i)
        if (bound[i] && (makeup.*places[i].slot).kit) (makeup.*places[i].slot).kit->ShowLayers();
}

}  // namespace game
