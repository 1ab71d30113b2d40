#include "engine/camera.h"

#include <glm/ext/matrix_clip_space.hpp>

#include "engine/drawing.h"
#include "engine/engine.h"
#include "engine/lens_shift.h"
#include "engine/template.h"

namespace engine {

namespace {
const Registered<Camera, LensShift> registered;
PerRun<std::vector<Camera*>> cameras;  // switched on, in the order in which that happened
}  // namespace

void Camera::OnEnabled() { cameras->push_back(this); }
void Camera::OnDisabled() { std::erase(*cameras, this); }

Ref<Camera> Camera::Main() {
    Ref<Camera> first;
    for (Camera* camera : *cameras) {
        if (camera->Expired()) continue;  // destroyed in this frame
        if (camera->object->Tag() == "MainCamera") return camera;
        if (!first) first = camera;
    }
    // That of a level which just wakes is not switched on yet.
    const Ref<Object> waking = Object::FindTagged("MainCamera");
    const Ref<Camera> main = waking ? waking->Get<Camera>() : nullptr;
    return main && main->Working() ? main : first;
}

std::vector<Ref<Camera>> Camera::All() {
    std::vector<Ref<Camera>> all(cameras->begin(), cameras->end());
    std::erase_if(all, [](const Ref<Camera>& camera) { return !camera; });  // destroyed in this frame
    std::ranges::stable_sort(all, {}, [](const Ref<Camera>& camera) { return camera->depth; });
    return all;
}

bool Camera::Sees(int layer) const {
    static const int interface = LayerNamed("UI"), popups = LayerNamed("Popups");
    return layers.empty() ? layer != interface && layer != popups : std::ranges::find(layers, layer) != layers.end();
}

Vector2 Camera::PixelSize() const {
    const Vector2 whole = target ? Vector2(target->Width(), target->Height()) : Vector2(Screen::Width(), Screen::Height());
    return glm::max(whole * Vector2(viewport.z, viewport.w), Vector2(1));
}

Matrix Camera::View() const { return Undone(Placed(object->WorldPosition(), object->WorldRotation(), Vector3(1))); }

Matrix Camera::Projection() const {
    const Vector2 pixels = PixelSize();
    const float aspect = pixels.x / pixels.y;
    if (orthographic) return glm::orthoLH_NO(-size * aspect, size * aspect, -size, size, nearest, farthest);
    Matrix projection = glm::perspectiveLH_NO(glm::radians(std::clamp(fieldOfView, 0.1f, 179.f)), aspect, std::max(nearest, 1e-4f), farthest);
    projection[2] = Vector4(LensShift::Of(*object), projection[2].z, projection[2].w);
    return projection;
}

static Vector2 Corner(const Camera& camera) {
    const Vector2 part(camera.viewport.z, camera.viewport.w);
    return camera.PixelSize() / glm::max(part, Vector2(1e-6f)) * Vector2(camera.viewport);
}

Vector3 Camera::ToViewport(Vector3 world) const {
    const Vector4 seen = View() * Vector4(world, 1);
    const Vector4 place = Projection() * seen;
    const float w = std::abs(place.w) < 1e-6f ? 1e-6f : place.w;
    return {place.x / w * 0.5f + 0.5f, place.y / w * 0.5f + 0.5f, seen.z};
}

Vector3 Camera::FromViewport(Vector3 point) const {
    const Matrix projection = Projection();
    const float across = orthographic ? 1 : point.z;
    const Vector2 aside = Vector2(point) * 2.f - 1.f - Vector2(projection[2]);
    const Vector3 seen{aside.x / projection[0][0] * across, aside.y / projection[1][1] * across, point.z};
    return object->WorldPosition() + object->WorldRotation() * seen;
}

Vector3 Camera::ToScreen(Vector3 world) const {
    const Vector3 place = ToViewport(world);
    return {Corner(*this) + Vector2(place) * PixelSize(), place.z};
}

Vector3 Camera::ToWorld(Vector3 screen) const { return FromViewport({(Vector2(screen) - Corner(*this)) / PixelSize(), screen.z}); }

Ray Camera::RayThrough(Vector2 screen) const {
    const Vector3 from = ToWorld({screen, nearest});
    const Vector3 towards = orthographic ? object->Forward() : from - object->WorldPosition();
    return {from, glm::normalize(towards)};
}

void Camera::Render(std::shared_ptr<RenderTexture> into) {
    const std::shared_ptr<RenderTexture> own = target;
    if (into) target = std::move(into);
    Drawing::Render(*this);
    target = own;
}

void Camera::CopyFrom(const Camera& other) {
    orthographic = other.orthographic;
    size = other.size;
    fieldOfView = other.fieldOfView;
    nearest = other.nearest;
    farthest = other.farthest;
    depth = other.depth;
    clear = other.clear;
    color = other.color;
    viewport = other.viewport;
    layers = other.layers;
    target = other.target;
    effect = other.effect;
}

}  // namespace engine
