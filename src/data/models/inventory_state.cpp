/*
 * Changes and queries the stored list of owned items, found by their config id. Changes are made
 * directly in data_ and followed by Save, whose result is the answer. An item enters the list
 * through SetQuantity, which calls FindOrAdd; switching the use on or off works just on items that
 * are already there.
 */
#include "data/models/inventory_state.h"

namespace framework {

bool InventoryStateModel::ItemInUse(std::string_view itemConfigId) const {
    const ItemData* const item = Find(itemConfigId);
    return item && item->inUse;
}

bool InventoryStateModel::SetInUse(std::string_view id, bool inUse) {
    ItemData* const item = Find(id);
    if (!item) return false;
    item->inUse = inUse;
    return Save();
}

bool InventoryStateModel::SetAllItemsUnUsed() {
    for (ItemData& item : data_.items) item.inUse = false;
    return Save();
}

int InventoryStateModel::GetQuantity(std::string_view itemConfigId) const {
    const ItemData* const item = Find(itemConfigId);
    return item ? item->quantity : 0;
}

// Null means that the id has no item config, so nothing is added. The pointer leads into
// data_.items and holds until that list grows.
ItemData* InventoryStateModel::FindOrAdd(std::string_view id) {
    if (ItemData* const item = Find(id)) return item;
    const std::optional<ItemConfigData> config = itemConfigModel_->GetItem(id);
    if (!config) {
        Log::Error("Attempted to access non existing item config");
        return nullptr;
    }
    // Starts with quantity 0 and not in use; the category is copied from the config, so
    // GetItemsByCategory can filter without asking for it.
    return &data_.items.emplace_back(ItemData{std::string(id), 0, config->category, false, {}});
}

bool InventoryStateModel::IncreaseQuantity(std::string_view itemConfigId, int amount) {
    // An item not owned yet counts as 0, so adding 3 creates it with 3.
    return SetQuantity(itemConfigId, GetQuantity(itemConfigId) + amount);
}

bool InventoryStateModel::SetQuantity(std::string_view itemConfigId, int amount) {
    ItemData* const item = FindOrAdd(itemConfigId);
    if (!item) return false;
    item->quantity = amount;
    return Save();
}

bool InventoryStateModel::DecreaseQuantity(std::string_view itemConfigId, int amount) {
    if (ItemData* const item = Find(itemConfigId)) {
        if (item->quantity >= amount) item->quantity -= amount;
        else Log::Warning("Tried to decrease {0} by {1} when only {2} are available", itemConfigId, amount, item->quantity);
    }
    return Save();
}

bool InventoryStateModel::VerifyRestriction(const GameElementData& restriction) const {
    // A restriction of another type fails here, whatever its key and value.
    return restriction.type == GameElementType::Item && GetQuantity(restriction.key) >= restriction.value;
}

}  // namespace framework
