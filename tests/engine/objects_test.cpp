// Objects, components, their hooks and their ends.
#include "engine/calls.h"
#include "engine/signal.h"
#include "engine/time.h"
#include "harness.h"

using namespace engine;

namespace {

// The tellers' hooks and Say append here, so one list shows the order of events across several
// objects. It outlives a single test: the fixture empties it, and a test clears it again before
// the stretch it wants to look at.
std::vector<std::string> told;

class Teller : public Component {
public:
    // Stands when the JSON gives no word, which is why some tests expect "teller created".
    std::string word = "teller";
    Ref<Object> friendly;
    Ref<Teller> partner;
    Calls calls;

    static void Describe(auto& type) {
        FIELDS(type, word);
        // friend is a reserved word in C++, so the member cannot carry the key's name as word and
        // partner do; the key is given by hand beside the member's pointer.
        type.Field("friend", &Teller::friendly);
        FIELDS(type, partner, calls);
        // Makes Say reachable by its name in text, as in the call "/A/Inner:Teller.Say(hi)".
        METHODS(type, Say);
    }
    void OnCreated() override { told.push_back(word + " created"); }
    void OnEnabled() override { told.push_back(word + " enabled"); }
    void OnStart() override { told.push_back(word + " started"); }
    void OnDisabled() override { told.push_back(word + " disabled"); }
    void OnDestroyed() override { told.push_back(word + " destroyed"); }
    void Say(std::string what) { told.push_back(word + " says " + what); }
};
const Registered<Teller> teller;

// Its last word is the end of another one.
class Taker : public Component {
public:
    Ref<Object> along;
    static void Describe(auto& type) { FIELDS(type, along); }
    // Destroys another object while the ends of this frame are already being worked off. along is
    // followed without a check, so it must still point at a living object by then.
    void OnDestroyed() override { along->Destroy(); }
};
const Registered<Taker> taker;

class Objects : public GameTest {
protected:
    Objects() { told.clear(); }
};

using Told = std::vector<std::string>;

// The hooks go through the whole file in rounds: created for all active objects, parents before
// children, and then enabled in the same order. Asleep is inactive and appears in neither round.
TEST_F(Objects, AreFinishedWhenTheyAreMade) {
    // A refers to B, which stands later in the text, so references can be resolved only once all
    // objects exist. The same B serves as an object for friend and as its Teller component for
    // partner, by the type of the field.
    const auto top = Load(R"json({"objects": [
        {"name": "A", "Teller": {"word": "a", "friend": "/B", "partner": "B"}, "children": [
            {"name": "Inner", "Teller": {"word": "inner"}},
            {"name": "Asleep", "active": false, "Teller": {"word": "asleep"}}]},
        {"name": "B", "Teller": {"word": "b", "calls": ["/A/Inner:Teller.Say(hi)"]}}
    ]})json");
    EXPECT_EQ(told, (Told{"a created", "inner created", "b created", "a enabled", "inner enabled", "b enabled"}));
    EXPECT_EQ(top->Get<Teller>()->friendly, Object::Find("B"));
    EXPECT_EQ(top->Get<Teller>()->partner->word, "b");
    told.clear();
    // OnStart waits for a frame; loading alone has told created and enabled, but not started.
    Frames();
    EXPECT_EQ(told, (Told{"a started", "inner started", "b started"}));

    told.clear();
    // The first waking makes up for the creation that was put off. Both hooks run inside
    // SetActive, as no frame passes before the check.
    top->Child("Asleep")->SetActive(true);
    EXPECT_EQ(told, (Told{"asleep created", "asleep enabled"}));
    Object::Find("B")->Get<Teller>()->calls.Run();
    EXPECT_EQ(told.back(), "inner says hi");
}

// The Ref is taken by value, so the suspended routine keeps its own and does not depend on a
// variable of the caller.
Routine WakeLater(Ref<Object> asleep) {
    co_await NextFrame{};
    asleep->SetActive(true);
}

