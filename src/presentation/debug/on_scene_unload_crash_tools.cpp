#include "presentation/debug/on_scene_unload_crash_tools.h"

#include "engine/levels.h"

namespace framework {

namespace {
const Registered<OnSceneUnloadCrashTools> onSceneUnloadCrashTools;
}

void OnSceneUnloadCrashTools::OnRegister() {
    GameView::OnRegister();
    scene_ = Levels::Name();
}

void OnSceneUnloadCrashTools::OnDestroyed() {
    if (crashTools) crashTools->AddBreadCrumb("On scene closing: " + scene_);
    GameView::OnDestroyed();
}

}  // namespace framework
