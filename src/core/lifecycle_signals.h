// What happens to the application as a whole.
#pragma once

#include "core/framework.h"
#include "engine/signal.h"

namespace framework {

struct StartSignal : Signal<> {};
struct InitDoneSignal : Signal<> {};
struct OnDestroySignal : Signal<> {};
struct OnApplicationPauseSignal : Signal<bool> {};
struct GamePausedSignal : Signal<> {};
struct GameResumedSignal : Signal<float> {};
struct GameQuitSignal : Signal<> {};
struct FocusGainedSignal : Signal<> {};
struct FocusLostSignal : Signal<> {};

// With the name of the scene
struct StartSceneSignal : Signal<std::string> {};
struct SceneLoadedSignal : Signal<std::string> {};
struct FirstSceneLoadedSignal : Signal<std::string> {};

}  // namespace framework
