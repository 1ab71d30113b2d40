// The map of the town: what was earned is shown, the picture follows the finger, and a venue is entered from close by.
#include "engine/camera.h"
#include "engine/levels.h"
#include "game/dancers/character_factory.h"
#include "game/hub/map/map_decorations.h"
#include "game/kit/bright_rim.h"
#include "harness.h"
#include "kernel/context/context_root.h"

using namespace game;

namespace {

class TownMap : public GameTest {
protected:
    TownMap() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        Record().SetData("GameAgeGateAgeKey", 9);  // else the title page asks
        RunFor(0.5f);
    }
    void Enter() {
        GameMainController::EnterScene(GameSceneID::Map);
        EXPECT_TRUE(RunUntil([] { return Levels::Name() == "Map" && GameMainController::Instance()->SceneTranstionFinished(); }));
    }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    static std::string Says(const char* name) { return Object::Find(name)->Get<Text>()->text; }
};

TEST_F(TownMap, StarsFlyAndVenuesAreEntered) {
    Record().Set(&GameRecordData::showTimes, 3);
    Record().Set(&GameRecordData::fansValue, 82);
    GameData::Instance().sceneIdList = {GameSceneID::Gym, GameSceneID::Clinic};
    Record().SetMaxStar(3);
    Record().SetCurrentStar(3);
    Enter();
    EXPECT_EQ(Says("Place/Number"), "100");
    EXPECT_EQ(Says("Stars/Number"), "1 / 3");
    Drag("Spa/Disc", {-300, 0});  // not yet
    RunFor(1);
    EXPECT_FALSE(Object::Find("Clinic/Star"));
    ASSERT_TRUE(RunUntil([] { return GameMainController::Instance()->isCanDrag; }));
    EXPECT_TRUE(GameData::Instance().sceneIdList.empty());
    RunFor(0.3f);  // until the last one has arrived
    EXPECT_EQ(Says("Stars/Number"), "3 / 3");
    EXPECT_TRUE(Object::Find("Stars/Full"));
    EXPECT_EQ(Object::Find("Goal")->Get<BrightRim>()->around->object->Parent(), Object::Find("Venues/Show").Get());

    const float before = PlaceOf("Dress/Disc").x;
    Drag("Dress/Disc", {-200, 0}, 10);
    EXPECT_NEAR(PlaceOf("Dress/Disc").x, before - 200 * Screen::Height() / 768.f, 25);
    Drag("Dress/Disc", {2000, 0}, 10);
    EXPECT_NEAR(PlaceOf("Dress/Disc").x, before, 1);
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::Map);
    Tap("Dress/Disc");
    RunFor(1.6f);
    EXPECT_NEAR(PlaceOf("Dress/Disc").x, Screen::Width() / 2.f, 5);
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Dressup"; }));
}

TEST_F(TownMap, AStarRisesOverTheHouseWhereItWasEarned) {
    Record().SetGuideIndex(GuideStep::Free);
    Record().Set(&GameRecordData::showTimes, 2);
    GameData::Instance().lastStarCount = 2;  // as her show has left it
    GameMainController::EnterScene(GameSceneID::Spa);
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Spa" && GameMainController::Instance()->SceneTranstionFinished(); }));
    GameMainController::Instance()->ShowStar();
    RunFor(1);
    Enter();
    EXPECT_TRUE(RunUntil([] { return static_cast<bool>(Object::Find("Spa/Star")); }, 1));
    EXPECT_FALSE(Object::Find("Gym/Star"));
    ASSERT_TRUE(RunUntil([] { return GameMainController::Instance()->isCanDrag; }));
    EXPECT_EQ(Says("Stars/Number"), "2 / 3");
}

TEST_F(TownMap, WhoWasAskedAfterHerShowIsNotAskedAgain) {
    GameData::Instance().showSceneFinished = true;
    EXPECT_TRUE(GameMainController::Instance()->ShowRateUs());
    Enter();
    ASSERT_TRUE(RunUntil([] { return GameMainController::Instance()->isCanDrag; }));
    RunFor(0.5f);
    EXPECT_FALSE(Object::Find("RateUsTemplate(Clone)"));
}

