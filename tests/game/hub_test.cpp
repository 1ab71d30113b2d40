// The hub leads a new player to her first dress, and later lets her go where she likes.
#include "engine/camera.h"
#include "engine/levels.h"
#include "game/dance/dance_moves.h"
#include "game/hub/hub_manager.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace game;

namespace {

// Plays the hub as a player would: it starts the game, enters the main scene, taps, and then looks
// at what has opened or been stored. The constructor runs Begin, so a test starts on the cover
// page. Enter goes on from there and returns the manager once both the level and its transition
// are done. Record reaches the stored progress, which the star test sets before Enter so that the
// hub finds it. The test of the moves needs no running game.
class Hub : public GameTest {
protected:
    Hub() { Begin(); }
    void Begin() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
    }
    Ref<GameMainSceneManager> Enter() {
        GameMainController::EnterScene(GameSceneID::MainScene);
        EXPECT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
        return Object::FindAny<GameMainSceneManager>();
    }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    static Ref<SceneEnterBtnControl> Venue(const char* name) { return Object::Find("Venues")->Child(name)->Get<SceneEnterBtnControl>(); }
};

TEST_F(Hub, ANewPlayerIsLedToTheDresses) {
    const auto manager = Enter();
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Finger")); }, 60));
    EXPECT_TRUE(manager->IsOpen());
    // The gym stays shut while the finger points, so the tap on its title further down must leave
    // the current scene as it is.
    EXPECT_FALSE(Venue("Gym")->CanUse());
    manager->SelectCharacter();  // it cannot be closed yet
    EXPECT_TRUE(manager->IsOpen());
    Tap("Gym/title_bg");
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::MainScene);
    // The checks above have counted by now; a build without dresses skips just the visit itself.
    if (!Venue("Dress")->CanUse()) GTEST_SKIP() << "there are no dresses in this build";
    Tap("Dress/title_bg");
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::Dress);
}

TEST_F(Hub, AStarFliesToTheBarAndIsShownOnce) {
    Record().SetGuideIndex(6);
    GameData::Instance().AddCompleteScene(GameSceneID::Spa);
    const auto manager = Enter();
    ASSERT_TRUE(RunUntil([&] { return manager->IsOpen(); }));
    RunFor(4);
    // Four seconds are enough for the star to land. The list of completed scenes is then empty, so
    // a later visit has no star to show.
    EXPECT_TRUE(GameData::Instance().CompleteSceneData.empty());
    EXPECT_TRUE(manager->HandleBackButtonPress());
    EXPECT_FALSE(manager->IsOpen());
    RunFor(1);
    // The point lies 0.8 above the character's origin, so the tap meets her body and not the
    // ground at her feet.
    const Vector3 heart = GamePlayerDressController::Instance()->mCharacterTrans->WorldPosition() + Vector3(0, 0.8f, 0);
    TapAt(Vector2(Camera::Main()->ToScreen(heart)));
    EXPECT_TRUE(manager->IsOpen());
}

TEST_F(Hub, PlayBeginsWithAStoryOnlyOnce) {
    ASSERT_TRUE(RunUntil([] { return !Object::Find("Cover/Picture"); }));
    Tap("Play/Button");
    // The button may not exist yet, so it is looked up before its scale is read. A scale of 1
    // means that it has grown to full size.
    ASSERT_TRUE(RunUntil([] { return Object::Find("Skip") && Object::Find("Skip")->Scale().x == 1; }));
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::CoverPage);
    Tap("Skip");
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::MainScene);
    // Starts the game again within the same test, so what the first round stored decides what Play
    // does now.
    Start();
    Begin();
    ASSERT_TRUE(RunUntil([] { return !Object::Find("Cover/Picture"); }));
    EXPECT_TRUE(Object::Find("Story"));
    Tap("Play/Button");
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::MainScene);
}

TEST(Moves, LastAsLongAsTheirParts) {
    // The file number is the move's index plus one, in two digits: index 0 gives dance_01 and
    // index 13 gives dance_14.
    EXPECT_EQ(DanceMoves::Clips(DanceAnimationType::TypeA, 0, 0), (std::vector<std::string>{"dance_01_2", "dance_01_3", "dance_01_3", "dance_01_4"}));
    EXPECT_EQ(DanceMoves::Clips(DanceAnimationType::TypeB, 13, 5), std::vector<std::string>{"dance_14_2"});
    EXPECT_EQ(DanceMoves::Next(DanceAnimationType::TypeA, 4), DanceAnimationType::TypeB);
    EXPECT_EQ(DanceMoves::Next(DanceAnimationType::TypeB, 11), DanceAnimationType::TypeA);
    EXPECT_EQ(DanceMoves::Next(DanceAnimationType::TypeB, 1), DanceAnimationType::TypeB);
}

}  // namespace
