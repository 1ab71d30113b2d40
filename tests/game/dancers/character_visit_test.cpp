// She comes out of every venue as she went in, whatever was done to her there.
#include "engine/touch.h"
#include "game/dancers/character_shadow.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

struct Visits : VenueTest {
    static Object& She() { return *GamePlayerDressController::Instance()->mCharacterTrans; }
};

TEST_F(Visits, GiveHerBackAsTheyFoundHer) {
    Enter(GameSceneID::MainScene);
    RunFor(1);
    const auto touch = She().Get<CapsuleCollider>();
    const auto shadow = She().Get<GamePlayerShadowController>();
    const float radius = touch->radius, height = touch->height;
    const Vector3 offset = shadow->offsetPos;
    for (const GameSceneID scene : {GameSceneID::Dress, GameSceneID::Photo, GameSceneID::MakeUp, GameSceneID::Home, GameSceneID::HairSalon,
                                    GameSceneID::Restaurant, GameSceneID::Gym, GameSceneID::Dance}) {
        SCOPED_TRACE(GameData::GetSceneName(scene));
        Enter(scene);
        RunFor(1);
        EXPECT_TRUE(She().Get<Animator>()->GetController());
        PressAt(Vector2(Camera::Main()->ToScreen(She().WorldPosition() + Vector3(0, 0.9f * She().Scale().y, 0))));
        Move({70, 5}, 0, 6);
        Release();
        Enter(GameSceneID::MainScene);
        EXPECT_EQ(She().Scale(), Vector3(1));
        EXPECT_NEAR(She().FindBelow("Bip001 L Arm")->Scale().x, 1, 0.001f);  // a cape had hidden it
        EXPECT_EQ(She().Parent()->Position(), Vector3(0));
        EXPECT_EQ(She().Parent()->Angles(), Vector3(0));
        EXPECT_EQ(touch->radius, radius);
        EXPECT_EQ(touch->height, height);
        EXPECT_EQ(shadow->offsetPos, offset);
    }
    ExpectLogged(" 310");  // the studio's pictures say of which kind they are
}

}  // namespace
