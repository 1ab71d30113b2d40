// The publisher's services over the simulated phone, as the game meets them.
#include "data/models/currency_state.h"
#include "data/store/rewarded_films.h"
#include "engine/levels.h"
#include "harness.h"
#include "platform/ads/locations.h"
#include "platform/ads/videos.h"
#include "platform/phone/simulated_phone.h"
#include "platform/ravix/permissions_wrapper.h"
#include "platform/ravix/publisher_services.h"
#include "platform/ravix/rate_us_service.h"
#include "presentation/sounds/sound_manager.h"

using namespace framework;

namespace {

// Runs the publisher's services for places, videos, events, ratings and permissions inside the
// started game. The constructor waits for the cover page, after which tests fetch services and
// signals from the first context with The(). What the phone offers and how willing it is decide
// the results; calls records what reached the phone, and heard what the game was told, in order.
// Most checks compare these lists, so a changed order of signals counts as a failure.
class Publisher : public GameTest {
protected:
    Publisher() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
        Phone().heard = [this](const std::string& call) { calls.push_back(call); };
    }
    ~Publisher() override { Phone().heard = nullptr; }
    // Looks the service up anew on each call, so after another Start() it gives the one of the new
    // context. The result is not checked, so T must be bound there.
    template <class T>
    static T& The() {
        return *Context::First()->Get<T>();
    }
    static SimulatedPhone& Phone() { return SimulatedPhone::Instance(); }
    std::vector<std::string> calls, heard;
    // The handlers in these tests are registered with the signals under this object. It is
    // declared last and so destroyed first, while heard, which they write to, still exists.
    Tracked listener;
};

using L = ApplicationLocation;

TEST_F(Publisher, IsSetUpAtTheStartAndHasNothingToShow) {
    RunFor(0.2f);
    EXPECT_TRUE(dynamic_cast<QuilmCoreInitializer&>(The<IQuilmCoreInitializer>()).Ready());
    for (const L* place : {L::AppLoaded, L::MoreApps, L::Interstitial}) EXPECT_FALSE(The<ILocationManager>().IsReady(place));
    EXPECT_FALSE(The<IRewardedAds>().IsAdReady());
    // The start has already set the core up, so this second call is met with a message.
    RavixCore::Setup();
    ExpectLogged("was called already in this lifecycle");
}

TEST_F(Publisher, PlacesAreShownOneRequestAtATime) {
    ILocationManager& places = The<ILocationManager>();
    // Makes a listener that notes its word and the place, such as "shown retry", with " not"
    // behind it on failure. It copies this and the word, so it may outlive the call that made it.
    const auto tell = [this](const char* what) {
        return [this, what](const LocationResult& result) {
            heard.push_back(what + std::string(" ") + result.location->Name() + (result.success ? "" : " not"));
        };
    };
    The<LocationLoadedSignal>().Add(&listener, tell("loaded"));
    // One offer of this kind makes 11 places ready, and each is announced by its own signal.
    Phone().Offer("interstitials");
    EXPECT_EQ(heard.size(), 11u);
    heard.clear();
    The<LocationClosedSignal>().Add(&listener, tell("closed"));
    places.Show(L::NameToEvent("retry")).Then(tell("shown"));
    EXPECT_TRUE(places.IsViewVisible());
    RunFor(2.1f);
    EXPECT_FALSE(places.IsViewVisible());
    EXPECT_EQ(heard, (std::vector<std::string>{"shown retry", "closed retry"}));

    // Whoever asks again while the phone is about to refuse gets no for both.
    heard.clear();
    // Stands in for the phone as both its classes and its objects. A method it does not know
    // returns the object itself, so a chain of calls still arrives here; the place claims to be
    // ready and then refuses to show.
    struct Refusing : AndroidSide, AndroidObject {
        AndroidPointer Class(std::string_view) override { return AndroidPointer(AndroidPointer(), this); }
        AndroidValue Run(std::string_view method, const AndroidValues&) override {
            if (method == "isReady") return true;
            if (method == "show") return false;
            return AndroidPointer(AndroidPointer(), this);
        }
    };
    Android::Use(std::make_shared<Refusing>());
    // The new request is made while the first is still failing. The closing is told first, its
    // handler asks again and gets its no, and only then does the first request hear its own.
    // AddOnce keeps this to a single repetition.
    The<LocationClosedSignal>().AddOnce(&listener, [&](const LocationResult& result) { places.Show(result.location).Then(tell("second")); });
    places.Show(L::Interstitial).Then(tell("first"));
    EXPECT_EQ(heard, (std::vector<std::string>{"closed interstitial", "second interstitial not", "first interstitial not"}));
    ExpectLogged("OnShown : location interstitial already ended with other reason.");
    // The refusing side is taken out again, so that later tests do not meet it.
    Android::Use(nullptr);
}

