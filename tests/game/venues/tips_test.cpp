// Tips from the side, and the hand that shows the way.
#include "engine/text.h"
#include "game/kit/pointing_hand.h"
#include "game/venues/carry_tip.h"
#include "game/venues/tip_dialog.h"
#include "game/venues/tip_hand.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

// Checks three kinds of help: tips that slide in from the side, the hand that travels or points at
// something, and the hand that carries a venue's first tool. The tests send the words or signals
// and then let time run, comparing places and sizes at chosen moments. Many checks rest on a Ref
// that turns false when its object is gone, so the waits between them matter.
class Tips : public GameTest {
protected:
    Tips() {
        Levels::Load("Start");
        RunUntil([] { return Levels::Name() == "CoverPage"; });
        Load(R"({"objects": [{"name": "Gestures", "KiwaTouchGestureController": {}}]})");
    }
    // Found by name, so the tip before it has to be gone by now. Side 1 is the right one.
    void Tip(const std::string& words, int side) {
        GameMainController::Instance()->ShowTipDialogUI(words, side);
        tip = Object::Find("GameTipDialogTemplate(Clone)");
    }
    Ref<Object> tip;
};

TEST_F(Tips, StayForAWhileOrUntilATap) {
    Tip("Turn her round!", 1);
    const Ref<Object> side = tip->Child("Right"), hand = side->FindBelow("Hand");
    TapAt({20, 20});  // still on its way: it does not listen yet
    RunFor(1);
    EXPECT_EQ(side->Position().x, 0);
    EXPECT_EQ(side->GetBelow<Text>()->text, "Turn her round!");
    EXPECT_FALSE(hand->Active());
    // One second has passed, and at five the hand joins the words. At nine and a half the tip must
    // have left by itself.
    RunFor(4);
    EXPECT_TRUE(hand->Active());
    RunFor(4.5f);
    EXPECT_FALSE(tip);
    Tip("Again!", 0);
    RunFor(1);
    // Now it stands still and listens, so the tap sends it away long before its time.
    TapAt({20, 20});
    RunFor(0.7f);
    EXPECT_FALSE(tip);
    Tip("And again!", 0);
    RunFor(1);
    EXPECT_TRUE(tip->Get<GameTipDialogUIView>()->HandleBackButtonPress());
    RunFor(0.7f);
    EXPECT_FALSE(tip);
}

TEST_F(Tips, TheHandGoesItsWayAndSaysWhenItIsDone) {
    Load(
        R"({"objects": [{"name": "Screen", "Canvas": {}, "children": [{"template": "UITemplates/TipHand", "FeedTipHandView": {"selfIndex": 5, "moveNum": 2}}]}]})");
    const Ref<Object> view = Object::Find("TipHand"), hand = view->Child("Hand");
    int done = 0;
    GameData& data = GameData::Instance();
    // Adds up the numbers it is sent, so 5 means that the view with index 5 has finished once.
    data.feedTipHandFinishedSignal.Add(hand.Get(), [&](int number) { done += number; });
    EXPECT_EQ(view->Scale(), Vector3(0));
    data.showFeedTipHandSignal.Dispatch(4, true, {{0, 0, 0}, {100, 0, 0}});
    // The one before was for index 4, which this view must ignore.
    data.showFeedTipHandSignal.Dispatch(5, true, {{0, 0, 0}, {100, 0, 0}});
    data.showFeedTipHandSignal.Dispatch(5, true, {{9, 9, 0}, {9, 9, 0}});  // one at a time
    RunFor(0.5f);
    EXPECT_NEAR(hand->Position().x, 50, 5);
    // One way takes a second and there are two of them, so after 1.5 seconds the hand is at 50
    // again, on its second way.
    RunFor(1);
    EXPECT_NEAR(hand->Position().x, 50, 5);
    EXPECT_EQ(done, 0);
    RunFor(0.6f);
    EXPECT_EQ(done, 5);
    EXPECT_EQ(view->Scale(), Vector3(0));
    data.showFeedTipHandSignal.Dispatch(5, true, {{0, 0, 0}, {100, 0, 0}});
    // Hiding is not finishing: the sum has to stay at 5.
    data.hideFeedTipHandSignal.Dispatch(5);
    EXPECT_EQ(view->Scale(), Vector3(0));
    RunFor(3);
    EXPECT_EQ(done, 5);
    data.showFeedTipHandSignal.Dispatch(5, true, {{7, 0, 0}});  // nowhere to go
    // With a single point it is done at once, and 5 more make 10.
    EXPECT_EQ(done, 10);
}

