/*
 * Copies cameras, and holds positions to where a camera's view stays between the edges of a scene.
 * FixCameraToBoundries reads the position of an object, GetAdjustedWorldCenterPoint limits it on
 * both axes, and the limits come from half the size of the view at the depth of each edge. Nothing
 * is remembered between calls, so a moved camera or edge counts from the next call on.
 */
#include "core/toolkit/camera_utils.h"

namespace framework {

// The lower end counts first: between ends that are too close to each other there is no place in the middle.
static float Between(float value, float lowest, float highest) { return value < lowest ? lowest : value > highest ? highest : value; }

Ref<Camera> CameraUtils::CloneCamera(const Camera& camera) {
    const Ref<Object> copy = Object::Copy(*camera.object);
    copy->Rename(camera.object->Name() + "_clone");
    const Ref<Camera> clone = copy->Get<Camera>();
    clone->CopyFrom(camera);
    return clone;
}

std::vector<Ref<Camera>> CameraUtils::CloneCameras(const std::vector<Ref<Camera>>& cameras) {
    std::vector<Ref<Camera>> clones;
    for (const Ref<Camera>& camera : cameras) clones.push_back(CloneCamera(*camera));
    return clones;
}

Vector2 CameraUtils::GetViewportCenterInWorldPoint(const Camera& camera, float targetZ, float cameraZ) {
    // `Here` is infinity, which no real place has, so it can stand for the camera's own z.
    const float depth = targetZ - (cameraZ == Here ? camera.object->WorldPosition().z : cameraZ);
    return Vector2(camera.FromViewport({1, 1, depth}) - camera.FromViewport({0, 0, depth})) * 0.5f;
}

Vector2 CameraUtils::GetAdjustedWorldCenterPoint(const Camera& camera, const Edges& edges, float x, float y) {
    // With edges at x -10 and 10 and half a view of 4, x may go from -6 to 6, so 9 becomes 6.
    return {Between(x, GetLeftMostCameraPosInScene(camera, edges.left), GetRightMostCameraPosInScene(camera, edges.right)),
            Between(y, GetBottomMostCameraPosInScene(camera, edges.bottom), GetTopMostCameraPosInScene(camera, edges.top))};
}

void CameraUtils::FixCameraToBoundries(const Camera& camera, Object& moved, const Edges& edges, bool horizontal, bool vertical) {
    const Vector3 now = moved.WorldPosition();
    const Vector2 inside = GetAdjustedWorldCenterPoint(camera, edges, now.x, now.y);
    // An axis that is switched off keeps its old value, and z is never changed.
    moved.SetWorldPosition({horizontal ? inside.x : now.x, vertical ? inside.y : now.y, now.z});
}

}  // namespace framework
