// Buys items, packs and upgrades for the game's own currencies. Everything has happened when a call returns, and a purchase
// that fails costs nothing.
#pragma once

#include "data/models/item_group_config.h"
#include "data/store/collect_game_elements.h"
#include "data/store/restriction_verifier.h"
#include "engine/promise.h"

namespace framework {

enum class CurrencyType { AutoDetect, VirtualCurrency };
enum class BuyItemResultCode { Success, RestrictionsNotMet, InsufficientCurrency, Error };
struct BuyItemResult {
    // A result that nobody filled in reads as Error and cannot pass for a purchase.
    BuyItemResultCode resultCode = BuyItemResultCode::Error;
};

class IStoreManager {
public:
    virtual ~IStoreManager() = default;
    virtual Promise<BuyItemResult> BuyItem(const std::string& itemId, CurrencyType currencyType) = 0;
    // A pack delivers its contents, while an upgrade buys the next item of the group and puts it
    // in use in place of the current one.
    virtual Promise<BuyItemResult> BuyItemGroup(const std::string& itemGroupId) = 0;
    // Something that the player can pay and does not have.
    virtual bool AnyItemAvailableToBuy(CurrencyType currencyType) = 0;
};

// Sent only for items of type Reward, after payment and after the item went out for collecting.
struct RewardItemBoughtSignal : Signal<const ItemConfigData&> {};

class StoreManager : public Injectable, public IStoreManager {
public:
    Promise<BuyItemResult> BuyItem(const std::string& itemId, CurrencyType currencyType) override;
    Promise<BuyItemResult> BuyItemGroup(const std::string& itemGroupId) override;
    bool AnyItemAvailableToBuy(CurrencyType currencyType) override;

private:
    using Code = BuyItemResultCode;
    // Returns a plain code, so that BuyPack and BuyUpgrade can act on it before BuyItemGroup wraps
    // the final one in a promise. The default argument lets them pass just an id.
    Code Buy(const std::string& itemId, CurrencyType currencyType = CurrencyType::AutoDetect);
    Code BuyPack(const ItemGroupConfigData& group);
    Code BuyUpgrade(const ItemGroupConfigData& group);
    // Wraps the item as a list of one, which is what the signal carries. It checks and charges
    // nothing, so call it only once the payment went through.
    void Collect(const ItemConfigData& item) { collectGameElementsSignal_->Dispatch({ItemConfigModel::ToGameElement(item)}); }

    Inject<ItemConfigModel> itemConfigModel_{this};
    Inject<ItemGroupConfigModel> itemGroupConfigModel_{this};
    Inject<InventoryStateModel> inventoryStateModel_{this};
    Inject<CurrencyStateModel> currencyStateModel_{this};
    Inject<RestrictionVerifier> restrictionVerifier_{this};
    Inject<CollectGameElementsSignal> collectGameElementsSignal_{this};
    Inject<RewardItemBoughtSignal> rewardItemBoughtSignal_{this};
};

}  // namespace framework

NAMES(framework::BuyItemResultCode, Success, RestrictionsNotMet, InsufficientCurrency, Error)