TEST_F(Tips, TheHandLiesBesideWhatItPointsAtAndOnTheScreen) {
    Load(
        R"({"objects": [{"name": "Screen", "Canvas": {}, "children": [{"name": "Meant", "size": [0, 0], "children": [{"template": "UITemplates/Hand", "PointingHand": {"reach": 50}}]}]}]})");
    const Ref<Object> here = Object::Find("Meant"), hand = here->Child("Hand"), screen = here->Parent();
    const Vector2 room = screen->Size() / 2.f;
    // The middle of the screen and eight places along its edges and corners, 60 units inside.
    for (const Vector2 side : {Vector2(0, 0), {0, -1}, {1, -1}, {1, 0}, {1, 1}, {0, 1}, {-1, 1}, {-1, 0}, {-1, -1}}) {
        SCOPED_TRACE(std::to_string(side.x) + " " + std::to_string(side.y));
        const Vector2 place = side * (room - 60.f);
        here->SetPosition(Vector3(place, 0));
        RunFor(1);
        EXPECT_NEAR(glm::length(Vector2(hand->Position())), 50, 0.1f);
        // The middle of the hand's picture, which is not its origin: the origin keeps the reach of
        // 50, while the picture must stay clear of the place and 45 units inside the screen.
        const Vector2 middle = screen->FromWorld(hand->ToWorld(Vector3(hand->LocalRect().Center(), 0)));
        EXPECT_GT(glm::distance(middle, place), 100);
        EXPECT_LT(std::abs(middle.x), room.x - 45);
        EXPECT_LT(std::abs(middle.y), room.y - 45);
    }
    // At the end of somebody's words
    const Ref<PointingHand> pointing = hand->Get<PointingHand>();
    pointing->turn = 87;
    pointing->besideWords = true;
    here->SetPosition({room.x - 100, room.y - 130, 0});
    RunFor(1);
    // The hand may lie at most 30 units back over the words that end here.
    EXPECT_GT(screen->FromWorld(hand->ToWorld(Vector3(hand->LocalRect().Center(), 0))).x, here->Position().x - 30) << "it hides them";
}

TEST_F(VenueTest, AHandCarriesTheFirstToolUntilThePlayerDoes) {
    for (const GameSceneID venue : {GameSceneID::Restaurant, GameSceneID::Clinic, GameSceneID::Spa}) {
        SCOPED_TRACE(GameData::GetSceneName(venue));
        Enter(venue);
        const Ref<CarryTip> tip = Object::FindAny<CarryTip>();
        ASSERT_TRUE(tip);
        const auto shows = [&] { return tip->object->Scale().x == 1; };
        ASSERT_TRUE(RunUntil(shows, 4));
        // While the hand carries the tool, the one on the tray is made invisible.
        const auto isThere = [&] { return tip->tool->Get<CanvasGroup>()->alpha > 0; };
        EXPECT_TRUE(isThere());
        EXPECT_TRUE(RunUntil([&] { return !isThere(); }, 4));  // the hand has it
        // Measured before the first touch, for the way the player takes later.
        const Vector2 tool = Canvas::OnScreen(*tip->tool), way = Canvas::OnScreen(*tip->goal) - tool;
        TapAt(tool);
        // A touch hides the hand at once and gives the tool back. As the tap leads to nothing, the
        // hand returns within a second.
        EXPECT_FALSE(shows());
        EXPECT_TRUE(isThere());
        ASSERT_TRUE(RunUntil(shows, 1));  // a tap alone does nothing here
        PressAt(tool);
        Move(way * Canvas::Height / static_cast<float>(Screen::Height()), 0, 10);
        Release();
        // Once the player has carried the tool to its goal, the tip is gone for good.
        EXPECT_FALSE(tip);
    }
}

}  // namespace
