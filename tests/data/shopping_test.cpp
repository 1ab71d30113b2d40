// The store in the running game: what is paid, what is given, and in which order.
#include "data/store/store_manager.h"
#include "engine/levels.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace framework;

namespace {

constexpr auto Soft = CurrenciesType::soft, Hard = CurrenciesType::hard;

class Shopping : public GameTest {
protected:
    void SetUp() override {
        Levels::Load("Start");
        ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
        context = GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetMainContext();
    }
    template <class T>
    T& The() {
        return *context->Get<T>();
    }
    BuyItemResultCode Buy(const std::string& item) { return The<IStoreManager>().BuyItem(item, CurrencyType::AutoDetect).Value()->resultCode; }
    BuyItemResultCode BuyGroup(const std::string& group) { return The<IStoreManager>().BuyItemGroup(group).Value()->resultCode; }
    int Coins() { return The<CurrencyStateModel>().GetCurrencyAmount(Soft); }
    int Has(const std::string& item) { return The<InventoryStateModel>().GetQuantity(item); }

    MainContext* context = nullptr;
    Tracked ear;
};

TEST_F(Shopping, PaysOnceAndGetsWhatWasPromised) {
    using enum BuyItemResultCode;
    EXPECT_FALSE(The<IStoreManager>().AnyItemAvailableToBuy(CurrencyType::VirtualCurrency));
    The<CurrencyStateModel>().IncreaseCurrency({GameElementData::CreateCurrency(Soft, 400), GameElementData::CreateCurrency(Hard, 2)});
    EXPECT_TRUE(The<IStoreManager>().AnyItemAvailableToBuy(CurrencyType::VirtualCurrency));

    EXPECT_EQ(BuyGroup("party_pack"), Success);
    EXPECT_EQ(Coins(), 250);
    EXPECT_EQ(Has("sparkle_shoes") + Has("glitter_bow") + Has("party_pack_price"), 2);

    std::string heard;
    The<CollectGameElementsSignal>().Add(&ear, [&](const GameElements& elements) { heard += elements[0].key + " "; });
    The<RewardItemBoughtSignal>().Add(&ear, [&](const ItemConfigData& item) { heard += "reward " + item.id; });
    EXPECT_EQ(Buy("surprise_box"), Success);
    EXPECT_EQ(heard, "surprise_box reward surprise_box");
    EXPECT_EQ(Buy("purse_of_coins"), Success);
    EXPECT_EQ(Coins(), 300);
    EXPECT_EQ(Has("purse_of_coins"), 0) << "it was opened";
    EXPECT_EQ(Buy("purse_of_coins"), InsufficientCurrency);
    EXPECT_EQ(Buy("nothing"), Error);
    EXPECT_EQ(Coins(), 300);
}

TEST_F(Shopping, UpgradesOneStepAtATime) {
    using enum BuyItemResultCode;
    The<CurrencyStateModel>().IncreaseCurrency(Soft, 2000);
    EXPECT_EQ(BuyGroup("stage_lights"), Success);
    EXPECT_EQ(BuyGroup("stage_lights"), Success);
    EXPECT_FALSE(The<InventoryStateModel>().ItemInUse("stage_lights_1"));
    EXPECT_TRUE(The<InventoryStateModel>().ItemInUse("stage_lights_2"));
    EXPECT_EQ(BuyGroup("stage_lights"), RestrictionsNotMet);
    EXPECT_EQ(Coins(), 1650);
    The<ProgressStateModel>().IncreaseXp(301);
    EXPECT_EQ(BuyGroup("stage_lights"), Success);
    EXPECT_EQ(BuyGroup("stage_lights"), Error);
    ExpectLogged("Cannot upgrade item since - no upgrade available for item in group stage_lights");
    EXPECT_EQ(BuyGroup("no such group"), Error);
    ExpectLogged("Attempted to buy a non existing group with id no such group");
}

}  // namespace
