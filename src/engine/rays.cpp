/*
 * Tests rays against boxes, spheres, capsules and meshes that objects carry. A collider stands in
 * a shared list while it is switched on; Rays walks that list, passes over layers that were not
 * asked for and sorts the hits by distance. Collider::Hit brings the ray into the object's
 * directions and to length 1, the shape's Meet answers with a distance and a normal, and Hit turns
 * these into a place and a normal in the world. A negative distance means a miss.
 */
#include "engine/rays.h"

#include <algorithm>

#include "engine/engine.h"
#include "engine/mesh.h"
#include "engine/renderer.h"

namespace engine {

namespace {
const Registered<BoxCollider, SphereCollider, CapsuleCollider, MeshCollider> registered;
PerRun<std::vector<Collider*>> colliders;  // switched on

float Largest(Vector3 v) { return std::max({std::abs(v.x), std::abs(v.y), std::abs(v.z)}); }

// Where a ray of length 1 comes into a sphere around 0; before 0 if it does not, or starts inside.
float IntoSphere(Vector3 origin, Vector3 direction, float radius) {
    // Solves t * t + 2 * along * t + outside = 0 for the smaller t. From (0, 0, -3) along +z at
    // radius 1, along is -3, outside 8 and root 1, so the ray comes in at 3 - 1 = 2.
    const float along = glm::dot(origin, direction), outside = glm::dot(origin, origin) - radius * radius;
    const float root = along * along - outside;
    return root < 0 || outside < 0 ? -1 : -along - std::sqrt(root);
}
}  // namespace

void Collider::OnEnabled() { colliders->push_back(this); }
void Collider::OnDisabled() { std::erase(*colliders, this); }

std::optional<RayHit> Collider::Hit(const Ray& ray, float within) const {
    const float length = glm::length(ray.direction);
    if (!Working() || !(length > 0)) return std::nullopt;
    // Flat things have no inverse: the shape is measured in the world's sizes instead.
    const Quaternion turn = object->WorldRotation(), back = glm::inverse(turn);
    // Place and turn are undone but scale is not, so the distance from Meet can be held against
    // within as it is.
    const Local local{{back * (ray.origin - object->WorldPosition()), back * (ray.direction / length)}, object->WorldScale()};
    const Found found = Meet(local);
    // Put this way round, a distance that is not a number counts as a miss too.
    if (!(found.distance >= 0 && found.distance <= within)) return std::nullopt;
    auto* const self = const_cast<Collider*>(this);
    return RayHit{self, object, found.distance, ray.origin + ray.direction / length * found.distance, turn * found.normal, found.spot, found.spot2};
}

Collider::Found BoxCollider::Meet(const Local& local) const {
    const Vector3 half = glm::abs(size * local.scale) * 0.5f, origin = local.ray.origin - center * local.scale;
    // Each axis makes a slab; the ray is in the box from the last slab it enters to the first it
    // leaves. From z = -3 along +z with half 0.5, enters is 2.5, leaves 3.5 and the normal (0, 0,
    // -1).
    float enters = -std::numeric_limits<float>::infinity(), leaves = -enters;
    Found found;
    for (int i = 0; i < 3; ++i) {
        const float direction = local.ray.direction[i];
        if (direction == 0) {
            if (std::abs(origin[i]) > half[i]) return {};
            continue;
        }
        const float side = direction > 0 ? -1.f : 1.f;
        const float in = (side * half[i] - origin[i]) / direction;
        leaves = std::min(leaves, (-side * half[i] - origin[i]) / direction);
        // The latest entry decides which side was hit; where two are equal, at an edge, the
        // earlier axis keeps the normal.
        if (in <= enters) continue;
        enters = in;
        found.normal = Vector3(0);
        found.normal[i] = side;
    }
    // A start inside leaves enters negative, which Hit refuses.
    found.distance = enters <= leaves ? enters : -1;
    return found;
}

Collider::Found SphereCollider::Meet(const Local& local) const {
    const Vector3 origin = local.ray.origin - center * local.scale;
    const float size = radius * Largest(local.scale);
    Found found;
    found.distance = IntoSphere(origin, local.ray.direction, size);
    if (size > 0) found.normal = (origin + local.ray.direction * found.distance) / size;
    return found;
}

Collider::Found CapsuleCollider::Meet(const Local& local) const {
    const float size = radius * std::max(std::abs(local.scale.x), std::abs(local.scale.z));
    // Height 2 and radius 0.5 at scale 1 give 0.5. A height within the width gives 0, and both
    // ends are one ball.
    const float half = std::max(0.f, std::abs(height * local.scale.y) / 2 - size);  // from the middle to that of a round end
    const Vector3 origin = local.ray.origin - center * local.scale, direction = local.ray.direction;
    const auto nearestOnAxis = [&](Vector3 place) { return Vector3(0, std::clamp(place.y, -half, half), 0); };
    // A start between the ends can lie outside both balls, and one of them would then report a hit
    // further on. So the inside of the whole capsule is ruled out first.
    if (size <= 0 || glm::length(origin - nearestOnAxis(origin)) < size) return {};

    float distance = -1;
    const auto take = [&](float at) {
        if (at >= 0 && (distance < 0 || at < distance)) distance = at;
    };
    // The round ends, then the wall between them.
    take(IntoSphere(origin - Vector3(0, half, 0), direction, size));
    take(IntoSphere(origin + Vector3(0, half, 0), direction, size));
    // The wall is met as a circle seen from above. There the direction is shorter than 1, hence
    // the division by flat; a vertical ray has flat 0 and can only come in through an end.
    const float flat = direction.x * direction.x + direction.z * direction.z;
    const float along = origin.x * direction.x + origin.z * direction.z;
    const float root = along * along - flat * (origin.x * origin.x + origin.z * origin.z - size * size);
    if (flat > 0 && root >= 0) {
        const float at = (-along - std::sqrt(root)) / flat;
        if (std::abs(origin.y + direction.y * at) <= half) take(at);
    }
    const Vector3 place = origin + direction * distance;
    return {distance, (place - nearestOnAxis(place)) / size, {}, {}};
}

void MeshCollider::OnCreated() {
    // Taken once: a mesh that the renderer gets later does not reach the collider.
    if (mesh) return;
    if (const Ref<MeshRenderer> renderer = object->Get<MeshRenderer>()) mesh = renderer->mesh;
}

// Whether the ray comes into the box; saves most meshes the look at their triangles.
static bool Meets(const Bounds& bounds, Vector3 origin, Vector3 direction) {
    float enters = 0, leaves = std::numeric_limits<float>::infinity();
    for (int i = 0; i < 3; ++i) {
        const float a = (bounds.low[i] - origin[i]) / direction[i], b = (bounds.high[i] - origin[i]) / direction[i];
        if (std::isnan(a) || std::isnan(b)) continue;  // along a side
        enters = std::max(enters, std::min(a, b));
        leaves = std::min(leaves, std::max(a, b));
    }
    // The slack is for rounding: the box of a flat mesh may have no thickness, and then enters and
    // leaves are equal.
    return enters <= leaves * 1.0001f;
}

Collider::Found MeshCollider::Meet(const Local& local) const {
    const Vector3 scale = local.scale;
    if (!mesh || scale.x == 0 || scale.y == 0 || scale.z == 0) return {};
    // The direction is not brought back to length 1, so at stays a distance in the world. At scale
    // 2, a start at z = -4 becomes -2 and the direction 0.5; a triangle at 1 is met at (1 + 2) /
    // 0.5 = 6, as from -4 to 2.
    const Vector3 origin = local.ray.origin / scale, direction = local.ray.direction / scale;
    if (!Meets(mesh->Box(), origin, direction)) return {};

    // Corners run so that the normal points along a ray that sees the front; a mirrored object turns that round.
    const float front = scale.x * scale.y * scale.z > 0 ? 1.f : -1.f;
    float distance = std::numeric_limits<float>::infinity();
    size_t nearest = 0;
    Vector2 share(0);
    for (size_t i = 0; i + 2 < mesh->corners.size(); i += 3) {
        const Vector3& corner = mesh->places[mesh->corners[i]];
        const Vector3 one = mesh->places[mesh->corners[i + 1]] - corner, two = mesh->places[mesh->corners[i + 2]] - corner;
        const Vector3 across = glm::cross(direction, two);
        const float size = glm::dot(one, across);
        // A ray in the triangle's plane has size 0 and ends here as well, before anything is
        // divided by it.
        if (size * front >= 0) continue;
        const Vector3 from = origin - corner;
        // The shares of the second and third corner at the point that is hit. The first corner has
        // the rest, so neither may be negative nor their sum above 1.
        const float first = glm::dot(from, across) / size;
        if (first < 0 || first > 1) continue;
        const Vector3 over = glm::cross(from, one);
        const float second = glm::dot(direction, over) / size;
        if (second < 0 || first + second > 1) continue;
        const float at = glm::dot(two, over) / size;
        if (at < 0 || at >= distance) continue;
        distance = at;
        nearest = i;
        share = {first, second};
    }
    if (distance == std::numeric_limits<float>::infinity()) return {};

    const uint32_t* const corners = &mesh->corners[nearest];
    const auto mixed = [&](const std::vector<Vector2>& spots) {
        if (spots.empty()) return Vector2(0);
        return spots[corners[0]] * (1 - share.x - share.y) + spots[corners[1]] * share.x + spots[corners[2]] * share.y;
    };
    const Vector3 a = mesh->places[corners[0]] * scale, b = mesh->places[corners[1]] * scale, c = mesh->places[corners[2]] * scale;
    return {distance, glm::normalize(glm::cross(c - a, b - a)) * front, mixed(mesh->spots), mixed(mesh->spots2)};
}

uint32_t Rays::SeenBy(const Camera& camera) {
    uint32_t layers = 0;
    for (int layer = 0; layer < 32; ++layer)
        if (camera.Sees(layer)) layers |= 1u << layer;
    return layers;
}

std::vector<RayHit> Rays::All(const Ray& ray, float within, uint32_t layers) {
    std::vector<RayHit> hits;
    for (const Collider* const one : *colliders)
        if (layers & 1u << (one->object->Layer() & 31))
            if (auto hit = one->Hit(ray, within)) hits.push_back(*hit);
    // Stable, so at equal distances the collider that was switched on earlier stays in front.
    std::ranges::stable_sort(hits, {}, &RayHit::distance);
    return hits;
}

std::optional<RayHit> Rays::Nearest(const Ray& ray, float within, uint32_t layers) {
    const std::vector<RayHit> hits = All(ray, within, layers);
    return hits.empty() ? std::nullopt : std::optional(hits.front());
}

// Hit shortens the direction to 1, so it is within that ends the ray at the second point. Two
// equal points give length 0 and no hit.
std::optional<RayHit> Rays::Between(Vector3 from, Vector3 to, uint32_t layers) { return Nearest({from, to - from}, glm::length(to - from), layers); }

}  // namespace engine
