// Tweens: exact ends, one winner per property, silent ends.
#include "engine/tween.h"

#include "engine/time.h"
#include "harness.h"

using namespace engine;

namespace {

// Stands in for whatever can be coloured or filled. Colour, alpha and fill tweens reach it through
// Tinted, and the tests read the results from its fields.
class Lamp : public Component, public Tinted {
public:
    Color color;
    float level = 0;
    Color Tint() const override { return color; }
    void SetTint(Color to) override { color = to; }
    float Filled() const override { return level; }
    void SetFilled(float to) override { level = to; }
};

class Tweens : public GameTest {
protected:
    // The parent has to be declared first: members are set up in this order, and star needs it.
    Ref<Object> parent = Object::Create("Parent"), star = Object::Create("Star", parent.Get());
};

void ExpectNear(Vector3 is, Vector3 wanted, float by = 1e-3f) {
    EXPECT_LE(glm::length(is - wanted), by) << is.x << " " << is.y << " " << is.z << " instead of " << wanted.x << " " << wanted.y << " " << wanted.z;
}

TEST(Eases, RunFromStartToEnd) {
    for (int number = 0; number <= 40; ++number) {
        const Ease ease = static_cast<Ease>(number);
        // Both ends must be exact, not just near, or tweened values would stop beside their goal.
        EXPECT_EQ(Eased(ease, 0), 0) << number;
        EXPECT_EQ(Eased(ease, 1), 1) << number;
        // Only eases 0, 1 and those from 32 on leave 0.3 as it is; 2 to 31 all have to bend it.
        EXPECT_EQ(Eased(ease, 0.3f) == 0.3f, number < 2 || number > 31) << number;
    }
    EXPECT_FLOAT_EQ(Eased(Ease::OutQuad, 0.5f), 0.75f);
    EXPECT_FLOAT_EQ(Eased(Ease::InOutQuad, 0.25f), 0.125f);
    // Some eases go past the end before they settle, so parts above 1 are right here. OutBounce
    // touches 1 for the first time at 1 / 2.75.
    EXPECT_NEAR(Eased(Ease::OutBack, 0.58f), 1.1f, 1e-3f);
    EXPECT_NEAR(Eased(Ease::OutBounce, 1 / 2.75f), 1, 1e-5f);
    EXPECT_GT(Eased(Ease::OutElastic, 0.15f), 1.3f);
}

TEST_F(Tweens, EndExactlyWhereTheyShould) {
    // Makes world and local places differ. A move to world (7, 2, 4) must end at local ((7 - 5) /
    // 2, 2 / 2, 4 / 2) = (1, 1, 2).
    parent->SetPosition({5, 0, 0});
    parent->SetScale(2);
    Lamp* const lamp = star->Add<Lamp>();
    lamp->color = {1, 0, 0, 1};
    star->MakeRect();
    struct Case {
        const char* name;
        // A function and not a tween, so that each one starts only after the star has been put
        // back and the case before it has ended.
        std::function<Tween()> start;
        std::function<Vector3()> value;
        Vector3 half, end;
    };
    const auto place = [this] { return star->Position(); };
    const auto scale = [this] { return star->Scale(); };
    const auto angles = [this] { return star->Angles(); };
    const Case cases[] = {
        {"MoveLocal",
         [&] {
             return Tween::MoveLocal(star, {1, 2, 3}, 1);
         },
         place,
         {0.5f, 1, 1.5f},
         {1, 2, 3}},
        {"MoveLocalY", [&] { return Tween::MoveLocalY(star, 4, 1); }, place, {0, 2, 0}, {0, 4, 0}},
        {"Move",
         [&] {
             return Tween::Move(star, {7, 2, 4}, 1);
         },
         place,
         {0.5f, 0.5f, 1},
         {1, 1, 2}},
        {"MoveX", [&] { return Tween::MoveX(star, 9, 1); }, place, {1, 0, 0}, {2, 0, 0}},
        {"MoveAnchored",
         [&] {
             return Tween::MoveAnchored(star, {8, 4}, 1);
         },
         place,
         {4, 2, 0},
         {8, 4, 0}},
        {"Scale", [&] { return Tween::Scale(star, 3, 1); }, scale, {2, 2, 2}, {3, 3, 3}},
        {"ScaleX", [&] { return Tween::ScaleX(star, 3, 1); }, scale, {2, 1, 1}, {3, 1, 1}},
        {"TurnLocal",
         [&] {
             // The angle is set before the tween reads it. From 350 to 10 the short way leads over
             // 0, so halfway is 0 and not 180.
             return star->SetAngles({0, 350, 0}), Tween::TurnLocal(star, {0, 10, 90}, 1);
         },
         angles,
         {0, 0, 45},
         {0, 10, 90}},
        {"TurnLocalZ",
         [&] {
             return star->SetAngles({0, 0, 354}), Tween::TurnLocalZ(star, 0, 1);
         },
         angles,
         {0, 0, 357},
         {0, 0, 0}},
        {"TurnBy",
         [&] {
             // The axis need not have length 1, and whole turns count: halfway through 864 degrees
             // is 432, seen as 72, and the end is seen as 144.
             return Tween::TurnBy(star, {0, 0, 2}, 720 + 144, 1);
         },
         angles,
         {0, 0, 72},
         {0, 0, 144}},
        {"Path",
         [&] {
             // Halfway means half the length, x 4, although the middle point lies at 2. The first
             // and last points are doubled, and the path runs from 0 to 8.
             return Tween::MoveLocal(star, Path::Through({{0, 0, 0}, {0, 0, 0}, {2, 0, 0}, {8, 0, 0}, {8, 0, 0}}), 1);
         },
         place,
         {4, 0, 0},
         {8, 0, 0}},
        {"Color",
         [&] {
             return Tween::Color(star, Color{0, 1, 0, 1}, 1);
         },
         [&] { return Vector3(lamp->color.r, lamp->color.g, lamp->color.a); },
         {0.5f, 0.5f, 1},
         {0, 1, 1}},
        {"Alpha",
         [&] { return Tween::Alpha(star, 0, 1); },
         [&] { return Vector3(lamp->color.r, lamp->color.g, lamp->color.a); },
         {0, 1, 0.5f},
         {0, 1, 0}},
        {"Fill", [&] { return Tween::Fill(star, 1, 1); }, [&] { return Vector3(lamp->level); }, {0.5f, 0.5f, 0.5f}, {1, 1, 1}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        // The lamp is not put back: the Alpha case expects the green that the Color case left, so
        // these two must stay in this order.
        star->SetPosition(Vector3(0));
        star->SetRotation(Quaternion(1, 0, 0, 0));
        star->SetScale(1);
        bool done = false;
        one.start().Then([&] { done = true; });
        // Tweens of one second take 30 frames, so this is the middle. The wide tolerance there is
        // for the halfway value; the end is checked more strictly.
        Frames(15);
        ExpectNear(one.value(), one.half, 0.05f);
        EXPECT_FALSE(done);
        Frames(15);
        ExpectNear(one.value(), one.end);
        EXPECT_TRUE(done);
        EXPECT_EQ(Tween::Count(), 0);
    }
}

// Waits as long as the tween runs, then expects the star to be exactly at its goal. Whatever is
// set at that moment must stay, so a tween may not write once more after its end. Ref and seconds
// are taken by value because the routine outlives the call.
Routine HideAfter(Ref<Object> star, float seconds) {
    co_await Seconds{seconds};
    EXPECT_EQ(star->Position(), Vector3(1, 2, 3));
    star->SetPosition({9, 9, 9});
}

TEST_F(Tweens, LeaveAloneWhatIsSetAtTheirEnd) {
    // Includes no time at all and 0.73, which is no whole number of frames, as the two could end
    // in different frames there.
    for (const float seconds : {0.f, 0.1f, 0.3f, 0.73f, 1.f}) {
        star->SetPosition(Vector3(0));
        Routines::Start(HideAfter(star, seconds));
        Tween::MoveLocal(star, {1, 2, 3}, seconds);
        RunFor(seconds + 0.2f);
        EXPECT_EQ(star->Position(), Vector3(9, 9, 9)) << seconds;
    }
}

TEST_F(Tweens, TheNewerOneWinsItsAxes) {
    std::string ended;
    Tween::MoveLocal(star, {10, 10, 10}, 1).Then([&] { ended += "old "; });
    Frames(15);
    // Takes only y away from the older tween, which goes on with x and z.
    Tween::MoveLocalY(star, 0, 0.1f).Then([&] { ended += "new "; });
    Frames(10);
    EXPECT_EQ(star->Position().y, 0);
    EXPECT_GT(star->Position().x, 7);
    Tween::MoveLocal(star, Vector3(-1), 0.1f);
    Frames(20);
    EXPECT_EQ(star->Position(), Vector3(-1));
    // The old tween lost its last axes to the third one and yet tells its end once.
    EXPECT_EQ(ended, "new old ");

    // An endless one that has lost everything is gone; one that waits takes over when it begins.
    Tween::Scale(star, 1.1f, 0.1f).PingPong();
    // Until its half second of waiting is over, the endless one keeps the scale. Then this one
    // takes over and the endless one, left with nothing to move, must vanish by itself, or Count
    // would stay at 1.
    Tween::Scale(star, 3, 0.5f).After(0.5f);
    Frames(10);
    EXPECT_LE(star->Scale().x, 1.11f);
    star->SetScale(2);
    Frames(25);
    EXPECT_EQ(star->Scale().x, 3);
    EXPECT_EQ(Tween::Count(), 0);
}

TEST_F(Tweens, GoThereAndBack) {
    bool done = false;
    float highest = 0;
    Tween::Scale(star, 2, 0.5f).PingPong(3).OnStep([&](float part) { highest = std::max(highest, part); }).Then([&] { done = true; });
    // Three times there and back at 15 frames each way makes 90 frames, so after 89 it must still
    // be running. It ends where it began, at 1.
    Frames(89);
    EXPECT_FALSE(done);
    Frames();
    EXPECT_TRUE(done);
    EXPECT_EQ(star->Scale().x, 1);
    EXPECT_NEAR(highest, 1, 1e-5f);

    std::vector<float> heard;
    Tween::Number(10, 20, 0.1f, [&](float value) { heard.push_back(value); });
    Frames(5);
    // The function hears a value for each of three frames, the last one exact. It hears neither
    // the 10 at the start nor anything in the two frames after the end.
    ASSERT_EQ(heard.size(), 3u);
    EXPECT_NEAR(heard[0], 13.333f, 0.01f);
    EXPECT_EQ(heard[2], 20);
}

TEST_F(Tweens, StandStillWithTheGameUnlessToldOtherwise) {
    Tween::MoveLocalX(star, 1, 0.1f);
    Tween::MoveLocalY(star, 1, 0.1f).InRealTime();
    Time::SetScale(0);
    Frames(5);
    // With time at scale 0 only the tween in real time gets anywhere.
    EXPECT_EQ(star->Position(), Vector3(0, 1, 0));
    Time::SetScale(1);
    // Pauses by object, not by tween. The move has used up none of its three frames, so after
    // Resume it needs all of them: two are not enough, the third arrives.
    Tween::Pause(star);
    Frames(5);
    EXPECT_EQ(star->Position().x, 0);
    Tween::Resume(star);
    Frames(2);
    EXPECT_LT(star->Position().x, 1);
    Frames(1);
    EXPECT_EQ(star->Position().x, 1);
}

TEST_F(Tweens, EndSilentlyWithTheirObject) {
    const Ref<Object> moon = Object::Create("Moon");
    int told = 0;
    const auto tell = [&] { ++told; };
    Tween::Scale(star, 0, 0.1f).Then(tell);
    Tween::Scale(moon, 0, 0.1f).Then(tell);
    // A wait has no object of its own. For ties it to the moon, so that cancelling the moon's
    // tweens ends it too.
    Tween::Wait(0.1f).For(moon).Then(tell);
    const Tween fall = Tween::MoveLocalY(parent, -5, 0.1f).Then(tell);
    EXPECT_TRUE(fall.Running());
    // Three ways to end early: the object is destroyed, all tweens of an object are cancelled, or
    // one is cancelled through its handle. None of them may call what was given to Then.
    star->Destroy();
    Tween::Cancel(moon);
    fall.Cancel();
    EXPECT_FALSE(fall.Running());
    Frames(10);
    EXPECT_EQ(told, 0);
    EXPECT_EQ(Tween::Count(), 0);
    // The star is destroyed by now, and starting a tween on it is an error, not a silent nothing.
    EXPECT_THROW(Tween::Scale(star, 1, 1), NullReference);
}

TEST_F(Tweens, MayBeChangedByWhoTheyTell) {
    // Each end starts many others, and one cancels itself while it tells.
    int ends = 0;
    // Each call starts six tweens without length, whose ends call it again one level deeper, down
    // to depth 4. So the list of tweens grows while it is being worked through. The depth is
    // captured by value, because the call has returned when the tween ends.
    std::function<void(int)> grow = [&](int depth) {
        ++ends;
        for (int i = 0; depth < 4 && i < 6; ++i) Tween::Scale(star, 1, 0).Then([&, depth] { grow(depth + 1); });
    };
    grow(0);
    int id = 0, steps = 0;
    // The function sees id by reference, and it gets its value only when this line is done. That
    // works because the first step comes with a later frame and not inside Number. The -1000 would
    // show that a cancelled tween still told its end.
    id = Tween::Number(0, 1, 1, [&](float) { ++steps, Tween::Cancel(id); }).Then([&] { ends = -1000; }).Id();
    // The exception must end up in the log and may not keep the other tweens from running.
    Tween::Wait(0).Then([] { throw std::runtime_error("oh"); });
    Frames(10);
    ExpectLogged("oh");
    EXPECT_EQ(ends, 1 + 6 + 36 + 216 + 1296);
    EXPECT_EQ(steps, 1);
    EXPECT_EQ(Tween::Count(), 0);
}

TEST_F(Tweens, FollowPaths) {
    const Path bow = Path::Pulled({{0, 0, 0}, {0, 4, 0}, {4, 4, 0}, {4, 0, 0}});
    EXPECT_EQ(bow.At(0), Vector3(0));
    EXPECT_EQ(bow.At(1), Vector3(4, 0, 0));
    // The middle of a cubic Bézier curve is (a + 3b + 3c + d) / 8, here x (3 * 4 + 4) / 8 = 2 and
    // y (12 + 12) / 8 = 3.
    ExpectNear(bow.At(0.5f), {2, 3, 0}, 0.01f);
    const Path walk = Path::Through({{0, 0, 0}, {0, 0, 0}, {1, 0, 3}, {0, 0, 9}, {0, 0, 9}});
    float last = 0;
    for (int i = 1; i <= 20; ++i) {  // an even pace, though the points are not evenly spaced
        const float length = glm::length(walk.At(i / 20.f) - walk.At((i - 1) / 20.f));
        // The first step has none before it and is compared with itself; each later one may differ
        // from its predecessor by a twentieth.
        EXPECT_NEAR(length, i > 1 ? last : length, last * 0.05f);
        last = length;
    }
    // No points, one point, and points that are all the same: paths without length, which must
    // still give a place and not the result of a division by 0.
    for (const auto& points : {std::vector<Vector3>{}, {{1, 1, 1}}, {{1, 1, 1}, {1, 1, 1}, {1, 1, 1}, {1, 1, 1}, {1, 1, 1}}})
        EXPECT_EQ(Path::Through(points).At(0.5f), Vector3(points.empty() ? 0 : 1));
    Tween::MoveLocal(star, Path::Through({{0, 0, 0}, {0, 0, 0}, {5, 0, 0}, {5, 0, 0}}), 1).FacingAhead();
    Frames(15);
    // An angle of 0 looks along z, so walking along x means 90 degrees around y.
    EXPECT_NEAR(star->Angles().y, 90, 1);
}

}  // namespace
