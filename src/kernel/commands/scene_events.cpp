#include "kernel/commands/scene_events.h"

#include "core/context/main_context.h"
#include "core/util/value_extensions.h"
#include "engine/device.h"
#include "engine/levels.h"
#include "engine/template.h"
#include "engine/time.h"
#include "kernel/app/game_application.h"
#include "kernel/commands/start_commands.h"

namespace framework {

void SceneManagerEvents::OnInjected() {
    Log::Info("SceneManagerEvents: Init");
    GameApplication& application = *GameApplication::Instance();
    IApplicationEvents& events = application.ApplicationEvents();
    const Ref<SceneManagerEvents> self(this);
    const auto closingMark = Template::Load("Debug/OnSceneUnloadCrashToolsImpl");
    if (!closingMark) Log::Warning("nothing will mark the end of scenes in reports of crashes");
    events.LevelLoaded.Add([self, closingMark](int) {
        self->crashTools->AddBreadCrumb("On scene loaded: " + Levels::Name());
        self->sceneLoadedSignal->Dispatch(Levels::Name());
        if (closingMark) closingMark->Make();
    });
    events.Paused.Add([self] { self->gamePausedSignal->Dispatch(); });
    events.Quit.Add([self] { self->gameQuitSignal->Dispatch(); });
    application.GetSceneManager().SceneLoaded.Add([self](const std::string& name) {
        if (!std::exchange(self->first_, false)) return;
        self->crashTools->AddBreadCrumb("On FIRST scene loaded: " + name);
        self->firstSceneLoadedSignal->Dispatch(name);
    });
}

void FirstSceneLoadedCommand::Execute() {
    Log::Info("FirstSceneLoadedCommand - Scene name :{}", *sceneName);
    if (ApplicationExtensions::IsStandalone(Device::Platform())) return;
    const int seconds = static_cast<int>(Time::Real());
    Say(fmt::format("ReportLoadingTime - {}s", seconds));
    analyticsService->LogEvent(
        4, "loadingTime", {{"clientVersion", appInfoService->BundleVersion()}, {"loadingTime", int64_t{seconds}}, {"platform", "ANDROID"}}, false);
}

namespace {

class OnApplicationPauseCommand : public Command {
public:
    void Execute() override { Log::Info("OnApplicationPauseCommand -------------------->"); }
};

const BindingGroup signals{[](MainContext& context) { context.Share<OnApplicationPauseSignal, SceneManagerEvents, FirstSceneLoadedSignal>(); }};
const CommandGroup commands{[](MainContext& context) {
    context.On<OnApplicationPauseSignal>().Run<OnApplicationPauseCommand>();
    context.On<FirstSceneLoadedSignal>().Run<FirstSceneLoadedCommand>().Run<ShowSessionStartCommand>().Once();
    context.On<QuilmSessionStartSignal>().Run<ShowSessionStartCommand>();
}};
const AtStart events{&AtStart::Make<SceneManagerEvents>};

}  // namespace

}  // namespace framework
