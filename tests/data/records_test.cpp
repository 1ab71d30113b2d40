// The player's possessions and progress, and the rules of the store's content, over the database that ships.
#include "data/models/content_config.h"
#include "data/models/event_config.h"
#include "data/models/general_parameters.h"
#include "data/models/item_group_config.h"
#include "data/models/platform_ids.h"
#include "data/models/reward_config.h"
#include "data/models/small_states.h"
#include "data/models/social_state.h"
#include "data/store/restriction_verifier.h"
#include "harness.h"

using namespace framework;

namespace {

constexpr auto Soft = CurrenciesType::soft, Hard = CurrenciesType::hard;

class Records : public GameTest {
protected:
    Records() { Open(); }
    ~Records() override { store.Terminate(); }
    void Open() {
        context.reset();
        store.InitDB();
        context = std::make_unique<Context>();
        context->Value<GameDB>(&store);
        Bind<SyncStatesSignal, SyncConfigsSignal, SyncSharedStateSignal, UpdateCurrencySignal, InsufficientCurrencySignal, CurrencyIncreasingSignal,
             CurrencyDecreasingSignal, RankUpSignal, TopScoreSignal, FirstWinInLevelSignal, SocialProgressUpdatedSignal, SocialImageReadySignal,
             RestrictionsNotMetSignal, EventConcludedSignal, TeamStateUpdatedSignal, CurrencyStateModel, InventoryStateModel, ProgressStateModel,
             SocialStateModel, EventStateModel, RateUsStateModel, TeamStateModel, ItemConfigModel, ItemGroupConfigModel, RankConfigModel,
             RewardConfigModel, RewardItemConfigModel, GeneralParameterConfigModel, AchievementsConfigModel, RestrictionVerifier>();
    }
    // As if the game had been closed and opened.
    void OpenAgain() {
        store.Terminate();
        Open();
    }
    template <class... All>
    void Bind() {
        (context->Singleton<All>(), ...);
    }
    template <class T>
    T& The() {
        return *context->Get<T>();
    }
    template <class T>
    void Put(const std::string& id, const std::string& record) {
        ASSERT_TRUE(store.SaveConfig(T::GetTableName(), id, record));
        The<SyncConfigsSignal>().Dispatch({T::GetTableName()});
    }

