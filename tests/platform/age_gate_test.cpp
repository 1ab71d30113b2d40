// The question how old the player is, on the title page, and what hangs on the answer.
#include "game/platform/age_gate.h"

#include "engine/levels.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/offered/buttons.h"
#include "game/platform/click_views.h"
#include "game/platform/game_centre.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "platform/phone/simulated_phone.h"

using namespace framework;
using namespace game;

namespace {

// Drives the age question on the title page with simulated taps and drags and checks what follows
// from the answer: what is stored, what the phone is told and when the dancers begin. The
// constructor loads the start level, waits until the question is there and keeps it in wheel,
// while calls gathers what the simulated phone reports and Said() searches it. So a test begins
// with the question open and unanswered.
class AgeGate : public GameTest {
protected:
    AgeGate() {
        options.width = 2000;  // the longest phones
        Start();
        Levels::Load("Start");
        Phone().heard = [this](const std::string& call) { calls.push_back(call); };
        EXPECT_TRUE(RunUntil([] { return static_cast<bool>(Object::FindAny<GameAgeGateManagerView>()); }));
        wheel = Object::FindAny<GameAgeGateManagerView>();
        const Ref<Object> curtain = Object::Find("Curtain/Left");
        EXPECT_EQ(curtain->Scale().x, 1);  // no stage shines through behind the question
        EXPECT_TRUE(curtain->LocalRect().Contains(*Canvas::PointOn(*curtain, {1, 300}))) << "nothing is painted beside it";
        RunFor(0.5f);
    }
    // The phone is a shared instance that outlives the fixture, and its callback holds this. Left
    // in place, it would write into a destroyed vector during the next test.
    ~AgeGate() override { Phone().heard = nullptr; }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    // Finds the part anywhere in a call, in everything gathered since the constructor or the last
    // clear. An EXPECT_FALSE therefore says that it has not been sent so far, not merely that it
    // was not sent last.
    bool Said(std::string_view part) const {
        return std::ranges::any_of(calls, [&](const std::string& call) { return call.find(part) != std::string::npos; });
    }
    Ref<GameAgeGateManagerView> wheel;
    static SimulatedPhone& Phone() { return SimulatedPhone::Instance(); }
    std::vector<std::string> calls;
};

TEST_F(AgeGate, TurnsAndStopsAtARow) {
    // -1 stands for no age chosen yet. "Off" can be found until the first turn, and the back key
    // is not taken, so the question cannot be passed that way either.
    EXPECT_EQ(wheel->curAge, -1);
    EXPECT_TRUE(Object::Find("Off"));  // nobody answers by chance
    EXPECT_FALSE(wheel->HandleBackButtonPress());
    const auto stands = [&](int age) { return RunUntil([&] { return wheel->curAge == age; }, 2); };
    Tap("Up");
    EXPECT_TRUE(stands(8));
    EXPECT_FALSE(Object::Find("Off"));
    RunFor(0.5f);
    TapAt(PlaceOf("Cake"));  // the next number grows out of it
    EXPECT_TRUE(stands(9));
    const auto lit = [](const Ref<Object>& candles) { return std::ranges::count_if(candles->Children(), &Object::ActiveSelf); };
    EXPECT_EQ(lit(wheel->years), 9);                // a candle for each year
    EXPECT_EQ(lit(Object::Find("Age_9/Word")), 1);  // and one for each digit
    EXPECT_EQ(lit(Object::Find("Age_10/Word")), 2);
    RunFor(0.5f);
    Tap("Down");
    RunFor(0.5f);
    Tap("Down");
    RunFor(0.5f);
    Tap("Down");
    EXPECT_TRUE(stands(7));
    RunFor(0.5f);
    Drag("Age_7", {0, 120}, 4);  // it runs on
    RunFor(1);
    EXPECT_GT(wheel->curAge, 8);
    // The drag may end at different ages, but the row of the chosen one must rest exactly at 0 and
    // never between two places.
    EXPECT_EQ(Object::Find(fmt::format("Age_{}", wheel->curAge))->Position().y, 0);
    // How many rows a drag runs on is not fixed, so the test expects no certain age. Turning from
    // the low end, a value above 40 proves that the wheel went round, and 20 drags are the limit.
    for (int i = 0; i < 20 && wheel->curAge != 81; ++i) {  // past the youngest come the oldest
        Drag("Rows", {0, -110}, 2);
        RunFor(1);
        if (wheel->curAge > 40) break;
    }
    EXPECT_GT(wheel->curAge, 40);
}

TEST_F(AgeGate, KeepsChildrenFromTheGameService) {
    // The first tap goes from no age to 8, and the other four lead over 9, 10 and 11 to 12. The
    // pause lets one turn finish before the next begins.
    for (int i = 0; i < 5; ++i) {
        Tap("Up");
        RunFor(0.5f);
    }
    // The place is read once beforehand, because the first tap may take the button away. The other
    // two then strike the bare point, and still setAge must be sent just once.
    const Vector2 ok = PlaceOf("Ok");
    for (int i = 0; i < 3; ++i) TapAt(ok);  // an impatient finger
    RunFor(1);
    EXPECT_EQ(std::ranges::count_if(calls, [](const std::string& call) { return call.find("setAge") != std::string::npos; }), 1);
    EXPECT_FALSE(Object::FindAny<GameAgeGateManagerView>());
    EXPECT_EQ(Record().GetInt("GameAgeGateAgeKey"), 12);
    EXPECT_TRUE(Said("setAge 12"));
    EXPECT_TRUE(Said("Age_less_than_or_equal_13"));
    EXPECT_FALSE(Said("signIn"));
    KiwaGcGpgsService::Instance()->ShowAgeGatePopup();  // not again
    EXPECT_FALSE(Object::FindAny<GameAgeGateManagerView>());
    EXPECT_FALSE(Said("signIn"));
    // The limit lies between 12 and 13. With 12 on record the popup neither opens nor signs in,
    // and with 13 the same call goes on to signIn.
    KiwaGcGpgsService::Instance()->SetAgeGateAge(13);
    KiwaGcGpgsService::Instance()->ShowAgeGatePopup();
    EXPECT_TRUE(Said("signIn"));
}

TEST_F(AgeGate, TheTeamGreetsOnceMoreBeforeItDances) {
    // Compares only the beginning of the state's name, so that whichever greeting or dance she
    // picks will do. Time only moves forward, so asking for "hello_" and then "dance_" checks
    // their order as well.
    const auto does = [this](const char* what) {
        return RunUntil([=] { return Object::Find("Team")->Get<DanceTroupe>()->AnimatorOf(1)->State().starts_with(what); }, 12);
    };
    RunFor(10);  // nobody sees a greeting behind the curtain, however long she thinks
    Tap("Up");
    RunFor(0.5f);
    Tap("Ok");
    ASSERT_TRUE(RunUntil([] { return !Object::Find("Curtain"); }));
    RunFor(3);
    EXPECT_TRUE(does("hello_"));
    EXPECT_TRUE(does("dance_"));
}

TEST_F(AgeGate, StartsAreCountedAndClicksAreTold) {
    RunFor(60);
    EXPECT_EQ(CCBehavior::SessionNumber(), 1);
    EXPECT_EQ(CCBehavior::GameDuration(), 1);
    // "Plain" has an event but no key, which is logged on its click. "Three" gets the scene's name
    // in front of its event, and names and values are paired by their index, one call for each
    // pair: a with 1, then b with 2.
    Load(R"({"objects": [{"name": "Plain", "NormalButtonFlurry": {"flurryEvent": "Shelf"}},
        {"name": "Three", "GameButtonFlurryView": {"eventName": "Tab", "needSceneId": true, "parameterNams": ["a", "b"], "parameterValues": ["1", "2"]}}]})");
    Object::FindAny<NormalButtonFlurry>()->OnClick();
    ExpectLogged("flurryKey is empty");
    calls.clear();
    const auto view = Object::FindAny<GameButtonFlurryView>();
    view->SendFlurryData();
    EXPECT_TRUE(Said(R"(Cover_Tab {"a":"1"})") && Said(R"(Cover_Tab {"b":"2"})"));
    // Now one name faces two values, and the view logs the mismatch with the name of its object.
    view->parameterNams.pop_back();
    view->SendFlurryData();
    ExpectLogged("Three Flurry Parameter Count Error !");
}

TEST_F(AgeGate, OtherGamesTakeTurnsOnTheirShelf) {
    Load(R"({"objects": [{"name": "Shelves", "layer": "UI", "Canvas": {"order": 9}, "children": [
        {"name": "Shelf", "size": [100, 100], "RawImage": {}, "KiwaAppShelfFadeDisplay": {}}, {"name": "Empty", "RawImage": {}, "KiwaAppShelfFadeDisplay": {"iconPathPrefix": "none"}}]}]})");
    Frames(2);
    ExpectLogged("icon Textures num is 0");
    const Ref<RawImage> shelf = Object::Find("Shelf")->Get<RawImage>();
    std::set<Texture*> seen;
    float palest = 1;
    // The 900 frames give each picture its turn. The set counts a returning texture once, so 4 is
    // the number of different ones, and palest reaches 0 only if a picture fades out completely.
    for (int i = 0; i < 30 * 30; ++i) {
        seen.insert(shelf->texture.get());
        palest = std::min(palest, shelf->color.a);
        Frames();
    }
    EXPECT_EQ(seen.size(), 4u);
    EXPECT_EQ(palest, 0);
}

}  // namespace