TEST_F(Objects, StartBeforeTheyAreSeen) {
    const auto asleep = Load(R"({"objects": [{"name": "A", "active": false, "Teller": {}}]})");
    // The object wakes in the middle of a frame, when the routine goes on, and its start must
    // still come within that same frame. The second frame then adds nothing to the three entries.
    Routines::Start(WakeLater(asleep));
    Frames();
    EXPECT_EQ(told, (Told{"teller created", "teller enabled", "teller started"}));
    Frames();
    EXPECT_EQ(told.size(), 3) << "it starts once";
}

TEST_F(Objects, CopiesPointIntoThemselves) {
    const auto top = Load(R"({"objects": [{"name": "A", "Teller": {"friend": "Inner", "partner": "Inner"},
        "children": [{"name": "Inner", "Teller": {"word": "inner"}}]}]})");
    // References that point inside the copied tree must be turned to the matching parts of the
    // copy. Were they taken over as they are, the clone's friend would be the Inner of the
    // original.
    const auto copy = Object::Copy(*top);
    EXPECT_EQ(copy->Name(), "A(Clone)");
    EXPECT_EQ(copy->Get<Teller>()->friendly, copy->Child("Inner"));
    EXPECT_EQ(copy->Get<Teller>()->partner, copy->Child("Inner")->Get<Teller>());
}

TEST_F(Objects, AreGoneAtOnceButLiveOutTheFrame) {
    const auto top = Load(R"({"objects": [{"name": "A", "Teller": {}, "children": [{"name": "B", "Teller": {"word": "b"}}]}]})");
    // Refs read as null as soon as Destroy is called, so the test keeps a plain pointer to look at
    // the object afterwards. It may be used only until the next frame, in which the object ends.
    Object* const still = top.Get();
    const Ref<Teller> below = top->Child("B")->Get<Teller>();
    still->Destroy();
    EXPECT_FALSE(top);
    EXPECT_FALSE(below);
    EXPECT_THROW(below->Say("x"), NullReference);
    EXPECT_FALSE(Object::Find("A"));
    EXPECT_EQ(still->ChildCount(), 1);
    // Cleared after Destroy, so the list below proves that the farewell hooks run in the frame and
    // not inside Destroy. The whole tree is disabled first and then destroyed, parent before
    // child.
    told.clear();
    Frames();
    EXPECT_EQ(told, (Told{"teller disabled", "b disabled", "teller destroyed", "b destroyed"}));
}

TEST_F(Objects, MayTakeOthersAlong) {
    const auto top = Load(R"({"objects": [{"name": "A", "Taker": {"along": "/B"}}, {"name": "B", "Teller": {}}]})");
    Frames();
    // B gets its end from A's OnDestroyed, when the frame is already ending objects. One frame
    // must finish both, so B may not be left over for the next.
    top->Destroy();
    told.clear();
    Frames();
    EXPECT_EQ(told, (Told{"teller disabled", "teller destroyed"}));
}

TEST_F(Objects, SizesFollowAtOnce) {
    Load(R"({"objects": [{"name": "Screen", "size": [1000, 500], "children": [
        {"name": "Panel", "anchor": "fill", "margins": [10, 20, 30, 40], "children": [
            {"name": "Corner", "anchor": "top right", "at": [-5, -5], "size": [10, 10]}]}]}]})");
    const auto corner = Object::Find("Corner"), panel = Object::Find("Panel"), screen = Object::Find("Screen");
    // The margins count left, bottom, right, top: 1000 - 10 - 30 = 960 and 500 - 20 - 40 = 440.
    // The origin lies in the middle of the screen, so the corner starts from the edges 500 and
    // 250, goes in by the margins 30 and 40 and then by its own 5.
    EXPECT_EQ(panel->Size(), Vector2(960, 440));
    EXPECT_EQ(Vector2(corner->WorldPosition()), Vector2(500 - 30 - 5, 250 - 40 - 5));
    // No frame runs between this and the checks, so sizes and places must be right on the next
    // reading: 800 - 40 = 760 and 400 - 35 = 365.
    screen->SetSize({800, 500});
    EXPECT_EQ(panel->Size().x, 760);
    EXPECT_EQ(corner->WorldPosition().x, 400 - 30 - 5);
    // A scale of 0 along z leaves the matrix without an inverse; the way back from the world must
    // still give plain zeros and not infinities or NaN.
    screen->SetScale({1, 1, 0});  // flat, not broken
    EXPECT_EQ(corner->FromWorld(corner->WorldPosition()), Vector3(0));
}

