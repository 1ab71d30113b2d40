// Rooms are alive when nobody touches anything, and quiet when sounds are.
#include "engine/template.h"
#include "game/venues/venue.h"
#include "presentation/sounds/sound_manager.h"

using namespace game;

namespace {

// Listens to the background sounds of a place and checks when they are silent and when they come
// back. Heard looks through the sound sources below an object, and Sounds reaches the manager
// whose layers can be held.
class SurroundingsOfPlaces : public VenueTest {
protected:
    static bool Heard(const Object& place) {
        return std::ranges::any_of(place.AllBelow<SoundSource>(), [](const Ref<SoundSource>& source) { return source->Playing(); });
    }
    static SoundManager& Sounds() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetMainContext()->Get<SoundManager>();
    }
};

TEST_F(SurroundingsOfPlaces, AreHeardButNotInAPauseNorUnderAShow) {
    Enter(GameSceneID::Restaurant);
    const Ref<Object> cafe = Object::Find("Surroundings");
    ASSERT_TRUE(cafe);
    const auto cups = [&] { return Heard(*cafe); };
    ASSERT_TRUE(RunUntil(cups, 10));

    // The layer is held as long as this object lives; reset lets it go.
    SoundPause pause = Sounds().HoldSoundLayer(SoundLayer::Main);
    Frames(2);
    // RunUntil is turned round here: it must use up its whole limit without hearing a cup.
    EXPECT_FALSE(RunUntil(cups, 10));
    pause.reset();
    Frames(2);
    EXPECT_TRUE(cups());  // goes on

    const Ref<Object> stage = Template::Load("UITemplates/ReplayStage")->Make();
    Frames(2);
    // The stage has sounds of its own, which go on while the cafe is silent.
    EXPECT_TRUE(Heard(*stage));
    EXPECT_FALSE(RunUntil(cups, 10));
    stage->Destroy();
    EXPECT_TRUE(RunUntil(cups, 10));
}

TEST_F(SurroundingsOfPlaces, LetEachMomentEnd) {
    const Ref<Object> place =
        GameTest::Load(R"({"objects": [{"name": "Kitchen", "Surroundings": {"moments": ["Sounds/coffee_machine"], "pause": [0.5, 0.5]}}]})");
    ASSERT_TRUE(RunUntil([&] { return Heard(*place); }));
    const Ref<SoundSource> machine = place->Get<SoundSource>();
    RunFor(machine->clip->Length() - 0.1f);
    // The pause is only 0.5 seconds. Had the next moment cut this one off, the clip would have
    // begun again and its time would be short of 1.5.
    EXPECT_GT(machine->Time(), 1.5f);
}

}  // namespace
