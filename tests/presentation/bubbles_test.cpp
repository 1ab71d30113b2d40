// Bubbles from the sides close by their time, a tap anywhere, their button or the back key; gestures reach who listens.
#include "engine/levels.h"
#include "engine/touch.h"
#include "harness.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/kit/touch_gestures.h"
#include "presentation/stories/dialog_manager.h"

using namespace framework;

namespace {

// Shows the dialog manager's bubbles on the cover page and ends them in each possible way, then
// sends fingers through the gesture controller. The constructor loads that controller into the
// scene and listens to the manager, noting "ok " for an end by the button and "over " for any
// other. As closed keeps growing, it shows how many bubbles have ended and that none ended twice.
class Bubbles : public GameTest {
protected:
    Bubbles() {
        Levels::Load("Start");
        RunUntil([] { return Levels::Name() == "CoverPage"; });
        dialogs = KiwaDialogManager::Instance();
        Load(R"({"objects": [{"name": "Gestures", "KiwaTouchGestureController": {}}]})");
        dialogs->buttonClickedSignal.Add(dialogs.Get(), [this](bool clicked) { closed += clicked ? "ok " : "over "; });
    }
    Ref<KiwaDialogManager> dialogs;
    std::string closed;
};

TEST_F(Bubbles, SlideInAndWaitForTheirEnd) {
    const Ref<Object> judge = dialogs->judgeDialogRight;
    // After 0.7 the bubble stands in its place with its text fully grown, and by 1.7 the hand has
    // appeared. At 6 in all, its 5 and both moves are over, and it waits outside at 1500.
    const RoutineHandle said = dialogs->ShowAutoCloseDialogAfterMove(judge, 5, "Bravo!", true);
    RunFor(0.7f);
    EXPECT_EQ(judge->Position().x, 370);
    EXPECT_EQ(judge->Child("TxtParent")->Scale(), Vector3(1));
    EXPECT_FALSE(judge->FindBelow("HandTip")->Active());
    RunFor(1);
    EXPECT_TRUE(judge->FindBelow("HandTip")->Active());
    EXPECT_EQ(closed, "");
    RunFor(4.3f);
    EXPECT_EQ(closed, "over ");
    EXPECT_TRUE(said.Done());
    EXPECT_EQ(judge->Position().x, 1500);

    // With 60 the time cannot run out within the test, so only the tap in the corner can have
    // closed it.
    dialogs->ShowAutoCloseDialog(judge, 60, false);
    RunFor(0.5f);
    TapAt({20, 20});
    RunFor(0.4f);
    EXPECT_EQ(closed, "over over ");
    dialogs->ShowAutoCloseDialog(judge, 60, false);
    RunFor(0.5f);
    dialogs->timeCount = 0;  // as the back key does
    RunFor(0.4f);
    EXPECT_EQ(closed, "over over over ");
}

TEST_F(Bubbles, SayWhetherTheirButtonWasPressed) {
    dialogs->EnableOkButton(dialogs->mentorDialogLeft, true);
    dialogs->ShowAutoCloseDialogAfterMove(dialogs->mentorDialogLeft, 60, "Ready?", true);
    RunFor(0.8f);
    // The tap on the button must not count as a tap anywhere as well, or "over " would be heard
    // too.
    Tap("Image_Button");
    RunFor(0.8f);
    EXPECT_EQ(closed, "ok ");
}

TEST_F(Bubbles, GesturesCanBeSwitchedOff) {
    std::string heard;
    const Ref<Object> ear = Object::Find("Gestures");
    KiwaSignals::DownEventSignal.Add(ear.Get(), [&](FingerGesture) { heard += "down "; });
    KiwaSignals::TapGestureSignal.Add(ear.Get(), [&](TapGesture) { heard += "tap "; });
    KiwaSignals::DragGestureSignal.Add(ear.Get(), [&](DragGesture) { heard += "drag "; });
    KiwaSignals::TwoFingerDragGestureSignal.Add(ear.Get(), [&](DragGesture) { heard += "two "; });
    TapAt({300, 300});
    // Reads the text and empties it, so that the next check sees only new gestures.
    EXPECT_EQ(std::exchange(heard, ""), "down tap ");
    PressAt({300, 300}, 0);
    PressAt({400, 300}, 1);
    // Both fingers move 40 further in each step and stay 100 apart, first at 340 and 440, then at
    // 380 and 480. That is one drag of two fingers, and no drag of a single finger may be told
    // beside it.
    for (int i = 0; i < 2; ++i) {
        Touches::Pretend(Touch::Phase::Moved, {340.f + 40 * i, 300}, 0);
        Touches::Pretend(Touch::Phase::Moved, {440.f + 40 * i, 300}, 1);
        Frames();
    }
    EXPECT_TRUE(heard.starts_with("down down two ") && heard.find("drag") == heard.npos) << heard;
    Release(0);
    Release(1);
    // Lifting the fingers may be told as well, so the text is emptied before the gestures are
    // switched off.
    heard.clear();
    KiwaSignals::EnableTouchGestureSignal.Dispatch(false);
    TapAt({300, 300});
    EXPECT_EQ(heard, "");
}

}  // namespace
