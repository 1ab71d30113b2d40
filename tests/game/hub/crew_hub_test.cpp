// The hub on which she stands among her crew, and the scene in which a crew is chosen.
#include "game/hub/crew/crew_hub.h"

#include "game/offered/scene_labels.h"
#include "game/venues/venue.h"

using namespace game;

namespace {

class CrewHub : public VenueTest {
protected:
    // No venue leads to these levels.
    void Open(const char* level) {
        GameData::Instance().endSceneSignal.Dispatch(GameSceneID::MainScene);
        Frames();
        Levels::Load(level);
        Frames(2);
    }
    Ref<GameMainSceneManagerOld> OpenHub(int guideStep, GameSceneID from = GameSceneID::None) {
        Record().SetGuideIndex(guideStep);
        GameData::Instance().lastSceneId = from;
        Open("CrewHub");
        RunFor(2);
        return Object::FindAny<GameMainSceneManagerOld>();
    }
    void TapOn(const Ref<Object>& body) { TapAt(Vector2(Camera::Main()->ToScreen(body->WorldPosition() + Vector3(0, 0.7f, 0)))); }
    static Ref<Object> Crew(int index) { return Object::FindAny<CrewGroups>()->Group(index).root; }
    static GameMainController& Main() { return *GameMainController::Instance(); }
};

TEST_F(CrewHub, AnotherCrewComesForwardAndIsChosen) {
    Record().Set(&GameRecordData::crewGroupIndex, 10);  // of a table that is longer
    const auto hub = OpenHub(6);
    TapOn(Object::FindAny<CrewGroups>()->Group(0).members[0]->object);
    EXPECT_FALSE(Main().GetTouchEnable());
    ASSERT_TRUE(RunUntil([] { return Main().GetTouchEnable(); }));
    for (const int crew : {1, 2, 3, 0}) {  // after the last one comes the first
        Tap("Right");
        RunFor(1);
        EXPECT_NEAR(Crew(crew)->WorldPosition().x, 0, 0.01f) << crew;
    }
    for (int i = 0; i < 2; ++i) {
        Tap("Left");
        RunFor(1);
    }
    EXPECT_TRUE(hub->HandleBackButtonPress());  // there is no other way out than to choose one
    RunFor(2);
    EXPECT_EQ(Record().Data().crewGroupIndex, 2);
    EXPECT_EQ(Record().Data().crewSkinColorIndex, (std::vector<int>{0, 5}));
    EXPECT_NEAR(glm::length(Crew(2)->WorldPosition() - Vector3(-1.05f, 0.06f, -4.2f)), 0, 0.01f);

    TapOn(Object::Find("MainCharacter"));
    RunFor(3);
    EXPECT_TRUE(Object::Find("Dress/title_bg"));
    Tap("Close");
    RunFor(1);
    EXPECT_FALSE(Object::Find("Dress/title_bg"));
    ExpectLogged("-----------idle");
}

TEST_F(CrewHub, ANewPlayerIsLedToHerFirstCrew) {
    OpenHub(3);
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Point")); }, 60));  // when all have spoken
    Tap("Point/Touch");
    ASSERT_TRUE(RunUntil([] { return GameData::Instance().mCurSlectCrewInCrewScene == 2; }, 30));  // she was shown two more
    Tap("Select");
    ASSERT_TRUE(RunUntil([] { return Record().Data().guideIndex == 4; }));
    EXPECT_EQ(Record().Data().crewGroupIndex, 2);
}

TEST_F(CrewHub, AStoryLeadsToTheGymOnce) {
    Record().Set(&GameRecordData::showCompleteTimes, 4);
    OpenHub(6);
    ASSERT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("introLeft/TxtParent/Image_Button")); }, 30));
    RunFor(0.5f);
    Tap("introLeft/TxtParent/Image_Button");
    ASSERT_TRUE(Arrived(GameSceneID::Gym));
    EXPECT_EQ(Record().GetInt("MainSceneStoryFive"), 1);
    EXPECT_FALSE(Object::Find("Crew0"));
}

TEST_F(CrewHub, ColoursAreChosenForTheTwoInFront) {
    Record().SetGuideIndex(3);
    Record().Set(&GameRecordData::crewGroupIndex, -1);
    Enter(GameSceneID::SelectCrew);
    RunFor(1);
    Tap("ColoursLeft/3");
    Tap("ColoursRight/2");
    RunFor(1);
    Tap("Select");
    EXPECT_EQ(Record().Data().crewSkinColorIndex, (std::vector<int>{5, 2}));
    EXPECT_EQ(Record().Data().crewGroupIndex, 0);
    ASSERT_TRUE(Arrived(GameSceneID::MainScene));
}

TEST_F(CrewHub, TheChoiceCanBeLeftAtOnce) {
    for (const float stay : {0.f, 0.1f, 0.5f, 1.f, 3.f}) {
        Enter(GameSceneID::SelectCrew);
        RunFor(stay);
        Enter(GameSceneID::MainScene);
        EXPECT_TRUE(Main().GetTouchEnable()) << stay;
        EXPECT_FALSE(Object::Find("Crew0")) << stay;
    }
}

TEST_F(CrewHub, HerLightMayOutliveTheHub) {
    OpenHub(6);
    TapOn(Object::Find("MainCharacter"));
    RunFor(3);
    Tap("Close");
    Frames(2);
    Levels::Load("Empty");  // she and what she is lit by go on
    RunFor(1);
    ExpectLogged("-----------idle");
    EXPECT_TRUE(Main().GetTouchEnable());
}

TEST(SceneLabels, LeadThereAndBack) {
    using enum GameSceneID;
    for (const auto& [name, id] : {std::pair{"Dressup", Dress}, {"HairSalon", HairSalon}, {"Dress", None}, {"null", None}})
        EXPECT_EQ(GameSceneIDExtensions::GetSceneID(name), id);
    EXPECT_EQ(GameSceneIDExtensions::GetSceneName(MainScene), "null");
}

}  // namespace
