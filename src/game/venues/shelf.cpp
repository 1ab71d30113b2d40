#include "game/venues/shelf.h"

#include "engine/grid_layout.h"
#include "engine/template.h"
#include "game/core/scene_categories.h"
#include "game/dancers/dressed_character.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

void Shelf::MakeTabs(const Ref<Object>& column, GameSceneID scene, InitUICategoryButtonSignal& init) {
    const Ref<GridLayout> grid = column ? column->Get<GridLayout>() : nullptr;
    if (!grid) return;
    for (Object* const old : column->Children()) old->Destroy();
    const KiwaUICategoryData* first = nullptr;
    int count = 0;
    for (const KiwaUICategoryData& category : SceneCategories::Instance().SceneUIBigCategoryGroup()) {
        if (category.targetSceneId != scene) continue;
        const std::shared_ptr<Template> tab = Template::Load(category.categoryTemplateName);
        if (!tab) continue;
        tab->Make(column.Get())->Rename(category.categoryName);
        init.Dispatch(category);
        if (!first) first = &category;
        ++count;
    }
    const float height = grid->cell.y * static_cast<float>(count) + grid->spacing.y * static_cast<float>(count - 1);
    column->SetSize({column->Size().x, std::max(height, LeastHeight)});
    if (height > LeastHeight) column->SetPosition({0, PlaceBelow(height), 0});
    if (first) KiwaSignals::uiCategorySelectSignal.Dispatch(*first);
}

std::vector<const KiwaAssetsHolder*> Shelf::ItemsOf(const KiwaUICategoryData& category) {
    std::vector<const KiwaAssetsHolder*> items;
    const Ref<KiwaAssetsManager> shop = KiwaAssetsManager::instance();
    if (!shop->GlobalConfigInit()) return items;
    const std::string_view scene = NameOf(category.targetSceneId);
    for (const AssetCategoryType type : category.assetCategoryTypes)
        if (const KiwaDressCategoryConfigHolder* const holder = shop->GetTargetCategoryHolder(type))
            for (const KiwaAssetsHolder& item : holder->assetsHolderList)
                if (item.scene == scene) items.push_back(&item);
    std::ranges::stable_sort(items, {}, &KiwaAssetsHolder::index);
    return items;
}

void Shelf::AddTo(Wardrobe& wardrobe, GameSceneID scene, const Controller& voices) {
    constexpr size_t seenAtFirst = 10;
    for (const KiwaUICategoryData& category : SceneCategories::Instance().SceneUIBigCategoryGroup()) {
        if (category.targetSceneId != scene) continue;
        const std::vector<const KiwaAssetsHolder*> items = ItemsOf(category);
        for (size_t i = 0; i < std::min(items.size(), seenAtFirst); ++i) wardrobe.AddIcon(*items[i]);
    }
    wardrobe.AddVoices(voices);
    wardrobe.AddPopup("UITemplates/FinishedStarTemplate");
}

Ref<Object> Shelf::Middle(const Object& list, const GameCharacterController& she) {
    const float height = list.Parent()->ToWorld({0, 290, 0}).y;
    const auto away = [&](const Object* item) {
        const auto isIt = [item](const auto& worn) { return worn.second->targetAssetId() == item->Name(); };
        return std::pair(std::ranges::any_of(she.GetDressupStatusDic(), isIt), std::abs(item->WorldPosition().y - height));
    };
    const auto items = list.Children();
    const auto nearest = std::ranges::min_element(items, {}, away);
    return nearest == items.end() ? nullptr : *nearest;
}

}  // namespace game
