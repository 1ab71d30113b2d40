#include "game/core/scene_categories.h"

#include "game/core/game_context.h"

namespace game {

static const Shares<SceneCategories> categories;

using enum AssetCategoryType;

static KiwaUICategoryData DressTab(const char* name, const char* tab, std::vector<AssetCategoryType> types, Vector3 camera, Vector3 character) {
    return {GameSceneID::Dress,
            name,
            std::string("UITemplates/Dressup_Category_") + tab,
            "UITemplates/Dressup_Item_button",
            std::move(types),
            0,
            {136, 136},
            {0, 35},
            camera,
            0,
            character,
            false};
}

static KiwaUICategoryData MakeupTab(const char* name, const char* tab, AssetCategoryType type, float perRow, Vector2 cell, Vector2 space) {
    return {GameSceneID::MakeUp,
            name,
            std::string("UITemplates/Makeup_Category_") + tab,
            "UITemplates/Makeup_Paint_Item",
            {type},
            perRow,
            cell,
            space,
            {-0.08f, 1.125f, 0.6f},
            30,
            {0, 0, 0},
            false};
}

SceneCategories::SceneCategories() {
    constexpr Vector3 far{-1.5f, 10.9f, 23.9f}, legs{-0.52f, 10.9f, 18.25f}, near{0.3f, 10.9f, 13.65f};
    categories_ = {DressTab("Dressup_Top", "Tops", {Dressup_Top}, far, {0, 0, 0}),
                   DressTab("Dressup_Skirts", "Skirts", {Dressup_Skirts}, far, {0, 0, 0}),
                   DressTab("Dressup_Suits", "Suits", {Dressup_Suits}, far, {0, 0, 0}),
                   DressTab("Dressup_Shoes", "Shoes", {Dressup_Shoes}, legs, {0, 3, 0}),
                   DressTab("Dressup_Socks", "Socks", {Dressup_Socks}, legs, {0, 3, 0}),
                   DressTab("Dressup_Accessories", "Accessories", {Dressup_Pompoms, Dressup_WristBand}, near, {0, 2.73f, 0}),
                   MakeupTab("Makeup_EyeShadow", "EyeShadow", Makeup_EyeShadow, 4, {164, 200}, {0, -30}),
                   MakeupTab("Makeup_Eyeline", "EyeLine", Makeup_Eyeline, 11, {240, 120}, {0, 20}),
                   MakeupTab("Makeup_Eyelash", "EyeLash", Makeup_Eyelash, 4, {164, 150}, {0, 20}),
                   MakeupTab("Makeup_Lipstick", "Lipstick", Makeup_Lipstick, 4, {164, 120}, {0, 20}),
                   MakeupTab("Makeup_Lipgloss", "Lipgloss", Makeup_Lipgloss, 4, {164, 120}, {0, 20}),
                   MakeupTab("Makeup_Cheek", "Cheek", Makeup_Cheek, 4, {164, 200}, {0, -30}),
                   MakeupTab("Makeup_Painting", "Paintting", Makeup_Painting, 4, {164, 250}, {0, -38})};
}

Vector3 SceneCategories::GetCategoryTypeCamPos(AssetCategoryType category) {
    const bool eyes = category == Makeup_Eyebrow || category == Makeup_Eyecolor;
    return eyes ? Vector3(-0.08f, 1.125f, 0.6f) : Vector3(-0.057f, 1.08f, 0.5f);
}

float SceneCategories::GetCategoryTypeCamView(AssetCategoryType category) {
    switch (category) {
        case Makeup_Eyebrow:
        case Makeup_Eyecolor:
        case Makeup_Eyelash:
        case Makeup_Cheek:
        case Makeup_Painting: return 30;
        default: return 27;
    }
}

void SceneCategories::ForgetMakeupTool(AssetCategoryType category) {
    const auto found = std::ranges::find(MakeupToolsRecordList, category);
    if (found == MakeupToolsRecordList.end()) return;
    MakeupToolsRecordNameList.erase(MakeupToolsRecordNameList.begin() + (found - MakeupToolsRecordList.begin()));
    MakeupToolsRecordList.erase(found);
}

void SceneCategories::AddRecordMakupItemData(AssetCategoryType category, AssetPointer item) { listRecordMakupItemData[category] = std::move(item); }

void SceneCategories::RemoveRecordMakupItemData(AssetCategoryType category, const AssetPointer& /*item*/) { listRecordMakupItemData.erase(category); }

void SceneCategories::AddRvGetButtonDatas(const std::string& id) {
    if (!GetExistRvButtonData(id)) unlocked_.push_back(id);
}

}  // namespace game