TEST_F(Publisher, AHandleWaitsForItsPlace) {
    // Opens a place and waits for it as long as patience allows; -1 means not at all. A failure is
    // followed by "closed" too, so each round adds two words. The handle is returned because the
    // caller has to hold it.
    const auto ask = [&](float patience) {
        const auto handle = The<ILocationManager>().Get(L::MoreApps);
        handle->Closed().Add(&listener, [&](const LocationResult&) { heard.push_back("closed"); });
        handle->Open([&](const LocationResult& result) { heard.push_back(result.success ? "shown" : "failed"); }, patience);
        return handle;
    };
    const auto impatient = ask(-1);
    EXPECT_EQ(heard, (std::vector<std::string>{"failed", "closed"}));
    const auto patient = ask(3);
    RunFor(1);
    EXPECT_EQ(heard.size(), 2u);
    Phone().Offer("promotion");
    RunFor(0.1f);
    EXPECT_EQ(heard.back(), "shown");
    RunFor(2);
    EXPECT_EQ(heard.back(), "closed");
    // Withdraws the offer, so that this request runs out after 1 and adds "failed" and "closed",
    // which makes six.
    Phone().Offer("promotion", false);
    const auto late = ask(1);
    RunFor(1.1f);
    EXPECT_EQ(heard.size(), 6u);

    // The first opening brings the count from 6 to 8. The second drops the handle inside the
    // handle's own callback, which notes nothing, and the closing that follows is still heard as
    // the ninth word.
    auto dropped = ask(-1);
    dropped->Open([&](const LocationResult&) { dropped = nullptr; }, -1);  // it is all that she wanted to know
    EXPECT_EQ(heard.size(), 9u);
}

TEST_F(Publisher, OneVideoAtATime) {
    IRewardedAds& videos = The<IRewardedAds>();
    The<RewardedAdClosedSignal>().Add(&listener, [&](bool watched) { heard.push_back(watched ? "watched" : "left"); });
    // Without a video the signal tells "left" at once, yet the promise stays open. It is settled
    // by the next video that is watched, together with the request that started that one.
    const Promise<bool> refused = videos.ShowAd();
    EXPECT_TRUE(refused.Pending());
    EXPECT_EQ(heard, std::vector<std::string>{"left"});
    Phone().willing = 1;
    Phone().Offer("rewardedAds");
    videos.ShowAd();
    EXPECT_TRUE(videos.IsAdPlaying());
    RunFor(2.1f);
    EXPECT_EQ(refused.Value(), true);  // all who waited
    // Asking while a video plays makes both promises fail, the first one's too. The video itself
    // runs on, and its end is still told by the signal: that is the last "watched".
    const Promise<bool> first = videos.ShowAd(), second = videos.ShowAd();
    EXPECT_TRUE(first.Failed() && second.Failed());
    RunFor(2.1f);
    EXPECT_EQ(heard, (std::vector<std::string>{"left", "watched", "watched"}));

    // One more, please: it pays when it has been watched, too.
    int paid = 0;
    // The second video is asked for inside the answer of the first. The first must count as
    // finished by then, or both would fail as above. After one length paid is 1 and the next video
    // plays; after another it is 2.
    videos.ShowAd().Then([&](bool watched) {
        paid += watched;
        videos.ShowAd().Then([&](bool more) { paid += more; });
    });
    RunFor(2.1f);
    EXPECT_EQ(paid, 1);
    EXPECT_TRUE(videos.IsAdPlaying());
    RunFor(2.1f);
    EXPECT_EQ(paid, 2);
    EXPECT_TRUE(videos.ShowAd().Pending());
}

TEST_F(Publisher, EventsReachThePhone) {
    IAnalyticsService& analytics = The<IAnalyticsService>();
    // Level 2 reaches the phone as 4, quotes in the name pass unchanged, and the parameters arrive
    // sorted by key, Name before Progress.
    analytics.LogEvent(2, "Scene \"A\"", {{"Progress", int64_t{3}}, {"Name", "Spa"}}, true);
    EXPECT_EQ(calls.back(), R"(logEvent 4 Scene "A" {"Name":"Spa","Progress":3} true false)");
    analytics.EndLogEvent("Scene", {});
    EXPECT_EQ(calls.back(), "endLogEvent Scene {}");
    // This event is not passed on: the last call is still the one before, and a message says which
    // name was held back.
    analytics.LogEvent("ad_impression", {}, false);
    EXPECT_EQ(calls.back(), "endLogEvent Scene {}");
    ExpectLogged("eventName is ad_impression");
    The<ICrashTools>().AddBreadCrumb("here");
    EXPECT_EQ(calls.back(), "addBreadCrumb here");
}

