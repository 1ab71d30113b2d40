/*
 * Gives the assets of an item, filtered by type or found by id, and turns a config row into what
 * the player gets for it.
 */
#include "data/models/item_config.h"

namespace framework {

std::string ItemConfigData::ToLogString() const {
    return FormatText(
        "ItemConfigData: Id: {}, Name: {}, Quantity: {}, Category: {}, Index: {},\n\tCurrencyKey: {},\n\tItemType: {},\n\tItemTypeKey: {},"
        "\n\tCosts: {},\n\tAlternativeCosts: {},\n\tRestrictions: {},\n\tAssets: {},\n\tProperties: {}",
        id, name, quantity, category, index, currencyKey, itemType, itemTypeKey, costs, alternativeCosts, restrictions, assets, properties);
}

Assets ItemConfigModel::GetAssets(std::string_view itemId, AssetType assetType) const {
    // A copy, so erasing the other types leaves the row whole.
    Assets assets = Row(itemId).assets;
    std::erase_if(assets, [&](const AssetData& asset) { return asset.assetType != assetType; });
    return assets;
}

std::optional<AssetData> ItemConfigModel::GetAsset(std::string_view itemId, std::string_view assetId) const {
    return CopyOf(FirstWith(Row(itemId).assets, &AssetData::id, assetId));
}

// The item type decides what the quantity counts. A Currency with the itemTypeKey "hard" and the
// quantity 50 becomes 50 of hard; an Item or a Reward becomes that quantity of the item's own id.
GameElementData ItemConfigModel::ToGameElement(const ItemConfigData& item) {
    switch (item.itemType) {
        case ItemType::PackCost: return GameElementData::CreateCurrency("soft", 0);  // it only carries a price
        case ItemType::Currency: return GameElementData::CreateCurrency(item.itemTypeKey, item.quantity);
        default: return GameElementData::CreateItem(item.id, item.quantity);
    }
}

}  // namespace framework
