/*
 * Carries out purchases and hands the result back in a promise. Buy does the core work: it looks
 * up the item, checks costs, restrictions and balance, and only then pays and delivers. BuyPack
 * and BuyUpgrade choose which item id goes through Buy and do their own part only after Success.
 * Delivery is a CollectGameElementsSignal, so the command bound to it changes the player's models.
 */
#include "data/store/store_manager.h"

#include "core/context/main_context.h"

namespace framework {

namespace {

constexpr std::string_view Tag = "StoreManager";

const BindingGroup store{[](MainContext& context) {
    context.Share<RewardItemBoughtSignal>();
    context.Singleton<StoreManager, IStoreManager, StoreManager>().Shared();
}};

}  // namespace

Promise<BuyItemResult> StoreManager::BuyItem(const std::string& itemId, CurrencyType currencyType) {
    return Promise<BuyItemResult>::Of({Buy(itemId, currencyType)});
}

BuyItemResultCode StoreManager::Buy(const std::string& itemId, CurrencyType currencyType) {
    const std::optional<ItemConfigData> item = itemConfigModel_->GetItem(itemId);
    if (!item) return Code::Error;
    if (!ItemConfigModel::HasAnyCosts(*item)) {
        if (currencyType == CurrencyType::AutoDetect) Log::Error("{}: Attempted to purchase an item with no defined costs", Tag);
        return Code::Error;
    }
    // An item with both lists is charged by costs; the alternative ones serve an item whose main
    // list is empty.
    const GameElements& costs = item->costs.empty() ? item->alternativeCosts : item->costs;
    // Restrictions come before the balance, so a player who fails both gets RestrictionsNotMet,
    // and the verifier has by then sent its signal.
    if (!restrictionVerifier_->VerifyRestrictions(item->restrictions)) {
        Log::Info("{}: StoreManager.BuyItemByCostArray - Restrictions not met for item - {}", Tag, itemId);
        return Code::RestrictionsNotMet;
    }
    if (!currencyStateModel_->SufficientCurrency(costs)) {
        Log::Info("{}: StoreManager.BuyItemByCostArray - Insufficient currency for item - {}", Tag, itemId);
        return Code::InsufficientCurrency;
    }
    // No failure is returned from here on, which is why every check has to stand above this line.
    currencyStateModel_->DecreaseCurrency(costs);
    Collect(*item);
    if (item->itemType == ItemType::Reward) rewardItemBoughtSignal_->Dispatch(*item);
    return Code::Success;
}

Promise<BuyItemResult> StoreManager::BuyItemGroup(const std::string& itemGroupId) {
    const std::optional<ItemGroupConfigData> group = itemGroupConfigModel_->GetGroup(itemGroupId);
    if (!group) {
        Log::Error("{}: Attempted to buy a non existing group with id {}", Tag, itemGroupId);
        return Promise<BuyItemResult>::Of({Code::Error});
    }
    // Each group type other than Pack is handled as an upgrade.
    return Promise<BuyItemResult>::Of({group->type == ItemGroupConfigType::Pack ? BuyPack(*group) : BuyUpgrade(*group)});
}

BuyItemResultCode StoreManager::BuyPack(const ItemGroupConfigData& group) {
    if (group.items.empty()) {
        Log::Error("{}: BuyItemPack - Group contains no items", Tag);
        return Code::Error;
    }
    // A pack of one is bought as that item, at its own price. A larger pack is paid for through a
    // separate cost item.
    const bool single = group.items.size() == 1;
    const std::optional<ItemConfigData> price =
        single ? itemConfigModel_->GetItem(group.items.front()) : itemGroupConfigModel_->GetPackCost(group.id);
    if (!single && !price) Log::Error("{}: Cannot find Pack cost - item groups with more than one item require a pack cost item", Tag);
    // Buy charges and also collects the item it is given, so a pack of one is completely delivered
    // here.
    const Code result = price ? Buy(price->id) : Code::Error;
    if (result != Code::Success) {
        if (price) Log::Info("{}: BuyItemPack - Will not collect game elements since buy attempt failed. Result code: {}", Tag, NameOf(result));
        return result;
    }
    // Skipping single packs keeps their item from being collected twice. In a larger pack listing
    // A, B and its cost item, A and B are collected here and the cost item is passed over, as it
    // is a price and not content.
    for (const std::string& id : group.items)
        if (const auto item = itemConfigModel_->GetItem(id); !single && item && item->itemType != ItemType::PackCost) Collect(*item);
    return result;
}

BuyItemResultCode StoreManager::BuyUpgrade(const ItemGroupConfigData& group) {
    // With no item in use the group starts at its first item; otherwise the config model names the
    // successor.
    const std::string current = itemGroupConfigModel_->GetUsedItemId(group);
    const std::string next = !current.empty()       ? itemGroupConfigModel_->GetNextUpgradeItemId(current, group.id)
                             : !group.items.empty() ? group.items.front()
                                                    : "";
    if (next.empty()) {
        Log::Error("{}: Cannot upgrade item since - no upgrade available for item in group {}", Tag, group.id);
        return Code::Error;
    }
    const Code result = Buy(next);
    if (result == Code::Success) {
        // The swap waits for Success, so a failed purchase leaves the old item in use.
        inventoryStateModel_->SetItemUnUsed(current);
        inventoryStateModel_->SetItemInUse(next);
    } else Log::Info("{}: BuyUpgrade - Will not collect item since buy attempt failed. Result code: {}", Tag, NameOf(result));
    return result;
}

// Looks at costs and ownership but not at restrictions, so true does not promise that BuyItem will
// succeed.
bool StoreManager::AnyItemAvailableToBuy(CurrencyType) {
    // A list without entries counts as not payable, so an item without any price is not reported
    // as available.
    const auto payable = [&](const GameElements& costs) { return !costs.empty() && currencyStateModel_->SufficientCurrency(costs); };
    return std::ranges::any_of(itemConfigModel_->GetAllItems(), [&](const ItemConfigData& item) {
        return !inventoryStateModel_->HasItem(item.id) && (payable(item.costs) || payable(item.alternativeCosts));
    });
}

}  // namespace framework
