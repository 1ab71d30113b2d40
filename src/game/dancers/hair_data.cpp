/*
 * Builds the salon's three lists once, in the constructor, and answers lookups in them. Dyes and
 * styles come from tables and number ranges in the code; head-dresses also get their places from a
 * JSON resource. The lookups return pointers into these lists, or null if nothing fits, so the
 * lists must not grow or shrink while somebody holds such a pointer.
 */
#include "game/dancers/hair_data.h"

#include "engine/resources.h"
#include "game/core/game_context.h"

namespace game {

static const Shares<HairData> hair;

namespace {

// Made with the head-dresses: how each one is turned and moved for each hair.
using Places = std::map<std::string, std::map<std::string, std::vector<Vector3>>>;

// A missing or unreadable table gives an empty map: the head-dresses are still listed, but without
// places.
Places ReadPlaces() {
    const std::shared_ptr<TextResource> table = TextResource::Load("HairSalon/headdress_places");
    if (!table) return {};
    try {
        return FromJson<Places>(table->text);
    } catch (const std::exception& error) {
        Log::Error("{}: {}", table->Path(), error.what());
        return {};
    }
}

// The member pointer says which field to compare; the first match wins.
const SalonItemData* Find(const std::vector<SalonItemData>& items, auto member, const auto& value) {
    for (const SalonItemData& item : items)
        if (item.*member == value) return &item;
    return nullptr;
}

}  // namespace

HairData::HairData() {
    struct Dye {
        int number, r, g, b;
        bool special = false;
    };
    // The order here is the order of the list, and it differs from the numbers: 17 comes first and
    // 1 fourth.
    static constexpr Dye dyes[] = {{17, 255, 0, 47},       {2, 255, 47, 0},   {3, 255, 111, 0}, {1, 255, 255, 255}, {18, 255, 248, 0},
                                   {4, 255, 153, 0, true}, {5, 167, 255, 0},  {6, 93, 255, 0},  {7, 0, 255, 128},   {8, 0, 255, 223},
                                   {9, 0, 202, 255},       {10, 0, 107, 255}, {11, 0, 23, 255}, {12, 83, 0, 255},   {13, 135, 0, 255},
                                   {14, 220, 0, 255},      {15, 255, 0, 185}, {16, 255, 0, 111}};
    for (const auto& [number, r, g, b, special] : dyes) {
        SalonItemData& item = dyes_.emplace_back();
        item.type = SalonItemType::Color;
        item.iconName = fmt::format("hair_dye_{:02}", number);
        item.colorIndex = number;
        const auto part = [](int byte) { return static_cast<float>(byte) / 255; };
        // Bytes become 0 to 1, so 153 gives 0.6. Only number 1 has an alpha of 0.
        item.color = {part(r), part(g), part(b), number == 1 ? 0.f : 1.f};  // the first one is her own colour
        item.ChangeColorSpecial = special;
    }
    static constexpr Vector3 heads[] = {{0, -5.38f, 0}, {0, -5.38f, 0}, {0, -3.78f, 0},      Vector3(0),
                                        Vector3(0),     {0, -4.15f, 0}, {-1.65f, -3.67f, 0}, Vector3(0)};
    // Styles start at 2, so heads needs one entry for each number from 2 to 9: style 4 takes
    // heads[2].
    for (int number = 2; number <= 9; ++number) {
        SalonItemData& item = styles_.emplace_back();
        item.type = SalonItemType::HairType;
        item.iconName = fmt::format("girl_hair_{:03}", number);
        item.modelName = fmt::format("hair_{:03}", number);
        item.subIconName = fmt::format("girl_hair_head_{:03}", number);
        item.headPos = heads[number - 2];
    }
    const Places places = ReadPlaces();
    for (int number = 1; number <= 8; ++number) {
        SalonItemData& item = headdresses_.emplace_back();
        item.type = SalonItemType::HeadDress;
        item.iconName = fmt::format("hairsalon_ico_headdress_{:02}", number);
        item.modelName = fmt::format("headdress_{:03}", number);
        // The outer key of the table is the model name, such as "headdress_003", and the inner one
        // is the hair style.
        if (const auto found = places.find(item.modelName); found != places.end()) item.headdressPos = found->second;
    }
}

std::string HairData::HairTypeID(HairType type, AssetColorType color) {
    using enum AssetColorType;
    static constexpr AssetColorType slots[] = {Color_LightBrown, Color_Yellow, Color_Red,    Color_Mauve,
                                               Color_Cyan,       Color_Blue,   Color_Purple, Color_Lime};
    const auto slot = std::ranges::find(slots, color);
    // Colours outside the eight slots have no id, and the caller gets an empty string.
    if (slot == std::end(slots)) return "";
    // Both numbers count from 1: Hair_02 has the value 1 and Color_Lime is at slot 7, which gives
    // "hair_002_8".
    return fmt::format("hair_{:03}_{}", static_cast<int>(type) + 1, slot - slots + 1);
}

const std::vector<SalonItemData>* HairData::GetSalonItemDatas(SalonItemType type) const {
    switch (type) {
        case SalonItemType::Color: return &dyes_;
        case SalonItemType::HairType: return &styles_;
        case SalonItemType::HeadDress: return &headdresses_;
        default: return nullptr;
    }
}

// Dyes are numbered from 1, so index 0, the default of colorIndex, gives null.
const SalonItemData* HairData::GetSalonItemdataByColorIndex(int index) const { return Find(dyes_, &SalonItemData::colorIndex, index); }

const SalonItemData* HairData::GetSalonItemdataByName(const std::string& iconName) const {
    const SalonItemData* const dye = Find(dyes_, &SalonItemData::iconName, iconName);
    // Head-dresses are not searched here; they are found by model name.
    return dye ? dye : Find(styles_, &SalonItemData::iconName, iconName);
}

const SalonItemData* HairData::GetSalonHeadDressItemdataByModelName(const std::string& modelName) const {
    return Find(headdresses_, &SalonItemData::modelName, modelName);
}

}  // namespace game
