// What the framework's smaller services do with the network, the phone and the clock.
#include "online.h"
#include "platform/services/remote_image_service.h"
#include "platform/social/ravix_social.h"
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
    Say("a1", "first");
    Say("a2", "second");
    const auto load = [&](const std::string& address) {
        const auto request = images.getCachedWWW(address);
        EXPECT_TRUE(RunUntil([&] { return request->Done(); }));
        Frames();
        return request->Text();
    };
    for (int i = 0; i < 2; ++i) {
        EXPECT_EQ(load(start + "1"), "first");
        EXPECT_EQ(load(start + "2"), "second");
    }
    EXPECT_EQ(Asked("aaa").size(), 2u);
    load(Url() + "/none");
    load(Url() + "/none");
    EXPECT_EQ(Asked("none").size(), 2u);  // what failed is not kept
    EXPECT_TRUE(images.StorageUrl().ends_with("/pictures"));
    EXPECT_EQ(images.LoadRemoteImage({"", AssetType::String, "words"}), nullptr);
    ExpectLogged("Attempting to loading remote image which is not of ServerImage type");
}

struct Phone : RavixSocial::Implementation {
    bool in = false;
    std::string said;
    void SignIn(bool, std::function<void(bool)> done) override { done(in = true); }
    void SignOut(std::function<void()> done) override { in = false, done(); }
    bool IsSignedIn() const override { return in; }
    void SetPlayerScore(int64_t score, const std::string& board) override { said += board + std::to_string(score) + " "; }
    void ReportProgress(const std::string& id, double progress) override { said += id + std::to_string(static_cast<int>(progress)) + " "; }
    void ShowLeaderboard(const std::string&) override { said += "board "; }
    void ShowAchievements() override { said += "awards "; }
    void ResetAllAchievements() override { said += "reset "; }
};

TEST_F(Services, ThePhonesGameServiceIsTold) {
    ISocialService& social = The<ISocialService>();
    EXPECT_FALSE(social.IsAuthenticated());
    const auto phone = std::make_shared<Phone>();
    RavixSocial::Use(phone);
    std::vector<bool> heard;
    social.onAuthenticateEvent.Add([&](bool signedIn) { heard.push_back(signedIn); });
    social.Authenticate();
    social.SetPlayerScore("top", 7);
    social.ReportProgress("star", 50);
    social.ShowLeaderboard();
    social.ShowAchievements();
    social.ResetAllAchievements();
    EXPECT_EQ(phone->said, "top7 star50 board awards reset ");
    social.SignOut();
    EXPECT_FALSE(social.IsAuthenticated());
    EXPECT_EQ(heard, std::vector{true});
    ExpectLogged("Ravix doesn't support socialId");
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
