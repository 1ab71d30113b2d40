// The items that the player owns, and which of them are in use.
#pragma once

#include "data/models/item_config.h"

namespace framework {

struct InventoryStateData {
    std::vector<ItemData> items;  // one that is used up stays, with the quantity 0
    static void Describe(auto& type) { FIELDS(type, items); }
    static constexpr std::string_view GetStateName() { return "inventoryState"; }
};

// Each change is saved; the answer is false when it could not be, or when there is no such item.
class InventoryStateModel : public StateModel<InventoryStateData> {
public:
    int ItemsCount() const { return static_cast<int>(data_.items.size()); }
    std::optional<ItemData> GetItem(std::string_view itemConfigId) const { return CopyOf(Find(itemConfigId)); }
    template <class Category>
    std::vector<ItemData> GetItemsByCategory(Category category) const {
        return Where([name = TextOf(category)](const ItemData& item) { return item.category == name; });
    }
    std::vector<ItemData> GetItemsInUse() const { return Where(&ItemData::inUse); }
    bool HasItem(std::string_view itemConfigId) const { return Find(itemConfigId) != nullptr; }
    bool ItemInUse(std::string_view itemConfigId) const;
    bool SetItemInUse(std::string_view itemConfigId) { return SetInUse(itemConfigId, true); }
    bool SetItemUnUsed(std::string_view itemConfigId) { return SetInUse(itemConfigId, false); }
    bool SetAllItemsUnUsed();

    int GetQuantity(std::string_view itemConfigId) const;
    bool IncreaseQuantity(std::string_view itemConfigId, int amount);
    bool IncreaseQuantity(const GameElementData& element) { return IncreaseQuantity(element.key, element.value); }
    bool SetQuantity(std::string_view itemConfigId, int amount);
    bool DecreaseQuantity(std::string_view itemConfigId, int amount);  // all or nothing
    bool VerifyRestriction(const GameElementData& restriction) const;

private:
    const ItemData* Find(std::string_view id) const { return FirstWith(data_.items, &ItemData::itemConfigId, id); }
    ItemData* Find(std::string_view id) { return FirstWith(data_.items, &ItemData::itemConfigId, id); }
    ItemData* FindOrAdd(std::string_view id);
    bool SetInUse(std::string_view id, bool inUse);
    template <class Condition>
    std::vector<ItemData> Where(Condition condition) const {
        std::vector<ItemData> items;
        std::ranges::copy_if(data_.items, std::back_inserter(items), condition);
        return items;
    }

    Inject<ItemConfigModel> itemConfigModel_{this};
};

}  // namespace framework
