#include "presentation/views/game_view.h"
#include "scenes/scenemanager/scene_controller.h"

namespace framework {

namespace {

// Says in the contexts that a scene has started. Stands on the controller's object.
class SceneContextBridge : public GameView {
public:
    void OnStart() override;
};
const Registered<SceneContextBridge> registered;

}  // namespace

void SceneContextBridge::OnStart() {
    GameView::OnStart();
    const Ref<SceneController> controller = object->Get<SceneController>();
    if (!controller) {
        Log::Error("a SceneContextBridge needs a SceneController on \"{}\"", object->Name());
        return;
    }
    controller->SceneStarted.Add([self = Ref<SceneContextBridge>(this), controller] {
        if (self && self->sceneStartSignal) self->sceneStartSignal->Dispatch(controller->SceneName());
    });
}

}  // namespace framework
