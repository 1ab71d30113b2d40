/*
 * Answers what an item group means for the player: which upgrade is in use, which one comes next
 * and what a pack costs. The queries first check the type of the group and log an error if it does
 * not fit, so an empty result can mean the wrong type or nothing found.
 */
#include "data/models/item_group_config.h"

namespace framework {

std::string ItemGroupConfigData::ToLogString() const {
    return FormatText(
        "ItemGroupConfigData: Id: {0}, Name: {1},  Category: {2}, Index: {3}\n\tType: {4},\n\tRestrictions: {5},\n\tItemIds: "
        "{6}\n\tAssets: {7},\n\tProperties: {8}",
        id, name, category, index, type, restrictions, items, assets, properties);
}

bool ItemGroupConfigModel::HasUpgrades(const ItemGroupConfigData& group) {
    if (group.type == ItemGroupConfigType::Upgrades) return true;
    Log::Error("Attempted to get next item upgrade for an item group of type: {}", NameOf(group.type));
    return false;
}

std::string ItemGroupConfigModel::GetUsedItemId(const ItemGroupConfigData& group) const {
    if (!HasUpgrades(group)) return "";
    // The inventory's order decides: if two used items belong to the group, the one that stands
    // first in the inventory is returned.
    for (const ItemData& used : inventoryStateModel_->GetItemsInUse())
        if (std::ranges::find(group.items, used.itemConfigId) != group.items.end()) return used.itemConfigId;
    return "";
}

std::string ItemGroupConfigModel::GetNextUpgradeItemId(std::string_view itemId, std::string_view groupId) const {
    const ItemGroupConfigData& group = Row(groupId);
    if (!HasUpgrades(group)) return "";
    const auto current = std::ranges::find(group.items, itemId);
    // For the items a, b, c the one after a is b. Both c, the last, and an id that is not in the
    // group give an empty string. The test for end has to come first, since current + 1 is not
    // allowed there.
    return current == group.items.end() || current + 1 == group.items.end() ? "" : *(current + 1);
}

std::optional<ItemConfigData> ItemGroupConfigModel::GetPackCost(std::string_view groupId) const {
    const ItemGroupConfigData& group = Row(groupId);
    if (group.type != ItemGroupConfigType::Pack) {
        Log::Error("Attempted to get cost for an item group type that is not a pack: {}", NameOf(group.type));
        return std::nullopt;
    }
    // If a pack has several PackCost items, the first in the group's list wins.
    for (const std::string& item : group.items)
        if (itemConfigModel_->GetItemType(item) == ItemType::PackCost) return itemConfigModel_->GetItem(item);
    Log::Error("Cannot find a pack cost item for item group with id {}", groupId);
    return std::nullopt;
}

}  // namespace framework