TEST_F(TownMap, TheSignOfTheDressesGoesRoundTodaysLook) {
    Enter();
    const auto context = GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext();
    float narrower = 0;
    for (const auto& [main, other] : {std::pair("Floral", "Beachy"), {"Streetwear", "PolkaDots"}}) {
        context->Get<RoleData>()->CurMasterProperty = main;
        context->Get<RoleData>()->CurDeputyProperty = other;
        context->Get<DressCodesChangeSignal>()->Dispatch();
        const float sign = Object::Find("Dress/Title")->Size().x;
        EXPECT_GT(sign, Object::Find("Title/Look")->Get<Text>()->SetSize().x + 20);
        EXPECT_GT(sign, std::exchange(narrower, sign));
    }
}

TEST_F(TownMap, TheLightLeadsToTheNextStar) {
    Record().Set(&GameRecordData::showTimes, 3);
    std::optional<float> besideHer;
    for (const char* house : {"Venues/Dress", "Venues/Gym"}) {
        GameData::Instance().sceneIdList = {GameSceneID::Dress, GameSceneID::Gym};  // their stars of the last show fly away meanwhile
        Enter();
        ASSERT_TRUE(RunUntil([] { return GameMainController::Instance()->isCanDrag; }));
        EXPECT_EQ(Object::Find("Goal")->Get<BrightRim>()->around->object->Parent(), Object::Find(house).Get());
        const float place = PlaceOf(house).x;
        EXPECT_NEAR(place, besideHer.value_or(place), 1) << "whichever is next stands there";
        besideHer = place;
        GameData::Instance().AddCompleteScene(GameSceneID::Dress);
        GameMainController::EnterScene(GameSceneID::MainScene);
        ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Mainscene" && GameMainController::Instance()->SceneTranstionFinished(); }));
    }
}

TEST_F(TownMap, SheStandsInHerTownAndGoesWithTheLand) {
    Enter();
    ASSERT_TRUE(RunUntil([] { return GameMainController::Instance()->isCanDrag; }));
    RunFor(1);
    const Ref<GamePlayerDressController> dancers = GamePlayerDressController::Instance();
    const auto feet = [&] { return Vector2(Object::Find("Camera_Her")->Get<Camera>()->ToScreen(dancers->mCharacterTrans->WorldPosition())); };
    const Vector2 before = feet();
    const Ref<Object> stand = Object::Find("Venues/Her");
    EXPECT_LT(glm::distance(before, PlaceOf("Venues/Her") - Vector2(0, stand->Size().y * stand->Scale().y / 2 * Screen::Height() / 768.f)), 12);
    Drag("Dress/Disc", {-60, 0}, 10);
    EXPECT_LT(feet().x, before.x - 30);
    Tap("Venues/Her");
    EXPECT_TRUE(dancers->mCharacterController->selfAnimator->IsIn("du_pose01"));
}

TEST_F(TownMap, AMillionFansStandOnOneLine) {
    Record().Set(&GameRecordData::fansValue, 1234567);
    Enter();
    const auto number = Object::Find("Fans/Number")->Get<Text>();
    EXPECT_EQ(number->Boxes(0, number->Count()).size(), 1u);
}

TEST_F(TownMap, BadgesAndFilmsLookAfterThemselves) {
    Load(R"({"objects": [{"name": "Screen2", "layer": "UI", "Canvas": {"order": 9}, "children": [
        {"name": "Door", "size": [100, 100], "Image": {}, "MapNewButtonControl": {"TargetKey": "SeenDoor", "TargetObj": "New"}, "children": [{"name": "New", "MapNewButton": {}}]},
        {"name": "Film", "at": [200, 0], "Image": {}, "GameMapSpriteChangeView": {"mPrefix": "UI/count-", "initIndex": 1, "maxIndex": 3, "framesPerSecond": 10}}]}]})");
    RunFor(0.45f);
    EXPECT_GT(Object::Find("Door/New")->Scale().x, 1.05f);
    const auto picture = [] { return Object::Find("Film")->Get<Image>()->sprite->Path(); };
    std::set<std::string> seen;
    for (int i = 0; i < 30; ++i) {
        seen.insert(picture());
        Frames();
    }
    EXPECT_EQ(seen, (std::set<std::string>{"UI/count-1", "UI/count-2", "UI/count-3"}));
    Tap("Door");
    EXPECT_FALSE(Object::Find("Door/New"));
    EXPECT_TRUE(Record().GetBool("SeenDoor"));
}

}  // namespace
