// Tells everybody in the contexts what the application and the scenes go through, and leaves marks for reports of crashes.
#pragma once

#include "core/context/game_command.h"
#include "core/lifecycle_signals.h"
#include "platform/analytics.h"
#include "platform/phone/app_info.h"
#include "platform/ravix/publisher_services.h"

namespace framework {

class SceneManagerEvents : public Injectable, public Tracked {
public:
    void OnInjected() override;

private:
    Inject<SceneLoadedSignal> sceneLoadedSignal{this};
    Inject<FirstSceneLoadedSignal> firstSceneLoadedSignal{this};
    Inject<GamePausedSignal> gamePausedSignal{this};
    Inject<GameQuitSignal> gameQuitSignal{this};
    Inject<ICrashTools> crashTools{this};
    bool first_ = true;
};

// How long the player waited for the first scene.
class FirstSceneLoadedCommand : public GameCommand {
public:
    void Execute() override;

private:
    Payload<std::string> sceneName{this};
    Inject<IAnalyticsService> analyticsService{this};
    Inject<IAppInfo> appInfoService{this};
};

// Others derive it.
class ShowSessionStartCommand : public GameCommand {
public:
    void Execute() override { Log::Info("ShowSessionStartCommand: Attempting to show start if available"); }
};

}  // namespace framework
