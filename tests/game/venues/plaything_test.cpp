// Things in the rooms that answer a finger.
#include "game/venues/venue.h"

using namespace game;

namespace {

TEST_F(VenueTest, AToyAnswersATouchAndComesToRestWhereItWas) {
    const std::tuple<GameSceneID, const char*, const char*> toys[] = {{GameSceneID::Dress, "Balloons", "toy_balloon"},
                                                                      {GameSceneID::Spa, "Duck", "toy_duck"},
                                                                      {GameSceneID::Clinic, "Bear", "toy_bear"},
                                                                      {GameSceneID::HairSalon, "Poodle", "toy_poodle"}};
    for (const auto& [venue, name, sound] : toys) {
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
}

class ToysOnATablet : public VenueTest {
protected:
    ToysOnATablet() : VenueTest(1024) {}
};

TEST_F(ToysOnATablet, AreAwayWhereItsButtonsWouldHideThem) {
    Enter(GameSceneID::Dress);
    EXPECT_FALSE(Object::Find("Balloons"));
}

TEST_F(ToysOnATablet, AnswerDownToTheirPaws) {
    Enter(GameSceneID::CoverPage);
    const Ref<Object> cat = Object::Find("Toys/Cat");
    const Vector2 paws = Canvas::OnScreen(*cat) - Vector2(0, 0.4f * cat->Size().y);
    EXPECT_TRUE(Canvas::TopmostAt(paws)->IsBelow(cat.Get()));
}

}  // namespace
