#include "game/dancers/team_colours.h"

namespace game {

using enum AssetCategoryType;

// All colours in which a thing is made, from the worn one on.
static std::vector<const KiwaAssetsHolder*> Colours(const KiwaAssetData& item) {
    const std::string id = item.targetAssetId(), cut = id.substr(0, id.rfind('_') + 1);
    std::vector<const KiwaAssetsHolder*> colours;
    for (const KiwaAssetsHolder& other : KiwaAssetsManager::instance()->GetTargetCategoryHolder(item.targetCategoryType())->assetsHolderList)
        if (other.id.starts_with(cut)) colours.push_back(&other);
    std::ranges::rotate(colours, std::ranges::find(colours, id, &KiwaAssetsHolder::id));
    return colours;
}

static void Recolour(const KiwaAssetData& item, const KiwaAssetsHolder& colour) {
    const auto& materials = colour.modelHolderList.front().materialHolderList;
    for (const Ref<SkinnedRenderer>& cloth : item.targetSMRs)
        for (size_t i = 0; i < materials.size(); ++i) {
            const std::shared_ptr<Material> own = cloth->OwnMaterial(i);
            own->CopyFrom(*Material::Load(materials[i].materialPath));
            if (const std::shared_ptr<Texture> print = own->GetTexture()) own->SetTexture("_MainTex", Texture::LoadDistant(print->Path()));
        }
}

void WearTeamColours(const GameCharacterController& friendly, int number) {
    for (const AssetCategoryType category : {Dressup_Top, Dressup_Skirts, Dressup_Shoes, Dressup_Pompoms}) {
        const AssetPointer item = friendly.GetDressupStatusRef(category);
        if (!item) continue;
        const std::vector<const KiwaAssetsHolder*> colours = Colours(*item);
        if (colours.size() > 1) Recolour(*item, *colours[1 + number % (colours.size() - 1)]);
    }
}

}  // namespace game
