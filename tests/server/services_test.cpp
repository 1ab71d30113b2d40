// What the framework's smaller services do with the network, the phone and the clock.
#include "online.h"
#include "platform/analytics.h"
#include "platform/phone/simulated_phone.h"
#include "server/liveops/remote_image_service.h"
#include "server/liveops/social_service.h"
#include "server/sync/model_sync_service.h"

namespace {

class Services : public OnlineGame {
protected:
    Services() { Open(R"("syncType": "Off", "storageBucketId": "pictures")"); }
};

TEST_F(Services, PicturesAreDownloadedOnce) {
    RemoteImageService& images = The<RemoteImageService>();
    const std::string start = Url() + "/" + std::string(90, 'a');
    const std::string first = "\x89PNG first", second = "\xff\xd8\xff second";
    Say("a1", first);
    Say("a2", second);
    const auto load = [&](const std::string& address) {
        const auto request = images.getCachedWWW(address);
        EXPECT_TRUE(RunUntil([&] { return request->Done(); }));
        Frames();
        return request->Text();
    };
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(load(start + "1"), first);
        EXPECT_EQ(load(start + "2"), second);
    }
    EXPECT_EQ(Asked("aaa").size(), 2u);
    Say("login-page", "<html>Welcome to our hotel</html>");
    for (const std::string nothing : {"none", "login-page"}) {
        load(Url() + "/" + nothing);
        load(Url() + "/" + nothing);
        EXPECT_EQ(Asked(nothing).size(), 2u) << "what failed is not kept";
    }
    EXPECT_TRUE(images.StorageUrl().ends_with("/pictures"));
    EXPECT_EQ(images.getCachedWWW("file:///etc/hostname"), nullptr);
    ExpectLogged("is no address in the network");
    EXPECT_EQ(images.LoadRemoteImage({"", AssetType::String, "words"}), nullptr);
    ExpectLogged("Attempting to loading remote image which is not of ServerImage type");
}

TEST_F(Services, ThePhonesGameServiceIsTold) {
    ISocialService& social = The<ISocialService>();
    SimulatedPhone& phone = SimulatedPhone::Instance();
    std::vector<std::string> said;
    phone.heard = [&](const std::string& call) { said.push_back(call); };
    std::vector<bool> heard;
    social.onAuthenticateEvent.Add([&](bool signedIn) { heard.push_back(signedIn); });
    social.Authenticate();
    RunFor(0.2f);
    phone.account = true;
    social.Authenticate();
    RunFor(0.2f);
    EXPECT_EQ(heard, (std::vector{false, true}));
    EXPECT_TRUE(social.IsAuthenticated());
    social.SetPlayerScore("top", 7);
    social.ReportProgress("star", 50);
    social.ShowAchievements();
    for (const char* call : {"setPlayerScore 7 top", "reportProgress star 50", "showAchievements"})
        EXPECT_TRUE(std::ranges::count(said, call)) << call;
    social.SignOut();
    EXPECT_FALSE(social.IsAuthenticated());
    phone.online = false;
    social.ShowLeaderboard();
    EXPECT_EQ(said.back(), "showNoInternetNotice");
    social.SocialId();
    ExpectLogged("Ravix doesn't support socialId");
}

TEST_F(Services, ReportsReachTheGameServer) {
    Say("analytics", "thanks");
    IAnalyticsService& analytics = The<IAnalyticsService>();
    analytics.LevelReport("boss", true, true, true, 1);  // only levels with a number
    analytics.LevelReport("12", true, false, true, 900);
    analytics.ReviveReport("12", true, false, false, true, true, 2, 1);
    ASSERT_TRUE(RunUntil([&] { return Asked("analytics").size() == 2; }));
    std::string reports = Asked("analytics")[0] + Asked("analytics")[1];
    for (const char* part : {R"("platform":"Android","level":12,"win":true,"firstTime":false,"firstWin":true,"score":900})",
                             R"("lifeUsed":false,"nothingUsed":false,"iapBuy":true,"ReviveCounter":2,"popupType":1})"})
        EXPECT_NE(reports.find(part), std::string::npos) << reports;
}

TEST_F(Services, DaysBeginAtSix) {
    ServerTime& time = The<ServerTime>();
    time.Set("2026-05-02T09:00:00Z");
    EXPECT_EQ(time.GetTodayStart(), "2026-05-02T06:00:00Z");
    EXPECT_TRUE(time.IsNewDay("2026-05-01T06:00:00Z"));
    EXPECT_FALSE(time.IsNewDay("2026-05-02T06:00:00Z"));
    time.Set("2026-05-02T06:30:00Z");
    EXPECT_FALSE(time.IsNewDay("2026-05-01T06:00:00Z"));  // an hour of grace
    time.Set("soon");
    ExpectLogged("the server's time cannot be read: soon");
}

TEST_F(Services, ContentIsUploadedOnlyByItsTool) {
    const std::pair<const char*, const char*> names[] = {{"item_group_config", "ItemGroup"}, {"text_config", "Text"}, {"event", "Event"}};
    for (const auto& [table, name] : names) EXPECT_EQ(ModelSyncService::ServerTableName(table), name);
    EXPECT_THROW(ModelSyncService::ServerTableName(""), std::invalid_argument);
    Routines::Start(The<ModelSyncService>().UploadConfig(GeneralParameterConfigData{"a", "int", "1", ""}));
    ExpectLogged("Uploading is only allowed in the upload tool");
}

}  // namespace
