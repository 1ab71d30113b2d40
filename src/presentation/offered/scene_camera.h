// A camera that always looks straight at a background, from where that fills the view.
#pragma once

#include "engine/camera.h"
#include "presentation/views/game_view.h"

namespace framework {

class SceneCamera : public GameView {
public:
    Ref<Object> background;  // none: the middle of the world
    float orthographicSize = 0;
    Vector3 normal{0, 0, 1};  // of the background, where it does not turn
    static void Describe(auto& type) {
        type.Field("background", &SceneCamera::background).Field("orthographicSize", &SceneCamera::orthographicSize);
        type.Field("normal", &SceneCamera::normal);
    }
    void OnUpdate() override;
};

// Which ways a scene lets its camera go, for whoever moves it.
class CameraMovementData : public Component {
public:
    Ref<Camera> contentCamera;
    Ref<Object> cameraTransform;
    bool allowHorizontalMove = false, allowVerticalMove = false;
    static void Describe(auto& type) {
        type.Field("contentCamera", &CameraMovementData::contentCamera).Field("cameraTransform", &CameraMovementData::cameraTransform);
        type.Field("allowHorizontalMove", &CameraMovementData::allowHorizontalMove);
        type.Field("allowVerticalMove", &CameraMovementData::allowVerticalMove);
    }
};

}  // namespace framework
