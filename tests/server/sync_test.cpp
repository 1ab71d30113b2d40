// The player's data and the game server's, brought together.
#include "data/models/currency_state.h"
#include "data/models/item_config.h"
#include "online.h"
#include "server/sync/model_sync_service.h"

namespace {

using State = ModelSyncService::SyncLoopState;

class Sync : public OnlineGame {
protected:
    Sync() {
        Say("GET /players/", R"({"lastStateUpdate": "2026-05-01T10:00:00Z", "lastConfigUpdate": "2026-05-01T11:00:00Z", "lastSharedStateUpdate": "2026-05-01T12:00:00Z",
            "maxProgress": 7, "gameData": {"text_config": [{"id": "hello", "data": "eyJpZCI6ImhlbGxvIiwidmFsdWUiOiJIaSJ9"}], "item_config": null},
            "playerData": {"currencyState": {"currencies": []}, "settingsState": {}}})");
        Say("POST /players/", R"({"lastStateUpdate": "2026-05-02T10:00:00Z", "serverTime": "2026-05-02T10:00:01Z"})");
        Say("login", R"({"playerId": 12, "token": "secret-token"})");
    }
};

TEST_F(Sync, BringsThePlayersDataBeforeTheGameBegins) {
    Open(R"("syncType": "OnDemand")");
    EXPECT_EQ(The<ModelSyncService>().State(), State::Connected);
    EXPECT_EQ(RXPrefs::GetValue("playerId", "0"), "12");
    EXPECT_EQ(The<GameDB>().LoadSyncInfo("lastConfigUpdate"), "2026-05-01T11:00:00Z");
    EXPECT_EQ(The<ISyncService>().GetMaxProgress(), 7);
    EXPECT_EQ(The<ServerTime>().GetLocalTime().ToString().substr(0, 10), "05/01/2026");
    EXPECT_FALSE(Logged("secret-token"));

    The<ISyncService>().SyncData();
    ASSERT_TRUE(RunUntil([&] { return The<GameDB>().LoadSyncInfo("lastStateUpdate") == "2026-05-02T10:00:00Z"; }));
    The<CurrencyStateModel>().IncreaseCurrency(CurrenciesType::soft, 30);
    The<ISyncService>().SyncData();
    ASSERT_TRUE(RunUntil([&] { return Asked("POST /players/12").size() == 2; }));
    const std::string upload = Asked("POST /players/12").back();
    EXPECT_NE(upload.find("currencyState"), std::string::npos) << upload;
    EXPECT_EQ(upload.find("settingsState"), std::string::npos) << upload;
    ASSERT_TRUE(RunUntil([&] { return The<GameDB>().GetOutdatedData().playerData.empty(); }));
}

TEST_F(Sync, NeverKeepsThePlayerWaiting) {
    HangUp("login");
    Open(R"("syncType": "Continuous", "syncLoopLength": 2)");
    EXPECT_TRUE(The<ModelSyncService>().IsTimeOut());
    Say("login", R"({"playerId": 12, "token": "a"})");
    EXPECT_TRUE(RunUntil([&] { return The<ModelSyncService>().State() == State::Connected; }));
}

TEST_F(Sync, GoesOnAfterTheServersErrors) {
    Open(R"("syncType": "Continuous", "syncLoopLength": 2)");
    ASSERT_EQ(The<ModelSyncService>().State(), State::Connected);
    std::vector<FlowDisconnectReason> reasons;
    Tracked ears;
    The<ConnectionDisconnectedSignal>().Add(&ears, [&](FlowDisconnectReason reason) { reasons.push_back(reason); });
    Say("POST /players/12", "", "RXSTATUS: 401\r\n");  // the token is too old
    ASSERT_TRUE(RunUntil([&] { return The<ModelSyncService>().State() == State::DisconnectedOnHold; }));
    Say("POST /players/12", "{}");
    EXPECT_TRUE(RunUntil([&] { return The<ModelSyncService>().State() == State::Connected; }));
    EXPECT_EQ(Asked("login").size(), 2u);

    Say("POST /players/12", R"({"error":{"message":"User not foundPlayer not found","code":500}})");
    ASSERT_TRUE(RunUntil([&] { return Asked("login?playerId=0").size() == 2; }));  // a new one, as at the very first start
    Say("POST /players/12", "{}");
    ASSERT_TRUE(RunUntil([&] { return The<ModelSyncService>().State() == State::Connected; }));
    Say("POST /players/12", R"({"error":{"message":"https://store","code":17}})");
    ASSERT_TRUE(RunUntil([&] { return The<ModelSyncService>().State() == State::DisconnectedOnHold; }));
    EXPECT_FALSE(RunUntil([&] { return The<ModelSyncService>().State() != State::DisconnectedOnHold; }));  // until the game is updated
    using enum FlowDisconnectReason;
    EXPECT_EQ(reasons, (std::vector{ExpiredToken, ExpiredToken, ClientUpdateStarted}));
}

TEST_F(Sync, AnotherPlayerBeginsWithItsOwn) {
    Open(R"("syncType": "OnDemand")");
    The<CurrencyStateModel>().IncreaseCurrency(CurrenciesType::soft, 98765);
    Say("GET /players/", R"({"playerData": {"socialState": {"playerName": "Mia"}}})");
    Say("login", R"({"playerId": 13, "token": "b"})");
    The<ModelSyncService>().SwitchUserAndRestartFlow("13");
    ASSERT_TRUE(RunUntil([&] { return !Asked("POST /players/13").empty(); }));
    EXPECT_EQ(Asked("POST /players/13").back().find("98765"), std::string::npos);
    EXPECT_EQ(The<CurrencyStateModel>().GetCurrencyAmount(CurrenciesType::soft), 0);
    EXPECT_EQ(The<SocialStateModel>().GetPlayerName(), "Mia");
}

}  // namespace
