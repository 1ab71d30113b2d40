#include "game/venues/dressup/shelf.h"

#include "engine/engine.h"
#include "engine/template.h"
#include "engine/time.h"
#include "game/core/scene_categories.h"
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

void IdlePoses::Try(Animator& she) {
    const float time = she.NormalizedTime();
    if (!she.IsIn("Idle") || Time::Now() <= next_ || time - std::floor(time) >= 0.1f) return;
    next_ = Time::Now() + 2;
    if (left_.empty()) {
        left_.assign(static_cast<size_t>(oneOf_), false);
        left_.back() = true;
    }
    const auto drawn = left_.begin() + Random::Int(0, static_cast<int>(left_.size()));
    const bool poses = *drawn;
    left_.erase(drawn);
    if (!poses) return;
    she.SetFloat("Blend", static_cast<float>(Random::Int(0, poses_)));
    she.Play("Blend Tree");
}

}  // namespace game
