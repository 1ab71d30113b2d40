// Particles: how many there are, where they fly, when they are over.
#include "engine/particles.h"

#include "engine/time.h"
#include "harness.h"

using namespace engine;

namespace {

class ParticlesTest : public GameTest {
protected:
    // Both strings are pasted into the JSON as they are. The fields come without braces, and the
    // object's part must end in a comma because the Particles key follows it.
    Ref<Particles> Make(const std::string& fields, const std::string& object = "") {
        return Load("{\"objects\": [{" + object + "\"Particles\": {" + fields + "}}]}")->Get<Particles>();
    }
};

TEST_F(ParticlesTest, ComeAndGoInTime) {
    struct Case {
        const char* fields;
        int after;  // frames
        size_t count;
        // Playing means the emitter still has its run ahead; alive stays true after that for as
        // long as particles are left.
        bool playing, alive;
    };
    // At 30 frames a second, the looping burst of 3 fires at 0, 0.5 and 1 second; with a life of
    // 0.9 the first three are gone by frame 31, which leaves 6. A steady rate settles at rate
    // times life, 30 * 0.5 = 15, and a warm start has its 10 * 1 from the first frame. 3000 a
    // second would give hundreds in five frames but stops at the most of 40.
    const Case cases[] = {
        {R"("bursts": [[0, 20]], "life": 0.5)", 1, 20, true, true},
        {R"("bursts": [[0, 20], [0.5, 5]], "life": 0.4)", 16, 5, true, true},
        {R"("bursts": [[0, 20]], "life": 0.5)", 31, 0, false, false},
        {R"("bursts": [[0, 20]], "life": 2)", 31, 20, false, true},
        {R"("bursts": [[0, 3]], "life": 0.9, "seconds": 0.5, "loops": true)", 1 + 30, 6, true, true},
        {R"("rate": 30, "life": 0.5)", 25, 15, true, true},
        {R"("rate": 3, "life": 9)", 30, 3, false, true},
        {R"("rate": 3000, "most": 40, "life": 9)", 5, 40, true, true},
        {R"("bursts": [[0, 20]], "delay": 0.5)", 10, 0, true, true},
        {R"("bursts": [[0, 20]], "plays": false)", 10, 0, false, false},
        {R"("rate": 10, "life": 1, "loops": true, "warm": true)", 1, 10, true, true},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.fields);
        const auto particles = Make(one.fields);
        Frames(one.after);
        // In the cases that expect 15 or 10, particles come and go steadily, so a birth or an end
        // may fall on either side of a frame and one more or less is accepted. The other counts
        // must be exact.
        EXPECT_NEAR(static_cast<double>(particles->All().size()), static_cast<double>(one.count), one.count == 15 || one.count == 10 ? 1 : 0);
        EXPECT_EQ(particles->IsPlaying(), one.playing);
        EXPECT_EQ(particles->IsAlive(), one.alive);
        particles->object->Destroy();
        Frames();
    }
}

TEST_F(ParticlesTest, KeepApartOnARing) {
    // Six steps of 60 degrees close the circle. The first lies at 30 degrees, so its y is sin 30 =
    // 0.5, and neighbours on a circle of radius 1 are 2 * sin 30 = 1 apart. Speed 0 keeps them
    // where they were born.
    const auto hearts = Make(R"("bursts": [[0, 6]], "shape": "ring", "area": 1, "apart": 60, "first": 30, "speed": 0)");
    Frames(1);
    const auto& all = hearts->All();
    ASSERT_EQ(all.size(), 6u);
    EXPECT_NEAR(all[0].place.y, 0.5f, 1e-4f);
    for (size_t i = 0; i < 6; ++i) EXPECT_NEAR(glm::distance(all[i].place, all[(i + 1) % 6].place), 1, 1e-4f);

    const auto arch = Make(R"("bursts": [[0, 4]], "shape": "ring", "area": 1, "apart": 60, "speed": 0)");
    Frames(1);
    // Without this the four of the first round would still be in the list, and its first entry
    // would not belong to the second.
    arch->Clear();
    arch->Play();
    Frames(1);
    ASSERT_EQ(arch->All().size(), 4u);
    EXPECT_NEAR(arch->All()[0].place.x, 1, 1e-4f) << "it goes on below where it ended";
}

TEST_F(ParticlesTest, LieWhereTheyFall) {
    const auto roses = Make(R"("bursts": [[0, 20]], "life": 3, "speed": [1, 2], "gravity": 4, "spin": 90, "ground": -0.5)");
    // Even the slowest, at speed 1, is still above its start after a third of a second: about 0.33
    // - 0.22. After 70 frames all would be far below -0.5 if the ground did not hold them, and 75
    // frames are 2.5 seconds, still within the life of 3.
    Frames(10);
    EXPECT_GT(roses->All().front().place.y, 0);
    Frames(60);
    const auto lying = roses->All();
    ASSERT_EQ(lying.size(), 20u);
    Frames(5);
    for (size_t i = 0; i < lying.size(); ++i) {
        // Compared without tolerance: a landed particle is put exactly on the ground. Its spin of
        // 90 must end there as well, so the angle may not change any more.
        EXPECT_EQ(lying[i].place.y, -0.5f);
        EXPECT_EQ(lying[i].place, roses->All()[i].place);
        EXPECT_EQ(lying[i].angle, roses->All()[i].angle);
    }
}

