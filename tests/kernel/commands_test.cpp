// What signals of the framework make happen.
#include "data/models/currency_state.h"
#include "data/store/rewarded_films.h"
#include "engine/canvas.h"
#include "engine/levels.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "platform/ads/videos.h"
#include "presentation/modals/shop_view.h"

using namespace framework;

namespace {

class Commands : public GameTest {
protected:
    Commands() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
        RunFor(5);  // the title asks for the age when it has danced a while
    }
    // Gives the bound object itself, not a copy, so what a test changes through it the game sees
    // too. The type must be bound.
    template <class T>
    static T& The() {
        return *Context::First()->Get<T>();
    }
    static int Purse() { return The<CurrencyStateModel>().GetCurrencyAmount(CurrenciesType::soft); }
};

TEST_F(Commands, OnlyWatchedFilmsAreRewarded) {
    // Compared with the purse as found, so the test does not depend on what a new player is given.
    const int before = Purse();
    const GameElementData coins = GameElementData::CreateCurrency(CurrenciesType::soft, 25);
    The<RewardedAdResultSignal>().Dispatch(false, coins);
    EXPECT_EQ(Purse(), before);
    The<RewardedAdResultSignal>().Dispatch(true, coins);
    EXPECT_EQ(Purse(), before + 25);
    int answers = 0;
    Tracked ears;
    // Added after the two results above, so only the answer to the request below is counted.
    The<RewardedAdResultSignal>().Add(&ears, [&](bool, const GameElementData&) { ++answers; });
    The<RequestRewardedAdsSignal>().Dispatch(coins);  // nobody here shows films, but whoever asked is told
    Frames(3);
    EXPECT_EQ(answers, 1);
}

TEST_F(Commands, TheShopSellsForCoins) {
    // Brings the purse to exactly 100 whatever it held: 30 gets 70 more, 130 gets -30. The bow
    // costs 60, which leaves the 40 expected below.
    The<CurrencyStateModel>().IncreaseCurrency(CurrenciesType::soft, 100 - Purse());
    The<ExampleRequestOpenShopSignal>().Dispatch();
    ASSERT_TRUE(RunUntil([] { return Object::FindAny<ShopView>() != nullptr; }));
    RunFor(1);
    const auto buy = [this] {
        for (const Ref<Text>& word : Object::FindAny<ShopView>()->items->AllBelow<Text>())
            if (word->text == "Glitter bow") TapAt(Canvas::OnScreen(*word->object->Parent()->FindBelow("Buy")));
    };
    buy();
    EXPECT_EQ(Purse(), 40);
    EXPECT_TRUE(The<InventoryStateModel>().HasItem("glitter_bow"));
    EXPECT_EQ(Object::FindAny<ShopView>()->purse->text, "40");
    // A second tap must take nothing: she owns the bow, and 40 would not pay for another.
    buy();
    EXPECT_EQ(Purse(), 40);
}

}  // namespace
