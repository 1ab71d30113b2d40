// Things in the rooms that answer a finger.
#include "game/venues/venue.h"

using namespace game;

namespace {

class Toys : public VenueTest {
protected:
    using VenueTest::VenueTest;

    // The place is compared exactly with rest, so the toy must be set back and not merely come
    // near. The second touch comes 0.1 seconds after the first: a toy that took its place at that
    // moment for its home would end up beside it, which the last check would show.
    void AnswersAndComesToRest(GameSceneID venue, const char* name, const char* sound) {
        SCOPED_TRACE(name);
        Enter(venue);
        const Ref<Object> toy = Object::Find(name);
        ASSERT_TRUE(toy);
        const auto place = [&] { return std::pair(toy->Position(), toy->Angles()); };
        const auto rest = place();
        for (int touch = 0; touch < 2; ++touch) {  // the second one while it still moves
            Tap(name);
            RunFor(0.1f);
            EXPECT_NE(place(), rest);
        }
        const auto context = GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext();
        EXPECT_TRUE(context->Get<SoundManager>()->IsClipPlaying(std::string("Sounds/") + sound, SoundLayer::Main));
        RunFor(1.3f);
        EXPECT_EQ(place(), rest);
    }
};

TEST_F(Toys, AnswerATouchAndComeToRestWhereTheyWere) {
    AnswersAndComesToRest(GameSceneID::Spa, "Duck", "toy_duck");
    AnswersAndComesToRest(GameSceneID::Clinic, "Bear", "toy_bear");
    AnswersAndComesToRest(GameSceneID::HairSalon, "Poodle", "toy_poodle");
}

class ToysOnALongPhone : public Toys {
protected:
    ToysOnALongPhone() : Toys(1707) {}
};

TEST_F(ToysOnALongPhone, AnswerInTheClosetBesideHer) { AnswersAndComesToRest(GameSceneID::Dress, "Crown", "toy_bulbs"); }

class ToysOnATablet : public VenueTest {
protected:
    ToysOnATablet() : VenueTest(1024) {}
};

TEST_F(ToysOnATablet, AreAwayWhereItsButtonsWouldHideThem) {
    Enter(GameSceneID::Dress);
    // With 1707 in place of 1024 the same toy is found, so whether it is there depends on the
    // screen.
    EXPECT_FALSE(Object::Find("Crown"));
}

TEST_F(ToysOnATablet, AnswerDownToTheirPaws) {
    Enter(GameSceneID::CoverPage);
    Ref<Object> cat;  // at first she is in somebody's arms
    ASSERT_TRUE(RunUntil([&] { return (cat = Object::Find("Toys/Cat")) && cat->Scale() == Vector3(1); }));
    // Up is positive, so this lies lower than the cat's own place by 0.4 of its height.
    const Vector2 paws = Canvas::OnScreen(*cat) - Vector2(0, 0.4f * cat->Size().y);
    EXPECT_TRUE(Canvas::TopmostAt(paws)->IsBelow(cat.Get()));
}

}  // namespace
