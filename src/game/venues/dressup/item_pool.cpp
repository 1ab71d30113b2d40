#include "game/venues/dressup/item_pool.h"

namespace game {

static const Registered<PoolManager> registered;

void PoolManager::GenerateItems() {
    for (int i = 0; i < 80; ++i) SendItemToPool(templateItem->Make(poolLocation.Get()));
}

Ref<Object> PoolManager::GetItemObject() {
    while (!itemsPool.empty()) {
        const Ref<Object> item = itemsPool.front();
        itemsPool.erase(itemsPool.begin());
        if (item) return item;
    }
    return templateItem->Make();
}

void PoolManager::SendItemToPool(const Ref<Object>& item) {
    item->SetParent(poolLocation.Get());
    item->SetPosition(Vector3(0));
    item->SetScale(1);
    itemsPool.push_back(item);
}

}  // namespace game
