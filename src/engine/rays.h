// Who lies under the finger: rays against shapes that objects carry. Nothing else collides in this game.
//
// Shapes move, turn and grow with their object, on interface elements too. Only those that are switched on are hit. A ray
// that starts inside a shape does not hit it.
#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <vector>

#include "engine/camera.h"
#include "engine/object.h"

namespace engine {

class Collider;
class Mesh;

struct RayHit {
    Ref<Collider> collider;
    Ref<Object> object;
    float distance = 0;
    Vector3 place{0}, normal{0};
    Vector2 spot{0}, spot2{0};  // of meshes: where in the pictures, by both sets of coordinates
};

class Collider : public Component {
public:
    std::optional<RayHit> Hit(const Ray& ray, float within = std::numeric_limits<float>::infinity()) const;

    void OnEnabled() override;
    void OnDisabled() override;

protected:
    // In the directions of the object, but with the sizes of the world.
    struct Local {
        Ray ray;  // of length 1
        Vector3 scale;
    };
    struct Found {
        float distance = -1;  // before 0: none
        Vector3 normal{0};
        Vector2 spot{0}, spot2{0};
    };
    virtual Found Meet(const Local& local) const = 0;
};

class BoxCollider final : public Collider {
public:
    Vector3 center{0}, size{1};
    static void Describe(auto& type) { FIELDS(type, center, size); }

private:
    Found Meet(const Local& local) const override;
};

class SphereCollider final : public Collider {
public:
    Vector3 center{0};
    float radius = 0.5f;
    static void Describe(auto& type) { FIELDS(type, center, radius); }

private:
    Found Meet(const Local& local) const override;
};

// Upright, with round ends; one that is not higher than wide is a sphere.
class CapsuleCollider final : public Collider {
public:
    Vector3 center{0};
    float radius = 0.5f, height = 2;
    static void Describe(auto& type) { FIELDS(type, center, radius, height); }

private:
    Found Meet(const Local& local) const override;
};

// The front of a mesh as it was made, whatever its bones do. Without one of its own it takes that of its object.
class MeshCollider final : public Collider {
public:
    std::shared_ptr<Mesh> mesh;
    static void Describe(auto& type) { FIELDS(type, mesh); }
    void OnCreated() override;

private:
    Found Meet(const Local& local) const override;
};

// Layers are bits; by default all are asked.
class Rays {
public:
    static constexpr float Unlimited = std::numeric_limits<float>::infinity();
    static constexpr uint32_t AllLayers = ~0u;
    static uint32_t SeenBy(const Camera& camera);

    static std::optional<RayHit> Nearest(const Ray& ray, float within = Unlimited, uint32_t layers = AllLayers);
    static std::vector<RayHit> All(const Ray& ray, float within = Unlimited, uint32_t layers = AllLayers);  // nearest first
    static std::optional<RayHit> Between(Vector3 from, Vector3 to, uint32_t layers = AllLayers);
};

}  // namespace engine
