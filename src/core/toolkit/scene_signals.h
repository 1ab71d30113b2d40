// The stations of a change of scene, each with the name of the scene, and of downloads. Nobody sends them yet: they are there
// for screens that want to say or hear so.
#pragma once

#include <string>

#include "engine/signal.h"

namespace framework {

struct SceneRequestedSignal : engine::Signal<std::string> {};
struct SceneLoadStartedSignal : engine::Signal<std::string> {};
struct SceneTransitionOutStartedSignal : engine::Signal<std::string> {};
struct SceneTransitionOutEndedSignal : engine::Signal<std::string> {};
struct SceneTransitionInStartedSignal : engine::Signal<std::string> {};
struct SceneTransitionInEndedSignal : engine::Signal<std::string> {};
struct DownloadStartedSignal : engine::Signal<std::string> {};
struct DownloadFinishedSignal : engine::Signal<std::string> {};
struct DownloadAbortedSignal : engine::Signal<std::string> {};
struct ParentalGateClosedSignal : engine::Signal<> {};
struct RequestMatchStartSignal : engine::Signal<> {};

}  // namespace framework
