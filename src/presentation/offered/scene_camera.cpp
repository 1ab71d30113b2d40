/*
 * Places the camera anew on every update, back from the background's middle along its turned
 * normal, at a distance that follows the field of view and the view's shape.
 */
#include "presentation/offered/scene_camera.h"

namespace framework {

static const Registered<SceneCamera, CameraMovementData> registered;

void SceneCamera::OnUpdate() {
    const Ref<Camera> camera = object->Get<Camera>();
    if (!camera) return;
    const Vector3 middle = background ? background->WorldPosition() : Vector3(0);
    const Vector3 direction = background ? background->WorldRotation() * normal : normal;
    const Vector2 view = camera->PixelSize();
    // A view taller than wide counts as 1, so only a wide one adds distance.
    const float distance = orthographicSize * 0.5f * std::tan(glm::radians(camera->fieldOfView)) * std::max(1.f, view.x / view.y);
    object->SetWorldPosition(middle - distance * direction);
}

}  // namespace framework
