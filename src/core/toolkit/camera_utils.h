// Copies of cameras, and keeping a camera's view inside of a scene.
#pragma once

#include "core/framework.h"
#include "engine/camera.h"

namespace framework {

// What a camera's view must not leave; only the side's own axis and its depth count.
struct Edges {
    Vector3 left{0}, right{0}, top{0}, bottom{0};
};

class CameraUtils {
public:
    // With all that is on its object, named NAME_clone.
    static Ref<Camera> CloneCamera(const Camera& camera);
    static std::vector<Ref<Camera>> CloneCameras(const std::vector<Ref<Camera>>& cameras);
    static Ref<Camera> CloneMainCamera() { return CloneCamera(*Camera::Main()); }

    // Half the size of what is seen at a depth of the world, if the camera stood at `cameraZ`.
    static Vector2 GetViewportCenterInWorldPoint(const Camera& camera, float targetZ, float cameraZ = Here);
    static Vector2 GetScreenCenterInWorldPoint(const Camera& camera) { return GetViewportCenterInWorldPoint(camera, 0); }

    static float GetLeftMostCameraPosInScene(const Camera& camera, Vector3 left, float cameraZ = Here) {
        return left.x + GetViewportCenterInWorldPoint(camera, left.z, cameraZ).x;
    }
    static float GetRightMostCameraPosInScene(const Camera& camera, Vector3 right, float cameraZ = Here) {
        return right.x - GetViewportCenterInWorldPoint(camera, right.z, cameraZ).x;
    }
    static float GetTopMostCameraPosInScene(const Camera& camera, Vector3 top, float cameraZ = Here) {
        return top.y - GetViewportCenterInWorldPoint(camera, top.z, cameraZ).y;
    }
    static float GetBottomMostCameraPosInScene(const Camera& camera, Vector3 bottom, float cameraZ = Here) {
        return bottom.y + GetViewportCenterInWorldPoint(camera, bottom.z, cameraZ).y;
    }
    // The nearest place from which nothing beyond the edges is seen.
    static Vector2 GetAdjustedWorldCenterPoint(const Camera& camera, const Edges& edges, float x, float y);
    static void FixCameraToBoundries(const Camera& camera, Object& moved, const Edges& edges, bool horizontal, bool vertical);

private:
    static constexpr float Here = std::numeric_limits<float>::infinity();
};

}  // namespace framework
