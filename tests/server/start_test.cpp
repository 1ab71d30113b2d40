// The game server's say before the game begins, and what testers have.
#include "engine/image.h"
#include "engine/text.h"
#include "game/core/game_data.h"
#include "online.h"
#include "presentation/debug/debug_panel.h"
#include "presentation/debug/test_suite_view.h"
#include "server/connection/server_answer.h"

namespace {

class ServerStart : public OnlineGame {
protected:
    static std::string TextIn(std::string_view name) {
        std::string all;
        if (const Ref<Object> object = Object::Find(name))
            for (const Ref<Text>& text : object->AllBelow<Text>()) all += text->text + "|";
        return all;
    }
};

TEST_F(ServerStart, WaitsForAVersionThatWillDo) {
    Ship("LocalFramework/Vellmor_Application.template.json",
         R"({"template": "Framework/Vellmor_Application", "name": "Application", "GameConnector": {}})");
    Ship("LocalFramework/Config/connection.json", fmt::format(R"({{"server": "{}"}})", Url()));
    Say("version", R"({"error":{"code":17,"title":"Something new","message":"store"}})");
    Start();
    Levels::Load("Start");
    ASSERT_TRUE(RunUntil([] { return TextIn("GenericDialog(Clone)").find("You must update your game") != std::string::npos; }));
    ExpectLogged("Game Root (the bootstrap) is null");  // the dialog comes before anything that could be injected
    RunFor(3);
    EXPECT_EQ(Levels::Name(), "Start");
    EXPECT_NE(TextIn("GenericDialog(Clone)").find("Something new"), std::string::npos);
    Say("version", "{}");
    for (const Ref<Text>& text : Object::Find("GenericDialog(Clone)")->AllBelow<Text>())
        if (text->text == "Retry") TapAt(Canvas::OnScreen(*text->object));
    EXPECT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    EXPECT_TRUE(Logged("HandleGetVersionResponse - no update required"));
}

TEST_F(ServerStart, GivesTestersAPanel) {
    Open(R"("syncType": "Off")");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    RunFor(2);
    Tap("DebugButton");
    const Ref<DebugPanel> panel = Object::FindAny<DebugPanel>();
    ASSERT_TRUE(panel);
    EXPECT_EQ(panel->serverAddress->text, "Server:" + Url());
    const DateTime before = The<ServerTime>().GetLocalTime();
    Tap("Controls/Day");
    EXPECT_GE((The<ServerTime>().GetLocalTime() - before).count(), 86400);
    Tap("Controls/Log");
    Log::Info("{}", std::string(20'000, 'x'));
    Log::Info("over");
    Frames();
    EXPECT_EQ(panel->detailsView->GetBelow<Text>()->text, std::string(14'000, 'x') + "over\n");
    Tap("Controls/Log");
    for (const char* const suite : {"Requests", "Events", "Energy", "Teams", "Publishing", "Social", "Store"}) {
        Tap(std::string("Suites/") + suite);
        RunFor(1);
        const Ref<TestSuiteView> view = Object::FindAny<TestSuiteView>();
        ASSERT_TRUE(view) << suite;
        const auto rows = view->layout->AllBelow<TestCaseView>();
        EXPECT_FALSE(rows.empty()) << suite;
        if (suite == std::string("Energy")) {
            rows.front()->ActButton->clicked.Dispatch();
            EXPECT_EQ(rows.front()->resultImage->color, (Color{0, 1, 0, 1}));
        }
        if (suite == std::string("Events")) {
            rows.front()->ActButton->clicked.Dispatch();
            EXPECT_EQ(rows.front()->details->text, "No Network Connection");
        }
        Tap("DebugTestSuite(Clone)/Box/Close");
        RunFor(1);
    }
}

TEST_F(ServerStart, TakesAnswersApart) {
    const ServerAnswer answer = ServerAnswer::Read(
        R"({"playerId": 5, "runFullSync": true, "sharedData": null, "listStateData": {"event_state": [{"id": 7, "score": 1}, {"score": 2}]},
            "gameData": {"a_config": [{"id": "x", "data": "eyJpZCI6IngifQ=="}, {"id": "y", "data": "text", "c": 1, "d": 2}]}, "playerData": {"s": {"data": "e30="}}})");
    ExpectLogged("a row of event_state has no id and is left out");
    EXPECT_EQ(*answer.Value("playerId") + *answer.Value("runFullSync"), "5true");
    ASSERT_EQ(answer.sharedData.front().rows.size(), 1u);
    EXPECT_EQ(answer.sharedData.front().rows.front().id, "7");
    EXPECT_EQ(answer.gameData.front().rows.front().json, R"({"id":"x"})");
    EXPECT_EQ(answer.gameData.front().rows.back().json, R"({"id": "y", "data": "text", "c": 1, "d": 2})");
    EXPECT_EQ(answer.playerData.front().json, "{}");
    EXPECT_THROW(ServerAnswer::Read("[]"), std::exception);
}

}  // namespace