TEST_F(Objects, FilesTellWhatIsWrongAndGoOn) {
    const auto top = Load(R"({"objects": [
        {"name": "A", "Nobody": {}, "Teller": {"wrod": 1,
            "word": "fine"}},
        {"nmae": 3}, {"name": "C", "Teller": {"friend": "Nowhere"}}]})");
    for (const char* line :
         {"test:2: unknown class Nobody", "test:2: Teller has no field \"wrod\"", "test:4: unknown name \"nmae\"", "test:4: no object \"Nowhere\""})
        ExpectLogged(line);
    EXPECT_EQ(top->Get<Teller>()->word, "fine");
}

// The routines here hold a reference to the steps, so the vector must outlive them.
Routine Two(std::vector<int>& steps) {
    steps.push_back(2);
    co_await NextFrame{};
    steps.push_back(3);
}
Routine One(std::vector<int>& steps) {
    steps.push_back(1);
    // Two runs at once up to its first wait, so 1 and 2 are there before any frame. When it ends,
    // One goes on in the same frame, which gives 3 and 4 together.
    co_await Two(steps);
    steps.push_back(4);
    co_await Seconds{0.1f};
    steps.push_back(5);
    co_await EndOfFrame{};
    steps.push_back(6);
}
// It waits first, so that the exception rises while a frame resumes the routine and not during the
// first call. It then has to reach the routine that awaits this one.
Routine Failing() {
    co_await NextFrame{};
    throw std::runtime_error("oh");
}
Routine Catching(bool& caught) {
    try {
        co_await Failing();
    } catch (const std::runtime_error&) { caught = true; }
}

TEST_F(Objects, RoutinesWait) {
    std::vector<int> steps;
    const auto top = Load(R"({"objects": [{"name": "A", "Teller": {}}]})");
    const RoutineHandle one = top->Get<Teller>()->StartRoutine(One(steps));
    EXPECT_EQ(steps, (std::vector{1, 2}));
    Frames();
    EXPECT_EQ(steps, (std::vector{1, 2, 3, 4}));
    // The test clock makes 30 frames a second, so 0.1 seconds take three frames. After two nothing
    // has changed; the third brings 5, and 6 at its end.
    Frames(2);
    EXPECT_EQ(steps.size(), 4u);
    Frames();
    EXPECT_EQ(steps, (std::vector{1, 2, 3, 4, 5, 6}));
    EXPECT_TRUE(one.Done());

    bool caught = false;
    Routines::Start(Catching(caught));
    Frames(2);
    EXPECT_TRUE(caught);

    steps.clear();
    // A routine started through a component ends with the object. Steps 1 and 2 come at once, then
    // Destroy keeps the rest from running, and the count of 0 shows that the awaited Two is gone
    // too.
    top->Get<Teller>()->StartRoutine(One(steps));
    top->Destroy();
    Frames(5);
    EXPECT_EQ(steps.size(), 2u);
    EXPECT_EQ(Routines::Count(), 0);
}

struct Listener : Tracked {
    int heard = 0;
    Signal<int>* signal = nullptr;
    void Hear(int) { ++heard; }
    // Takes itself off the list while Dispatch is still walking it, which must not disturb the
    // listeners that follow. signal has to be set beforehand.
    void HearAndLeave(int) {
        ++heard;
        signal->Remove<&Listener::HearAndLeave>(this);
    }
};

TEST(Signals, CallWhoStillListens) {
    Signal<int> signal;
    Listener a, b;
    a.signal = &signal;
    signal.Add<&Listener::HearAndLeave>(&a);
    signal.Add<&Listener::Hear>(&b);
    // The same method of the same object a second time does not count twice: b hears 2 after two
    // dispatches, not 4.
    signal.Add<&Listener::Hear>(&b);
    {
        // Dies without removing itself. Dispatch must pass it over, and in the end b alone is
        // counted.
        Listener gone;
        signal.Add<&Listener::Hear>(&gone);
    }
    signal.Dispatch(1);
    signal.Dispatch(1);
    EXPECT_EQ(a.heard, 1);
    EXPECT_EQ(b.heard, 2);
    EXPECT_EQ(signal.Count(), 1u);
}

}  // namespace
