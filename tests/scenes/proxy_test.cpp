// A light scene brings the real one.
#include "engine/camera.h"
#include "engine/levels.h"
#include "harness.h"
#include "kernel/app/game_application.h"
#include "scenes/proxy/additive_loader.h"
#include "scenes/proxy/scene_loader.h"

using namespace framework;

namespace {

class Warming : public Component, public ISceneLoadAction {
public:
    static void Describe(auto&) {}
    RoutineFactory Action() override {
        return [this] { return Warm(); };
    }
    float Progress() const override { return 0; }
    std::string Name() const override { return "warming"; }
    bool warm = false;

private:
    Routine Warm() {
        co_await Seconds{0.2f};
        warm = true;
    }
};

TEST_F(GameTest, AProxyLoadsTheRealSceneOrShowsWhatItHid) {
    Levels::Load("Start");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    const Ref<Object> hidden = Object::Create("Hidden"), holder = Object::Create("Loader");
    const auto load = [&](const std::string& scene) {
        auto* const warming = holder->Add<Warming>();
        auto* const loader = holder->Add<SceneLoader>();
        loader->deactivateByName = {"Hidden", "Nobody"};
        loader->realScene = scene;
        Frames(2);
        EXPECT_FALSE(hidden->Active());
        EXPECT_TRUE(RunUntil([&] { return warming->warm; }));
        EXPECT_FALSE(hidden->Active());
        Frames(2);
        ExpectLogged("additive loading of scene " + scene + " is an unsupported action");  // it is loaded as usual
    };
    load("NoSuchLevel");
    EXPECT_TRUE(RunUntil([&] { return hidden->Active(); }));
    ExpectLogged("there is no level \"NoSuchLevel\"");
    ExpectLogged("failed to load scene NoSuchLevel!");
    load("Empty");
    EXPECT_TRUE(RunUntil([] { return Levels::Name() == "Empty"; }));
}

TEST_F(GameTest, ASceneJoinsTheRunningOneBeforeItsPlaceholderGoes) {
    Levels::Load("Start");
    ASSERT_TRUE(RunUntil([] { return Levels::Name() == "CoverPage"; }));
    const Ref<Object> placeholder = Object::Create("Placeholder"), other = Object::Create("Other");
    auto& scenes = dynamic_cast<SceneManager&>(GameApplication::Instance()->GetSceneManager());
    const size_t before = Object::FindAll<Camera>().size();
    std::make_shared<AdditiveSceneLoaderTask>(scenes, "Map", nullptr, std::vector{placeholder})->Start(0);
    Frames(5);
    EXPECT_TRUE(placeholder);
    ASSERT_TRUE(RunUntil([&] { return !placeholder; }));
    EXPECT_GT(Object::FindAll<Camera>().size(), before);
    ExpectLogged("already active!");  // two whole scenes have two controllers
    EXPECT_TRUE(other);
}

}  // namespace
