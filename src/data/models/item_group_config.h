// Items that are sold together, or one after the other as upgrades.
#pragma once

#include "data/models/inventory_state.h"

namespace framework {

// Groups items by their ids, either as a pack or as a row of upgrades, and finds groups by id,
// name or category. The model keeps no item data itself: it asks ItemConfigModel for types and
// prices, and InventoryStateModel for what is in use. The questions on upgrades and pack prices
// depend on the type of the group; the plain getters work for both.
enum class ItemGroupConfigType { Pack, Upgrades };

struct ItemGroupConfigData {
    std::string id, name, category;
    int index = 1;
    ItemGroupConfigType type = ItemGroupConfigType::Pack;
    std::vector<std::string> items;  // ids; upgrades in their order
    GameElements restrictions;
    Assets assets;
    GenericProperties properties;

    static void Describe(auto& record) { FIELDS(record, id, name, category, index, type, items, restrictions, assets, properties); }
    static std::string GetTableName() { return "item_group_config"; }
    const std::string& GetId() const { return id; }
    std::string ToLogString() const;
};

class ItemGroupConfigModel : public ConfigModel<ItemGroupConfigData> {
public:
    std::optional<ItemGroupConfigData> GetGroup(std::string_view id) const { return Copy(id); }
    std::optional<ItemGroupConfigData> GetGroupByName(std::string_view name) const { return First(&ItemGroupConfigData::name, name); }
    template <class Category>
    std::optional<ItemGroupConfigData> GetGroupByCategory(Category category) const {
        return First(&ItemGroupConfigData::category, TextOf(category));
    }
    std::vector<ItemGroupConfigData> GetAllGroups() const { return InOrder(); }

    int GetIndex(std::string_view id) const { return Row(id).index; }
    ItemGroupConfigType GetItemGroupType(std::string_view id) const { return Row(id).type; }
    std::vector<std::string> GetItemIds(std::string_view id) const { return Row(id).items; }
    GameElements GetRestrictions(std::string_view id) const { return Row(id).restrictions; }
    Assets GetAssets(std::string_view id) const { return Row(id).assets; }

    // The upgrade that the player uses now, and the one that follows another. Empty if there is none.
    std::string GetUsedItemId(std::string_view groupId) const { return GetUsedItemId(Row(groupId)); }
    // For callers that already hold the group; it saves the lookup by id.
    std::string GetUsedItemId(const ItemGroupConfigData& group) const;
    std::string GetNextUpgradeItemId(std::string_view itemId, std::string_view groupId) const;
    // The item of a pack that carries its price.
    std::optional<ItemConfigData> GetPackCost(std::string_view groupId) const;

private:
    // The member pointer picks the field to compare, so one search serves names and categories. If
    // several groups match, the first in configs_ is copied; if none does, the result is empty.
    std::optional<ItemGroupConfigData> First(std::string ItemGroupConfigData::*field, std::string_view value) const {
        return CopyOf(FirstWith(configs_, field, value));
    }
    // Logs an error when the answer is no, so it serves as a guard and not as a plain question.
    static bool HasUpgrades(const ItemGroupConfigData& group);

    Inject<ItemConfigModel> itemConfigModel_{this};
    Inject<InventoryStateModel> inventoryStateModel_{this};
};

}  // namespace framework

NAMES(framework::ItemGroupConfigType, Pack, Upgrades)
