// Her own room: what the player chooses for her face and her name is on her at once, and still there after the next start.
#include "engine/levels.h"
#include "engine/window.h"
#include "game/dancers/role_data.h"
#include "game/kit/main_controller.h"
#include "game/venues/home/home_scene.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace game;

namespace {

// Plays her room from a fresh start, with the constructor going by way of the cover page into
// Home, so a test body begins once the transition is over. Choices are made by tapping and then
// read from her dress status, from RoleData and from the texts on the screen. Calling Start and
// then Enter again begins a new run, which separates what was really kept from what was only in
// memory.
class Home : public GameTest {
protected:
    Home() { Enter(); }
    void Enter() {
        Levels::Load("Start");
        // The Start level goes on to the cover page by itself. The controller is asked for first
        // because the next scene is entered through it.
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        RunFor(0.5f);
        GameMainController::EnterScene(GameSceneID::Home);
        EXPECT_TRUE(RunUntil([] { return Levels::Name() == "Home" && GameMainController::Instance()->SceneTranstionFinished(); }));
        RunFor(0.5f);
    }
    // Looked up anew at each call, so it gives the right controller after a restart, too.
    static Ref<GameCharacterController> She() { return GamePlayerDressController::Instance()->mCharacterController; }
    void Open(int tab) {
        // The tab is a child index counted from zero: 4 opens the fifth.
        TapAt(Canvas::OnScreen(*Object::Find("CategoryGrideParent")->Child(tab)));
        Frames(2);
    }
    void Type(std::string_view letters) {
        for (const char letter : letters) {
            // The event starts zeroed, so the one letter put into it is followed by an end of
            // string. This holds for single-byte letters only; a longer UTF-8 character would be
            // split over several events.
            SDL_Event event{};
            event.type = SDL_TEXTINPUT;
            event.text.text[0] = letter;
            Window::Pretend(event);
            Frames();
        }
    }
};

TEST_F(Home, HerFaceAndNameStay) {
    EXPECT_EQ(Object::Find("Next")->Scale().x, 0);
    EXPECT_TRUE(She()->GetDressupStatusRef(AssetCategoryType::Dressup_Tutus));
    Tap("eyecolor_004_1");
    RunFor(0.5f);
    EXPECT_TRUE(She()->GetDressupStatusRef(AssetCategoryType::Dressup_Tutus));  // her clothes have nothing to do with it
    EXPECT_EQ(She()->GetDressupStatusRef(AssetCategoryType::Makeup_Eyecolor)->targetAssetId(), "eyecolor_004_1");
    Open(4);
    Tap("eye_05");
    // eye_05 has index 4, the same 4 that RoleData gives after the restart, so shape 22 must be
    // fully on.
    EXPECT_EQ(She()->GetDressupStatusRef(AssetCategoryType::Basic_Head)->targetSMRs.front()->Shape(18 + 4), 100);
    Tap("eye_05");  // it stays hers
    EXPECT_TRUE(Object::Find("eye_05")->FindBelow("Chosen")->Active());
    EXPECT_FALSE(Object::Find("eye_01")->FindBelow("Chosen")->Active());

    Tap("Screen/Name");
    RunFor(0.6f);
    Tap("Field");
    // More letters than the twelve that are kept, and wide ones, so that the single line on the
    // sign is tested at its tightest.
    Type("WWWWWWWWWWWWWWWW");
    const std::string name = GameData::Instance().curCharacterName;  // the letters came where she tapped
    EXPECT_EQ(name.size(), 12u);
    Tap("Ok");
    RunFor(0.6f);
    const Ref<Text> sign = Object::Find("Name/Word")->Get<Text>();
    EXPECT_EQ(sign->text, name);
    // One box for all twelve letters means that they were not broken over two lines.
    EXPECT_EQ(sign->Boxes(0, 12).size(), 1u) << "a long name stands on one line, too";
    Tap("Next");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene"; }));

    Start();
    Enter();
    EXPECT_EQ(RoleData::Instance().DesignFace(DesignFaceStep::Eye), 4);
    EXPECT_EQ(She()->GetDressupStatusRef(AssetCategoryType::Makeup_Eyecolor)->targetAssetId(), "eyecolor_004_1");
    EXPECT_EQ(Object::Find("Name/Word")->Get<Text>()->text, name);
}

TEST_F(Home, AColourIsTriedOnAndTakenBack) {
    // Makes the JSON of one button. Doubled braces come out of fmt as single ones, and {0} puts
    // the name in twice. The two buttons stand 200 apart and are 50 wide, so a tap meets just one.
    const auto colour = [](const char* name) {
        return fmt::format(
            R"({{"name": "{0}", "at": [{1}, 0], "size": [50, 50], "Image": {{}}, "ChangeSkin": {{"selfName": "{0}", "enableUnSelect": true, "selectEffectObj": "Mark"}}, "children": [{{"name": "Mark"}}]}})",
            name, name == std::string("one") ? -100 : 100);
    };
    Load(R"({"objects": [{"name": "Colours", "layer": "UI", "Canvas": {"order": 9}, "children": [)" + colour("one") + "," + colour("two") + "]}]}");
    std::vector<std::string> told;
    GameData::Instance().ChangeSkinOtherSignal.Add(She().Get(), [&](DesignFaceStep, const std::string& name, int) { told.push_back(name); });
    for (const char* const name : {"one", "two", "two"}) Tap(name);
    // The second tap on the same colour takes it back, and listeners hear this as the name with
    // "unSelect" added: "two" becomes "twounSelect".
    EXPECT_EQ(told, (std::vector<std::string>{"one", "two", "twounSelect"}));
    EXPECT_FALSE(Object::Find("one/Mark") || Object::Find("two/Mark"));
    EXPECT_EQ(std::ranges::count(RoleData::Instance().designFaceDataList, "two"), 0);
    // With nothing left chosen, the way on stays hidden as it was at the beginning.
    EXPECT_EQ(Object::Find("Next")->Scale().x, 0);
}

TEST_F(Home, HerHandsAreEmptyAndAChoiceLeavesHerWhereSheIs) {
    // They are put on before she goes out and in again, as it is the arrival in the room that has
    // to deal with them.
    She()->RequestNewClothByDesign("pom_poms_001_1", false);
    GameMainController::EnterScene(GameSceneID::MainScene);
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    GameMainController::EnterScene(GameSceneID::Home);
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Home" && GameMainController::Instance()->SceneTranstionFinished(); }));
    // She still wears them here: the status is there and only the object is switched off. That is
    // why they are found in her record at the end.
    const AssetPointer pompoms = She()->GetDressupStatusRef(AssetCategoryType::Dressup_Pompoms);
    ASSERT_TRUE(pompoms);
    EXPECT_FALSE(pompoms->targetGameObjs.front()->ActiveSelf()) << "one of them waves, the other one is on her hip";

    const Vector3 seenFrom = Camera::Main()->object->WorldPosition();
    Tap("eyecolor_004_1");
    RunFor(0.5f);
    EXPECT_LT(glm::distance(Camera::Main()->object->WorldPosition(), seenFrom), 0.001f) << "the hand on her hip would sink below the screen's edge";

    GameMainController::EnterScene(GameSceneID::MainScene);  // her looks are kept, with all that she wears
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    // Read after leaving, since her looks are written down on the way out.
    const auto kept = RoleData::Instance().GetCharacterDressRecord(RoleData::Instance().curRole);
    EXPECT_NE(std::ranges::find(kept, "eyecolor_004_1"), kept.end());
    EXPECT_NE(std::ranges::find(kept, "pom_poms_001_1"), kept.end());
}

TEST_F(Home, SheFacesThePlayerWhereverSheWas) {
    for (const GameSceneID before : {GameSceneID::Spa, GameSceneID::Map}) {
        // Each round visits one other venue and then Home, so a turn left over from there would
        // show.
        for (const GameSceneID scene : {before, GameSceneID::Home}) {
            GameMainController::EnterScene(scene);
            ASSERT_TRUE(RunUntil(
                [&] { return Levels::Name() == GameData::GetSceneName(scene) && GameMainController::Instance()->SceneTranstionFinished(); }));
        }
        RunFor(2);
        // Forward has length 1, so more than 0.9 along z means that she is turned away by less
        // than about 26 degrees.
        EXPECT_GT(She()->object->Forward().z, 0.9f);
    }
}

}  // namespace