TEST_F(ParticlesTest, ObeyThoseAbove) {
    const auto top = Load(R"({"objects": [{"Particles": {"rate": 30, "life": 0.2, "loops": true}, "children": [
        {"name": "Below", "Particles": {"rate": 30, "life": 0.2, "loops": true}}]}]})");
    const auto above = top->Get<Particles>(), below = top->Child("Below")->Get<Particles>();
    Frames(3);
    // With false it stops alone; without an argument it takes the emitters below along. Those
    // already in the air live on, so Below stays alive.
    above->Stop(false);
    EXPECT_TRUE(below->IsPlaying());
    above->Stop();
    EXPECT_FALSE(below->IsPlaying());
    EXPECT_TRUE(below->IsAlive());
    // Twenty frames would be 0.67 seconds, well over the life of 0.2, but in standing time nothing
    // grows older. At normal speed ten frames are enough.
    Time::SetScale(0);
    Frames(20);
    EXPECT_TRUE(below->IsAlive());
    Time::SetScale(1);
    Frames(10);
    EXPECT_FALSE(below->IsAlive());
    above->Play();
    Frames(2);
    // Clear takes away the particles below as well but leaves the emitters running.
    above->Clear();
    EXPECT_TRUE(below->All().empty());
    EXPECT_TRUE(below->IsPlaying());
    // Switching off and on starts everything afresh, so one frame at 30 a second gives exactly one
    // particle.
    top->SetActive(false);
    top->SetActive(true);
    Frames();
    EXPECT_EQ(below->All().size(), 1u);
}

TEST_F(ParticlesTest, FlyAsTheyAreTold) {
    const auto fountain =
        Make(R"("bursts": [[0, 50]], "life": 9, "speed": 2, "spread": 0, "gravity": 2, "size": 0.5)", R"("scale": 10, "rotation": [0, 0, 90],)");
    // The first frame makes them and the next 30 let them fly for one second. Up in the object's
    // space gives 2 * 1 = 2. Gravity pulls down in the world, which after the turn by 90 degrees
    // is the object's -x, hence -(2 * 1 * 1) / 2 = -1.
    Frames(31);
    for (const auto& one : fountain->All()) {  // in the object's own space
        EXPECT_NEAR(one.place.y, 2, 1e-2f);
        EXPECT_NEAR(one.place.x, -1, 0.1f);
    }
    const Bounds bounds = fountain->WorldBounds();
    // Turned and scaled by 10, the place (-1, 2) becomes (-20, -10) in the world. The bounds reach
    // further out by the particle's size, 0.5 * 10 = 5.
    EXPECT_NEAR(bounds.low.x, -20 - 5, 0.2f);
    EXPECT_NEAR(bounds.low.y, -10 - 5, 1);

    const auto ring = Make(R"("bursts": [[0, 50]], "life": 9, "shape": "ring", "area": 2, "spread": 0, "speed": [1, 3])");
    Frames(30);
    for (const auto& one : ring->All()) {
        // On a ring they fly outward from radius 2. About one second at speeds from 1 to 3 brings
        // them to between 3 and 5, with a little room for the frame steps.
        EXPECT_GE(glm::length(one.place), 2.9f);
        EXPECT_LE(glm::length(one.place), 5.1f);
    }
}

TEST_F(ParticlesTest, LeaveATrail) {
    // 90 a second are three a frame, while the object moves one unit a frame. Births must be
    // spread along the way between two frames, 1/3 apart; all three at the newest place would give
    // gaps of 0, 0 and 1.
    const auto comet = Make(R"("rate": 90, "life": 9, "speed": 0, "staysBehind": true, "loops": true)");
    for (int i = 1; i <= 10; ++i) {
        comet->object->SetPosition({static_cast<float>(i), 0, 0});
        Frames();
    }
    std::vector<float> places;
    for (const auto& one : comet->All()) places.push_back(one.place.x);
    // Sorted because the distances between neighbours along the path matter, not the order in the
    // list.
    std::ranges::sort(places);
    ASSERT_GE(places.size(), 29u);
    for (size_t i = 1; i < places.size(); ++i) EXPECT_NEAR(places[i] - places[i - 1], 1 / 3.f, 0.02f);  // no lumps, no gaps
}

TEST(Courses, RunThroughTheirPoints) {
    const auto curve = FromJson<Curve>("[[0, 1], [0.5, 3], [1, 0]]");
    // Before the first point and after the last the end values hold. In between it runs straight:
    // 0.25 is halfway from 1 to 3, so 2. A bare number is the same everywhere, and a curve without
    // points gives back the second argument.
    EXPECT_EQ(curve.At(-1), 1);
    EXPECT_EQ(curve.At(0.25f), 2);
    EXPECT_EQ(curve.At(2), 0);
    EXPECT_EQ(FromJson<Curve>("4").At(0.3f), 4);
    EXPECT_EQ(Curve().At(0.5f, 7), 7);
    EXPECT_EQ(FromJson<Gradient>(R"([[0, "black"], [1, "white"]])").At(0.5f), (Color{0.5f, 0.5f, 0.5f, 1}));
    // Two points at the same time would leave no single value there, so reading refuses them.
    EXPECT_THROW(FromJson<Curve>("[[1, 1], [1, 2]]"), JsonError);
}

}  // namespace
