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
    static void Describe(auto& type) { FIELDS(type, background, orthographicSize, normal); }
    void OnUpdate() override;
};

// Which ways a scene lets its camera go, for whoever moves it.
class CameraMovementData : public Component {
public:
    Ref<Camera> contentCamera;
    Ref<Object> cameraTransform;
    bool allowHorizontalMove = false, allowVerticalMove = false;
    static void Describe(auto& type) { FIELDS(type, contentCamera, cameraTransform, allowHorizontalMove, allowVerticalMove); }
};

}  // namespace framework
