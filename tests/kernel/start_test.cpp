// The start of the application, from the first scene to the opening one.
#include "data/db/game_db.h"
#include "engine/levels.h"
#include "engine/touch.h"
#include "game/core/game_data.h"
#include "harness.h"
#include "kernel/context/context_root.h"
#include "platform/ads/videos.h"
#include "platform/ravix/publisher_services.h"
#include "presentation/dialogs/general_dialog.h"
#include "server/liveops/social_service.h"

using namespace framework;

namespace {

// The co_return is never reached, but it makes this a coroutine. Without it the exception would
// leave the call itself instead of arising inside the routine, where the starting code has to deal
// with it.
Routine Break() {
    throw std::runtime_error("out of order");
    co_return;
}
class BrokenModule : public Module {
public:
    static void Describe(auto& type) { type.template Base<Module>(); }

protected:
    Routine ModuleInitializer() override { return Break(); }
};
class BrokenDialogs : public GeneralDialogService {
public:
    static void Describe(auto&) {}

protected:
    Routine InitService(ServiceResolver&) override { return Break(); }
};
// Registering only makes the two known by name. They join an application only where a template
// names them, as the one shipped in SaysWhatIsWrongAndOpensAnyway does, so the other tests run
// without them.
const Registered<BrokenModule> brokenModule;
const Registered<BrokenDialogs> brokenDialogs;

class Start : public GameTest {
protected:
    // Gives the result back instead of asserting, so that each test decides whether it can go on
    // without the title.
    bool RunToTitle() {
        Levels::Load("Start");
        return RunUntil([] { return Levels::Name() == "CoverPage"; });
    }
    void ExpectInOrder(std::initializer_list<std::string_view> texts) {
        auto line = Lines().begin();
        for (const std::string_view text : texts) {
            // Searches from the line of the last match, that line included, so other lines may lie
            // between and two texts may share one.
            line = std::find_if(line, Lines().end(), [&](const std::string& one) { return one.find(text) != std::string::npos; });
            // The void() after the comma lets a function without a result return the failure in
            // one statement. It stops at the first text not found, as the later ones would have no
            // place to start from.
            if (line == Lines().end()) return ADD_FAILURE() << "not logged, or not in this order: " << text, void();
        }
    }
};

TEST_F(Start, ResolvesStartsAndOpensAgainAndAgain) {
    for (int run = 1; run <= 3; ++run) {
        ASSERT_TRUE(RunToTitle());
        const auto application = Object::FindAny<GameApplication>();
        EXPECT_EQ(application->object->FindBelow("GameRoot")->Parent()->Name(), "Contexts");
        EXPECT_TRUE(application->ContextServicesInitDone);
        // The data folder outlasts the restart, so the count goes 1, 2, 3; it would stay at 1 if
        // settings were not saved or not read back.
        EXPECT_EQ(Settings::Int("TimesLaunched"), run);
        // The class name is needed, because in this fixture Start alone means the fixture itself.
        GameTest::Start();
    }
}

TEST_F(Start, BeginsAnewWhenAnApplicationDiedInIt) {
    const Ref<GameApplication> first = GameApplication::CreateOrGet();
    first->StartRoutine(first->Init(false));
    // Destroyed right after its Init was begun, with no frame between. The start that follows must
    // make a new application and not wait for the dead one.
    first->object->Destroy();
    Frames();
    EXPECT_TRUE(RunToTitle());
}

TEST_F(Start, TheGamesContextFallsSilentWithItsObject) {
    options.development = true;  // tells more
    // Options are read when the engine starts, so changing them takes another start.
    GameTest::Start();
    ASSERT_TRUE(RunToTitle());
    RunFor(5);
    const auto session = [] { Context::First()->Get<QuilmSessionStartSignal>()->Dispatch(); };
    const auto told = [this] {
        return std::ranges::count_if(Lines(), [](const std::string& line) { return line.find("Attempting to show start") != std::string::npos; });
    };
    game::GameData::Instance().GamePlayStarted = true;
    const auto before = told();
    session();
    // Shows first that the signal is heard; otherwise the silence after the object is gone would
    // prove nothing.
    EXPECT_EQ(told(), before + 1);
    Object::Find("GameRoot")->Destroy();
    Frames(2);
    session();
    EXPECT_EQ(told(), before + 1);
    PressBack();  // the key's service has gone with it
}

TEST_F(Start, TellsTheWholeStory) {
    options.development = true;
    Ship("LocalFramework/Config/logger.json", R"({"Default": "Debug"})");
    GameTest::Start();
    CoreLogger::SetEnabled(true);
    ASSERT_TRUE(RunToTitle());
    // The texts must match the log to the letter, odd spellings included, and stand in the order
    // in which the start goes on. Change them together with the messages.
    ExpectInOrder({"Setting Herix logging mode : Is logging enabled - True",
                   "SplashScreen:starting with 2 sprites and 2 tasks...",
                   "done creating module containers: Done",
                   "done finding service providers: Done",
                   "done preparing service IModalityManager: Done; provider is: ModalityManager",
                   "setting logger thresholds",
                   "requesgted non blocking initialization of modules stages",
                   "successfully done with module GameDbInitializer (Done); 0 modules remaining",
                   "done preparing service ISceneManager: Done; provider is: SceneManager",
                   "starting module ContextRoot",
                   "LoadBindingsCommand:Execute",
                   "BindingLoading - Successfully binded: { Bind:framework::ISocialService",
                   "loading null provider NullSocialNetworkProvider",
                   "SetupQuilmCommand: Execute",
                   "InitCommand: Execute",
                   "SceneManagerEvents: Init",
                   "InitCommand: Herix Initialisation is done",
                   "GameApplication succesfully finished Init!",
                   "done showing 1 sprites out of 2, with 2 tasks",
                   "On scene loaded: CoverPage",
                   "FirstSceneLoadedCommand - Scene name :CoverPage"});
}

TEST_F(Start, SaysWhatIsWrongAndOpensAnyway) {
    ASSERT_TRUE(RunToTitle());
    // The first run is needed to have a database to save into; the restart below then reads this.
    // Of the four bindings, one names an unknown type, one has no Bind, one leads to a module that
    // is no such service, and only the last can be used.
    ASSERT_TRUE(Context::First()->Get<GameDB>()->SaveConfig("herix_config", "Bindings", R"({"id": "Bindings", "bindings": [
        {"Bind": "framework::ISocialService", "To": "framework::Ghost", "Options": ["ToSingleton"]}, {"To": "framework::SocialService"},
        {"Bind": "framework::ISocialService", "To": "framework::BrokenModule"},
        {"Bind": "framework::ISocialService", "To": "framework::SocialService", "Options": ["ToSingleton", "CrossContext"]}]})"));
    // The closing brace is left out on purpose, so that the document cannot be read.
    Ship("LocalFramework/Config/logger.json", "{\n\"*\": \"debug\",\n");
    // Builds on the framework's own template and adds the two broken parts to it.
    Ship("LocalFramework/Vellmor_Application.template.json",
         R"({"template": "Framework/Vellmor_Application", "name": "Application", "BrokenModule": {}, "BrokenDialogs": {}})");
    GameTest::Start();
    ASSERT_TRUE(RunToTitle());
    // The usable binding must win although bad ones for the same service stand before it.
    EXPECT_TRUE(dynamic_cast<SocialService*>(Context::First()->Get<ISocialService>()));
    // Each of these also excuses the problem it names; any other warning or error still fails the
    // test.
    ExpectLogged("the document LocalFramework/Config/logger");
    ExpectLogged("failed to initalize provider BrokenDialogs for service");
    ExpectLogged("out of order");
    ExpectLogged("BindingLoading - did not load binding: { Bind:framework::ISocialService, To:framework::Ghost, Options:ToSingleton }");
    ExpectLogged("BindingLoading - did not load binding: { Bind:");
    ExpectLogged("Did you forget to register its fully-qualified name? framework::Ghost");
    ExpectLogged("without a bind key");
    ExpectLogged("BrokenModule");
}

TEST_F(Start, SaysWhyItCannotGoOn) {
    options.assets = folder;  // nothing there
    GameTest::Start();
    // Given as text, because the assets folder is now an empty one.
    Load(R"({"objects": [{"name": "Begin", "GameInitializer": {}}]})");
    // There is no title to wait for, so it simply runs long enough for the timeout to be logged.
    RunFor(40);
    ExpectLogged("resource Vellmor_Application not found in framework paths!");
    ExpectLogged("Unable to load Vellmor_Application.tpl - creating object with defaults");
    ExpectLogged("timeout in creating GameApplication object");
}

}  // namespace
