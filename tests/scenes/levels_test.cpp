// From one place to the next, whatever is asked for and whatever is missing.
#include "engine/levels.h"

#include "data/db/game_db.h"
#include "engine/camera.h"
#include "engine/files.h"
#include "game/core/game_data.h"
#include "game/core/scene_ids.h"
#include "game/kit/main_controller.h"
#include "harness.h"
#include "kernel/app/game_application.h"
#include "kernel/context/context_root.h"
#include "presentation/sounds/sound_manager.h"
#include "scenes/scenemanager/scene_controller.h"
#include "scenes/scenemanager/scene_manager.h"

using namespace game;

namespace {

class Journey : public GameTest {
protected:
    Journey() { Begin(); }
    void Begin() {
        Levels::Load("Start");
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance() && Levels::Name() == "CoverPage"; }));
        Frames(2);
    }
    static ISceneManager& Scenes() { return GameApplication::Instance()->GetSceneManager(); }
    static GameRecordStateModel& Record() {
        return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<GameRecordStateModel>();
    }
    void Arrive() {
        EXPECT_TRUE(RunUntil([] { return GameMainController::Instance()->SceneTranstionFinished(); }));
        EXPECT_FALSE(Object::Find("UISceneTransition(Clone)")) << "the cover lies over the new scene";
    }
};

TEST_F(Journey, ScenesFollowOneAnotherInTheOrderOfTheirRequests) {
    std::vector<std::string> told;
    Scenes().SceneLoaded.Add([&](const std::string& name) { told.push_back(name + ", standing in " + Levels::Name()); });
    Scenes().SceneLoadFailed.Add([&](const std::string& name) { told.push_back("no " + name); });
    for (const char* const name : {"Empty", "CoverPage", "NoSuchLevel", "Empty"}) Scenes().SwitchScene(name);
    ASSERT_TRUE(RunUntil([&] { return told.size() == 4; }));
    Scenes().SwitchScene("NoSuchLevel");  // still missing
    ASSERT_TRUE(RunUntil([&] { return told.size() == 5; }));
    EXPECT_EQ(told, (std::vector<std::string>{"Empty, standing in Empty", "CoverPage, standing in CoverPage", "no NoSuchLevel",
                                              "Empty, standing in Empty", "no NoSuchLevel"}));
    EXPECT_EQ(Scenes().PendingLoad(), "");
    ExpectLogged("there is no level \"NoSuchLevel\"");
}

TEST_F(Journey, OfTwoPlacesAskedForInARowTheFirstIsReached) {
    const int before = Record().Data().EnterSceneCountWithRankPopClose;
    GameMainController::EnterScene(GameSceneID::MainScene);
    GameMainController::EnterScene(GameSceneID::CoverPage);
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::MainScene);
    Arrive();
    EXPECT_EQ(Levels::Name(), "Mainscene");
    EXPECT_EQ(Record().Data().EnterSceneCountWithRankPopClose, before + 1);
    GameMainController::EnterScene(GameSceneID::CoverPage);
    Arrive();
    EXPECT_EQ(Levels::Name(), "CoverPage");
}

TEST_F(Journey, WhatSoundedInAPlaceEndsWithItEvenWhilePaused) {
    SoundManager& sounds = *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->GetContext()->Get<SoundManager>();
    sounds.PlaySound({"5.06"}, SoundLayer::Main, true);
    Time::SetScale(0);
    GameMainController::EnterScene(GameSceneID::CoverPage);
    RunFor(1);
    EXPECT_TRUE(sounds.IsClipPlaying("Sounds/5.06", SoundLayer::Main));
    Arrive();
    EXPECT_FALSE(sounds.IsClipPlaying("Sounds/5.06", SoundLayer::Main));
}

Routine Borrow(std::string& returnedIn) {
    struct Borrowed {
        std::string& returnedIn;
        ~Borrowed() { returnedIn = Levels::Name(); }
    } const borrowed{returnedIn};
    co_await Seconds{1000};
}

TEST_F(Journey, WhatAPlaceHasBorrowedIsBackBeforeTheNextOneBegins) {
    std::string returnedIn;
    Object::Find("MainCamera")->Get<Camera>()->StartRoutine(Borrow(returnedIn));
    Levels::Load("Empty");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "Empty"; }));
    EXPECT_EQ(returnedIn, "CoverPage");
}

class SlowEntry : public SceneEntry {
public:
    static void Describe(auto&) {}
};
const Registered<SlowEntry> slowEntry;

TEST_F(Journey, ASceneBeginsWithoutWhatIsGone) {
    const Ref<Object> scene =
        Load(R"({"objects": [{"name": "Scene", "SceneController": {"sceneName": "Ours"}, "children": [{"name": "Slow", "SlowEntry": {}}]}]})");
    ExpectLogged("awakening while there are other active controllers");  // that of the title
    Frames(3);
    EXPECT_FALSE(scene->Get<SceneController>()->ReadyToRun());
    Object::Find("Slow")->Destroy();
    Frames(3);
    EXPECT_TRUE(scene->Get<SceneController>()->ReadyToRun());
}

TEST_F(Journey, APlaceThatIsMissingLeadsBackToTheMap) {
    GameApplication::Instance()->object->GetBelow<SceneManager>()->sceneMapping.push_back({"Gym", "Burnt down"});
    GameMainController::EnterScene(GameSceneID::Gym);
    Arrive();
    EXPECT_EQ(Levels::Name(), "Mainscene");
    EXPECT_EQ(GameData::Instance().CurSceneID(), GameSceneID::MainScene);
    ExpectLogged("there is no level \"Burnt down\"");
}

TEST_F(Journey, BeginsWithABrokenRecordAndKeepsItAside) {
    Record().Set(&GameRecordData::totalTime, 77);
    const std::string file = Files::DataFolder() + "/DB/game.db", broken = R"({"totalTime": 77, "showRecordList": 5)";
    Engine::Stop();
    Database(file, Database::Mode::Open).Prepare("UPDATE state SET state_data = ? WHERE state_id = 'GameRecordState'").Bind(1, broken).Run();
    Start();
    Begin();
    ExpectLogged("the local database is damaged");
    ExpectLogged("the record \"GameRecordState\" is broken");
    EXPECT_EQ(Record().Data().totalTime, 0);
    Record().Set(&GameRecordData::totalTime, 1);
    Start();
    Begin();
    EXPECT_EQ(Record().Data().totalTime, 1);
    Engine::Stop();
    Database database(file, Database::Mode::Open);
    Statement kept = database.Prepare("SELECT state_data FROM state WHERE state_id = 'GameRecordState.broken'");
    ASSERT_TRUE(kept.Next());
    EXPECT_EQ(kept.Text(0), broken);
}

}  // namespace