TEST_F(Publisher, AsksForARatingUntilToldNever) {
    IRateUsService& rating = The<IRateUsService>();
    EXPECT_TRUE(rating.ShouldShowRateUs());
    rating.DialogResultEvent(RateUsDialogResult::Later, false, false);
    EXPECT_FALSE(rating.NeverShow());
    rating.Show(true);
    EXPECT_NE(Phone().lastScreen.find("market://details?id=com.glamvine.game"), std::string::npos);
    EXPECT_FALSE(rating.ShouldShowRateUs());  // not twice within minutes
    // Closing with the first flag set means never again, while "Later" left the question open. The
    // new start proves that this was stored; rating belongs to the start before, so the service is
    // looked up again.
    rating.DialogResultEvent(RateUsDialogResult::Close, true, false);
    Start();
    Levels::Load("Start");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    EXPECT_TRUE(The<IRateUsService>().NeverShow());
}

TEST_F(Publisher, KnowsTheAgeFromTheYearOfBirth) {
    // Makes a new provider for each question, so the answer has to come from what is stored and
    // not from a field. The age changes with the calendar, which is why it is compared with itself
    // instead of a number.
    const auto audience = [] { return QuilmAudienceProvider(); };
    EXPECT_EQ(audience().GetAge(), -1);
    audience().SetBirthYear(2015);
    const int age = audience().GetAge();
    EXPECT_EQ(calls.back(), fmt::format("setAge {}", age));
    Settings::Set(QuilmAudienceProvider::PlayerAge, 2015);  // as the age gate stores it
    EXPECT_EQ(audience().GetAge(), age);
}

TEST_F(Publisher, HearsWhatWasAllowed) {
    IAndroidPermissionWrapper& permissions = The<IAndroidPermissionWrapper>();
    EXPECT_FALSE(permissions.IsPermissionGranted("camera"));
    const auto answer = permissions.RequestPermissions({"camera"});
    Phone().willing = 1;
    AndroidPermissionsWrapper::Instance()->RequestPermissions({"camera", "photos"});
    RunFor(1.1f);
    ASSERT_TRUE(answer.Value());
    // The first request named only the camera. Finding the photos in its result shows that the
    // later request, made while it was waiting, settled both.
    EXPECT_TRUE(answer.Value()->IsGranted("photos"));
    EXPECT_TRUE(permissions.IsPermissionGranted("camera"));
}

TEST_F(Publisher, AFilmAskedForTwiceEarnsItsCoinsOnce) {
    Phone().willing = 1;
    Phone().Offer("rewardedAds");
    CurrencyStateModel& purse = The<CurrencyStateModel>();
    const int before = purse.GetCurrencyAmount(CurrenciesType::soft);
    The<RewardedAdResultSignal>().Add(&listener, [&](bool watched, const GameElementData&) { heard.push_back(watched ? "watched" : "no"); });
    // Both requests fall into one film. One is refused straight away, hence "no" before "watched",
    // and the purse grows by 25 and not by 50.
    for (int i = 0; i < 2; ++i) The<RequestRewardedAdsSignal>().Dispatch(GameElementData::CreateCurrency(CurrenciesType::soft, 25));
    RunFor(2.1f);
    EXPECT_EQ(heard, (std::vector<std::string>{"no", "watched"}));
    EXPECT_EQ(purse.GetCurrencyAmount(CurrenciesType::soft), before + 25);
}

// The request is the only one who holds what is on the screen.
TEST_F(Publisher, TheShelfOfOtherGamesOpensAndCloses) {
    Phone().Offer("promotion");
    The<LocationClosedSignal>().Add(&listener, [&](const LocationResult& result) { heard.push_back(result.location->Name()); });
    // The second round works only if closing the first has left the place ready to be opened
    // again. The 2.1 is long enough for the shelf to close by itself.
    for (int i = 0; i < 2; ++i) {
        The<RequestAppShelfSignal>().Dispatch();
        RunFor(2.1f);
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"moreApps", "moreApps"}));
}

TEST_F(Publisher, ItsContentIsShownInQuiet) {
    SoundManager& sounds = The<SoundManager>();
    sounds.PlaySound({"1.01"}, SoundLayer::Main, true);
    ASSERT_TRUE(sounds.IsLayerPlaying(SoundLayer::Main));
    The<PauseGameMusicSignal>().Dispatch(true);
    EXPECT_FALSE(sounds.IsLayerPlaying(SoundLayer::Main));
    // Nobody plays the sound again in between, so the pause itself has to bring it back.
    The<PauseGameMusicSignal>().Dispatch(false);
    EXPECT_TRUE(sounds.IsLayerPlaying(SoundLayer::Main));
}

}  // namespace