    GameDB store;
    std::unique_ptr<Context> context;
    Tracked ear;
};

TEST_F(Records, APurseKnowsWhatItCanPay) {
    std::string heard;
    The<CurrencyIncreasingSignal>().Add(&ear, [&](const GameElementData& amount) { heard += "+" + amount.key; });
    The<CurrencyDecreasingSignal>().Add(&ear, [&](const GameElementData& amount) { heard += "-" + amount.key; });
    The<UpdateCurrencySignal>().Add(&ear, [&](const CurrencyStateData& state) { heard += "=" + std::to_string(state.currencies[0].value); });
    The<InsufficientCurrencySignal>().Add(&ear, [&](const CurrencyStateData&) { heard += "?"; });
    auto& purse = The<CurrencyStateModel>();

    purse.IncreaseCurrency(Soft, 10);
    purse.IncreaseCurrency(Soft, 5);
    EXPECT_EQ(std::exchange(heard, ""), "+soft=10+soft=15");
    EXPECT_TRUE(purse.DecreaseCurrency(Soft, 20));  // saved, though nothing was spent
    EXPECT_EQ(purse.GetCurrencyAmount(Soft), 15);
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(purse.SufficientCurrency({{GameElementType::Currency, "pearls", 1}}));
    EXPECT_EQ(std::exchange(heard, ""), "?");

    const GameElementData ten = GameElementData::CreateCurrency(Soft, 10), five = GameElementData::CreateCurrency(Soft, 5);
    EXPECT_FALSE(purse.SufficientCurrency({ten, ten})) << "a price that names a currency twice wants both";
    EXPECT_TRUE(purse.SufficientCurrency({ten, five}));
    purse.DecreaseCurrency({ten, GameElementData::CreateCurrency(Hard, 1)});
    EXPECT_EQ(heard, "-soft=5");

    OpenAgain();
    EXPECT_EQ(The<CurrencyStateModel>().GetCurrencyAmount(Soft), 5);
}

TEST_F(Records, AmountsAreOnlyChangedByTheirLike) {
    GameElementData coins{GameElementType::Currency, "soft", 5};
    EXPECT_EQ(coins, (GameElementData{GameElementType::Currency, "soft", 9}));
    EXPECT_NE(coins, (GameElementData{GameElementType::Item, "soft", 5}));
    coins += {GameElementType::Currency, "soft", -3};
    ExpectLogged("Value cannot be negative");
    coins -= {GameElementType::Currency, "soft", 6};
    ExpectLogged("Not enough soft of type Currency");
    coins += {GameElementType::Item, "soft", 1};
    ExpectLogged("Tried to modify GameElementData of different types.");
    EXPECT_EQ(coins.value, 5);
    coins -= {GameElementType::Currency, "soft", 5};
    EXPECT_EQ(coins.value, 0);
}

TEST_F(Records, WhatIsOwnedIsCountedAndKept) {
    auto& inventory = The<InventoryStateModel>();
    EXPECT_FALSE(inventory.IncreaseQuantity("no such thing", 1));
    ExpectLogged("Attempted to access non existing item config");
    EXPECT_TRUE(inventory.IncreaseQuantity("glitter_bow", 2));
    inventory.DecreaseQuantity("glitter_bow", 3);
    ExpectLogged("Tried to decrease glitter_bow by 3 when only 2 are available");
    inventory.DecreaseQuantity("glitter_bow", 2);
    EXPECT_TRUE(inventory.HasItem("glitter_bow"));
    EXPECT_EQ(inventory.GetQuantity("glitter_bow"), 0);
    EXPECT_EQ(inventory.GetItem("glitter_bow")->category, "Outfit");
    EXPECT_FALSE(inventory.SetItemInUse("sparkle_shoes"));

    inventory.IncreaseQuantity("stage_lights_1", 1);
    inventory.IncreaseQuantity("stage_lights_2", 1);
    inventory.SetItemInUse("stage_lights_2");
    OpenAgain();
    auto& groups = The<ItemGroupConfigModel>();
    EXPECT_EQ(groups.GetUsedItemId("stage_lights"), "stage_lights_2");
    EXPECT_EQ(groups.GetNextUpgradeItemId("stage_lights_2", "stage_lights"), "stage_lights_3");
    EXPECT_EQ(groups.GetNextUpgradeItemId("stage_lights_3", "stage_lights"), "");
    EXPECT_EQ(groups.GetPackCost("party_pack")->id, "party_pack_price");
    EXPECT_FALSE(groups.GetPackCost("stage_lights"));
    ExpectLogged("Attempted to get cost for an item group type that is not a pack: Upgrades");
}

TEST_F(Records, ConditionsSayWhatIsMissing) {
    GameElements missing;
    The<RestrictionsNotMetSignal>().Add(&ear, [&](const GameElements& unmet) { missing = unmet; });
    auto& verifier = The<RestrictionVerifier>();
    The<CurrencyStateModel>().IncreaseCurrency(Soft, 5);
    The<InventoryStateModel>().IncreaseQuantity("glitter_bow", 1);
    The<ProgressStateModel>().ReportScore(500, false);
    const GameElementData bow = GameElementData::CreateItem("glitter_bow", 1), score = GameElementData::CreateState("topScore", 500);
    EXPECT_TRUE(verifier.VerifyRestrictions({bow, score, GameElementData::CreateCurrency(Soft, 5)}));
    EXPECT_TRUE(missing.empty());
    EXPECT_FALSE(verifier.VerifyRestrictions({bow, GameElementData::CreateCurrency(Soft, 10), score, GameElementData::CreateState("nothing", 0)}));
    ASSERT_EQ(missing.size(), 2);
    EXPECT_EQ(missing[0].key + missing[1].key, "softnothing");
}

TEST_F(Records, RanksAreWonOnceAndNeverLost) {
    std::vector<int> ranks;
    The<RankUpSignal>().Add(&ear, [&](int rank) { ranks.push_back(rank); });
    auto& progress = The<ProgressStateModel>();
    progress.IncreaseXp(100);
    EXPECT_TRUE(ranks.empty()) << "a threshold must be passed";
    progress.IncreaseXp(250);
    progress.IncreaseXp(-300);
    EXPECT_EQ(ranks, std::vector{2});
    EXPECT_EQ(progress.GetRank(), 2);
    EXPECT_TRUE(progress.ReportLevel(4));
    EXPECT_FALSE(progress.ReportLevel(4));
    progress.SetProgress("shows", 3, GameElementType::State);
    progress.IncreaseProgress("shows", 2);
    EXPECT_EQ(progress.GetProgressValue("shows"), 5);
}

TEST_F(Records, ParametersGiveTheDefaultForEverythingOdd) {
    using Parameter = GeneralParameterConfigData;
    Put<Parameter>("half", R"({"id": "half", "type": "float", "value": "1,000.5"})");
    Put<Parameter>("odd", R"({"id": "odd", "type": "int", "value": "12.5"})");
    Put<Parameter>("yes", R"({"id": "yes", "type": "bool", "value": " True "})");
    const auto& parameters = The<GeneralParameterConfigModel>();
    EXPECT_EQ(parameters.GetInt("EnergySystemMaxCharge", 0), 5);
    EXPECT_EQ(parameters.GetFloat("half", 0), 1000.5f);
    EXPECT_EQ(parameters.GetInt("odd", 7), 7);
    EXPECT_TRUE(parameters.GetBool("yes", false));
    EXPECT_EQ(parameters.GetFloat("EnergySystemMaxCharge", 8), 8);
    ExpectLogged("GetFloat: called for id=\"EnergySystemMaxCharge\" that stored as type=int. Returning default value.");
    EXPECT_EQ(parameters.GetString("none", "so"), "so");
    ExpectLogged("GetString: id=\"none\" not found. Returning default value.");
}

TEST_F(Records, OpenAttributesAndTimesReadAsTheyAreWritten) {
    GenericProperties properties;
    EXPECT_FALSE(GenericPropertyListExtensions::GetBoolProperty(properties, "tall"));
    ASSERT_EQ(properties.size(), 1);
    GenericPropertyListExtensions::SetProperty(properties, "tall", true);
    EXPECT_TRUE(GenericPropertyListExtensions::GetBoolProperty(properties, "tall"));
    GenericPropertyListExtensions::SetProperty(properties, "size", PropertyType::Int, "2.5");
    EXPECT_EQ(GenericPropertyListExtensions::GetIntProperty(properties, "size"), 2.5f);

    EXPECT_EQ(DateTime().ToString(), "01/01/0001 00:00:00");
    for (const char* const time : {"02/29/2028 23:59:59", "01/01/0001 00:00:00"}) EXPECT_EQ(DateTime::Parse(time)->ToString(), time);
    EXPECT_EQ(DateTime::Parse("2026-12-23T07:08:09")->ToString(), "12/23/2026 07:08:09");
    for (const char* const broken : {"", "02/30/2026 10:00:00", "12/23/2026 24:00:00", "yesterday"}) EXPECT_FALSE(DateTime::Parse(broken));
    The<RateUsStateModel>().SetLastDisplayed(*DateTime::Parse("12/23/2026 07:08:09"));
    OpenAgain();
    EXPECT_EQ(The<RateUsStateModel>().LastDisplayed().ToString(), "12/23/2026 07:08:09");
}

TEST_F(Records, ALogNeverNamesAChild) {
    auto& social = The<SocialStateModel>();
    social.SetPlayerName("Mia");
    social.SetEmail("mia@home");
    social.SetNetworkUserId(SocialNetwork::PlayServices, "4711");
    EXPECT_FALSE(social.SetNetworkUserId(SocialNetwork::NoNetwork, "0815"));
    EXPECT_FALSE(social.SetProfileImage({"", AssetType::ServerImage, "https://pictures/mia"}));
    ExpectLogged("ProfileImage needs to be of type Image.");
    The<TeamStateModel>().SetPlayerName("Mia");
    store.UpdateSharedState(EventStateData{"spring", 3, 0, "Mia", 0, false});
    OpenAgain();
    EXPECT_EQ(The<SocialStateModel>().GetPlayerName() + The<TeamStateModel>().GetPlayerName(), "MiaMia");
    EXPECT_EQ(The<EventStateModel>().GetEvent("spring")->playerName, "Mia");
    EXPECT_FALSE(store.GetOutdatedData().playerData.empty());
    for (const char* const secret : {"Mia", "mia", "4711"}) EXPECT_FALSE(Logged(secret)) << secret;
}

TEST_F(Records, AnEventEndsOnce) {
    int concluded = 0;
    The<EventConcludedSignal>().Add(&ear, [&](const std::string&) { ++concluded; });
    auto& events = The<EventStateModel>();
    events.SaveEvent({"spring", 3, 0, "", 2, false});
    EXPECT_EQ(events.GetUnConcludedEvents().size(), 1);
    events.SetConcluded("spring");
    events.SetConcluded("spring");
    ExpectLogged("Event is already concluded : spring");
    events.SetConcluded("summer");
    ExpectLogged("Cannot find an event with the specified id : summer");
    EXPECT_EQ(concluded, 1);
    EXPECT_TRUE(events.GetUnConcludedEvents().empty());
    EXPECT_EQ(events.GetPlayerBucket("spring"), 2);
}

// What ships names only things that ship.
TEST_F(Records, ShippedRowsFitTogether) {
    const auto& items = The<ItemConfigModel>();
    const auto check = [&](const GameElements& elements, const std::string& where) {
        for (const GameElementData& element : elements) {
            const bool known = element.type == GameElementType::Item       ? items.GetItem(element.key).has_value()
                               : element.type == GameElementType::Currency ? ValueOf<CurrenciesType>(element.key).has_value()
                                                                           : true;
            EXPECT_TRUE(known) << where << ": " << element.key;
        }
    };
    for (const ItemConfigData& item : items.GetAllItems()) {
        check(item.costs, item.id);
        check(item.alternativeCosts, item.id);
        check(item.restrictions, item.id);
        check({ItemConfigModel::ToGameElement(item)}, item.id);
    }
    for (const ItemGroupConfigData& group : The<ItemGroupConfigModel>().GetAllGroups())
        for (const std::string& item : group.items) EXPECT_TRUE(items.GetItem(item)) << group.id << ": " << item;
    const auto& rewards = The<RewardConfigModel>();
    for (const RewardItemConfigData& item : The<RewardItemConfigModel>().GetAllConfigs()) {
        EXPECT_TRUE(rewards.GetById(item.rewardConfigId)) << item.id;
        check(item.rewards, item.id);
    }
    EXPECT_EQ(The<AchievementsConfigModel>().GetAchievementId("achievement_super_star"), "achievement_super_star");
}

}  // namespace
