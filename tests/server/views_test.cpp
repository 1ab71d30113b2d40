// What screens show of friends, events, energy and the publisher's offers.
#include "data/store/rewarded_films.h"
#include "online.h"
#include "presentation/offered/energy_counter.h"
#include "presentation/offered/event_views.h"
#include "presentation/offered/friend_views.h"
#include "presentation/settings/publishing_buttons.h"
#include "server/connection/player_info.h"

namespace {

class Views : public OnlineGame {
protected:
    Views() {
        Open(R"("syncType": "Off")");
        PingHere();
        Open(R"("syncType": "Off")");
        EXPECT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage" && The<NetworkCheck>().HasInternetConnection(); }));
        The<ServerTime>().Set("2026-05-01T10:00:00Z");
    }
    static Object& Named(std::string_view name) { return *Object::Find(name); }
};

TEST_F(Views, CountEnergyAndNews) {
    Load(R"({"objects": [
        {"name": "Energy", "EnergyCounterView": {"energyCounter": "Amount", "timerCounter": "Wait", "partialEnergyList": ["Some"], "fullEnergyList": ["All"]},
            "children": [{"name": "Amount", "Text": {}}, {"name": "Wait", "Text": {}}, {"name": "Some"}, {"name": "All"}]},
        {"name": "News", "MessagesView": {"messagesType": "All", "newCounter": "Count", "newMessagesArrivedUI": ["Badge"]},
            "children": [{"name": "Count", "Text": {}}, {"name": "Badge"}]}]})");
    const auto says = [](const char* path) { return Object::Find(path)->Get<Text>()->text; };
    EXPECT_EQ(says("Energy/Amount") + says("Energy/Wait"), std::to_string(The<EnergySystemService>().MaxEnergy()) + "Full");
    EXPECT_FALSE(Named("Energy").Child("Some")->ActiveSelf());
    The<EnergySystemService>().ConsumeEnergy(2);
    RunFor(1.1f);
    EXPECT_TRUE(Named("Energy").Child("Some")->ActiveSelf() && !Named("Energy").Child("All")->ActiveSelf());
    EXPECT_TRUE(says("Energy/Wait").find(':') != std::string::npos);

    const Ref<Object> badge = Named("News").Child("Badge");
    EXPECT_FALSE(badge->ActiveSelf());
    Put("event_config", "ball", R"({"id": "ball", "startTime": "2026-04-01T00:00:00Z", "endTime": "2026-04-02T00:00:00Z"})");
    The<EventStateModel>().SaveEvent({"ball", 3, 0, "", 0, false});
    for (const char* const id : {"a", "b"})
        The<GameDB>().UpdateSharedState(
            RequestStateData{id, "4", The<PlayerInfoService>().PlayerId(), "", RequestType::gift, RequestStatus::Sent, {}, ""});
    The<SyncSharedStateSignal>().Dispatch({"request_state"});
    The<EventEndedSignal>().Dispatch("ball");
    EXPECT_TRUE(badge->ActiveSelf());
    EXPECT_EQ(says("News/Count"), "3");
}

struct FriendsMap : Component, IMapImagesDisplayer {
    static void Describe(auto&) {}
    void DisplayImageForLevel(int level, const std::shared_ptr<Texture>& picture) override {
        shown += fmt::format("{}:{} ", level, picture->Width());
    }
    std::string shown;
};
const Registered<FriendsMap> friendsMap;

TEST_F(Views, ShowPicturesFromTheNetwork) {
    for (const int width : {3, 5}) Say(fmt::format("wide{}", width), Texture(width, 2).ToPng());
    const auto picture = [&](int width) { return AssetData{"", AssetType::Image, fmt::format("{}/wide{}", Url(), width)}; };
    EventConfigData gala;
    gala.id = "gala";
    gala.startTime = "2026-04-30T00:00:00Z";
    gala.endTime = "2026-05-04T00:00:00Z";
    gala.assets = {picture(3), picture(5)};
    Put("event_config", "gala", ToJson(gala));
    RelationshipStateData mia;
    mia.id = "4";
    mia.progress.maxLevel = 7;
    mia.image = picture(5);
    The<GameDB>().UpdateSharedState(mia);
    The<SyncSharedStateSignal>().Dispatch({"relationship_state"});
    Load(R"({"objects": [
        {"name": "Gala", "EventAvailableView": {"bannerImage": "Banner", "prizeImage": "Prize"}, "children": [{"name": "Banner", "RawImage": {}}, {"name": "Prize", "RawImage": {}}]},
        {"name": "Friends", "FriendsMap": {}, "SocialMapView": {}}]})");
    const auto shown = [](const char* path) { return Object::Find(path)->Get<RawImage>()->texture; };
    ASSERT_TRUE(RunUntil([&] { return shown("Gala/Banner") && shown("Gala/Prize") && !Named("Friends").Get<FriendsMap>()->shown.empty(); }));
    EXPECT_EQ(shown("Gala/Banner")->Width() * 10 + shown("Gala/Prize")->Width(), 35);
    EXPECT_EQ(Named("Friends").Get<FriendsMap>()->shown, "7:5 ");
}

TEST_F(Views, OfferWhatIsThere) {
    Object::Find("MoreGames")->Destroy();  // the title page has one, too
    const auto looks = [this] {
        return std::ranges::count_if(Lines(), [](const std::string& line) { return line.find("Hiding more apps") != std::string::npos; });
    };
    const auto before = looks();
    Load(R"({"objects": [
        {"name": "More", "Button": {}, "MoreAppsButtonView": {}}, {"name": "Grey", "Button": {}, "MoreAppsButtonView": {"hideIfNotReady": false}},
        {"name": "Film", "Button": {}, "RewardedAdsButtonView": {"key": "soft", "amount": 5}},
        {"name": "Ask", "SendRequestView": {}}]})");
    RunFor(12);
    EXPECT_EQ(looks() - before, 5);
    EXPECT_EQ(Named("More").Get<CanvasGroup>()->alpha, 0);
    EXPECT_FALSE(Named("Grey").Get<Button>()->interactable || Named("Grey").Get<CanvasGroup>());
    EXPECT_FALSE(Object::Find("Ask"));  // nobody to ask
    int asked = 0;
    Tracked ear;
    The<RequestRewardedAdsSignal>().Add(&ear, [&](const GameElementData& reward) { asked = reward.value; });
    Named("Film").Send("OnClick");
    EXPECT_EQ(asked, 5);
}

}  // namespace
