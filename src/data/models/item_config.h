// The items that can be granted or bought. They come with the game or from the server; play never writes them.
#pragma once

#include "data/models/models.h"
#include "data/models/records.h"

namespace framework {

// Describes what can be granted or bought and answers queries about it by item id or category.
// ItemConfigModel returns copies: whole rows through GetItem and the list getters, single fields
// through most of the others. ToGameElement turns a row into the currency or item that the player
// receives, depending on its ItemType. Inventory and item groups use the model to check ids and
// types and to find pack prices.
struct UpdateItemsSignal : Signal<> {};

// The type steers ToGameElement and GetPackCost: Currency grants money, PackCost marks the entry
// of a pack that holds its price, and the other two grant the item itself.
enum class ItemType { Item, Currency, Reward, PackCost };

struct ItemConfigData {
    std::string id, name;
    int quantity = 1;  // granted at once
    std::string category;
    int index = 1;  // they are shown in this order
    std::string currencyKey;
    ItemType itemType = ItemType::Item;
    std::string itemTypeKey;  // the currency that a `Currency` grants
    GameElements costs, alternativeCosts, restrictions;
    Assets assets;
    GenericProperties properties;

    static void Describe(auto& type) {
        FIELDS(type, id, name, quantity, category, index, currencyKey, itemType, itemTypeKey, costs, alternativeCosts, restrictions, assets,
               properties);
    }
    static std::string GetTableName() { return "item_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const;
};

class ItemConfigModel : public ConfigModel<ItemConfigData> {
public:
    // Empty for an unknown id. InventoryStateModel relies on this to refuse items that have no
    // config.
    std::optional<ItemConfigData> GetItem(std::string_view itemId) const { return Copy(itemId); }
    std::vector<ItemConfigData> GetAllItems() const { return InOrder(); }
    template <class Category>
    std::vector<ItemConfigData> GetItemsByCategory(Category category) const {
        // The category is turned into text once, before the rows are compared, and has to match
        // exactly.
        return InOrder([name = TextOf(category)](const ItemConfigData& item) { return item.category == name; });
    }

    std::string GetName(std::string_view itemId) const { return Row(itemId).name; }
    int GetQuantity(std::string_view itemId) const { return Row(itemId).quantity; }
    std::string GetCategory(std::string_view itemId) const { return Row(itemId).category; }
    int GetIndex(std::string_view itemId) const { return Row(itemId).index; }
    std::string GetCurrencyKey(std::string_view itemId) const { return Row(itemId).currencyKey; }
    ItemType GetItemType(std::string_view itemId) const { return Row(itemId).itemType; }
    std::string GetItemTypeKey(std::string_view itemId) const { return Row(itemId).itemTypeKey; }
    GameElements GetCosts(std::string_view itemId) const { return Row(itemId).costs; }
    GameElements GetAlternativeCosts(std::string_view itemId) const { return Row(itemId).alternativeCosts; }
    GameElements GetRestrictions(std::string_view itemId) const { return Row(itemId).restrictions; }
    Assets GetAssets(std::string_view itemId) const { return Row(itemId).assets; }
    Assets GetAssets(std::string_view itemId, AssetType assetType) const;
    std::optional<AssetData> GetAsset(std::string_view itemId, std::string_view assetId) const;
    GenericProperties GetProperties(std::string_view itemId) const { return Row(itemId).properties; }

    // One entry in either list is enough, even one whose value is 0.
    static bool HasAnyCosts(const ItemConfigData& item) { return !item.costs.empty() || !item.alternativeCosts.empty(); }
    // What the player gets with it.
    static GameElementData ToGameElement(const ItemConfigData& item);
};

}  // namespace framework

// Stands outside the namespace, hence the full name. A new ItemType has to be added here as well
// to have a name.
NAMES(framework::ItemType, Item, Currency, Reward, PackCost)
