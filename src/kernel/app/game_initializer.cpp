#include "kernel/app/game_initializer.h"

#include "kernel/app/game_application.h"
#include "kernel/app/splash_screen.h"

namespace framework {

static const Registered<GameInitializer> registered;

// All at once; the answer comes when the last one has answered.
void GameInitializer::PreInitialize(std::function<void(bool)> done) {
    const auto components = object->AllBelow<IApplicationPreInit>();
    struct Count {
        size_t waiting;
        bool good = true;
    };
    const auto count = std::make_shared<Count>(Count{components.size()});
    if (components.empty()) return done(true);
    for (const Ref<IApplicationPreInit>& component : components) {
        component->Done.Add([count, done](bool good) {
            count->good = count->good && good;
            if (--count->waiting == 0) done(count->good);
        });
    }
    for (const Ref<IApplicationPreInit>& component : components) component->Init();
}

void GameInitializer::OnCreated() {
    const std::string scene = openingScene;
    const Ref<SplashScreen> splash = object->GetBelow<SplashScreen>();
    const Ref<GameApplication> application = GameApplication::CreateOrGet();
    const auto failed = [] {
        CoreLogger::LogError("Init", "failed to start the application");
        Engine::Quit();
    };
    const auto open = [scene, application] { application->GetSceneManager().SwitchScene(scene); };
    if (!splash) {
        // Once: a later start of the same application does not lead back here.
        const auto number = std::make_shared<int>();
        *number = GameApplication::InitDone().Add([open, number] {
            GameApplication::InitDone().Remove(*number);
            open();
        });
        PreInitialize([=, self = Ref<GameInitializer>(this)](bool good) {
            if (good) self->StartRoutine(application->Init(false), "Init");
            else failed();
        });
        return;
    }
    // The splash ends when its queue is empty, so the wait for what must be done before stands there from the start.
    const auto ready = std::make_shared<std::optional<bool>>();
    splash->Parallelize([ready] { return ready->has_value(); }, -1, "Prepare");
    splash->EnqueueRoutine([=] { return *ready == true ? application->Init(false) : Routine(EnumerableAction::WrapAction(failed)); },
                           "Build Game Application");
    splash->Done.Add([=] {
        if (*ready != true) return;
        CoreLogger::LogDebug(0, "GameApplication.Instance == {}GameApplication.Instance.SceneManager =={}",
                             application ? application->object->Name() : "", application ? SimpleName(typeid(application->GetSceneManager())) : "");
        open();
    });
    PreInitialize([ready](bool good) { *ready = good; });
}

}  // namespace framework
