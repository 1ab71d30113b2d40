// What is seen in the world: meshes, dancers' clothes on their bones, flat pictures, and the light on them.
//
// Materials are shared until somebody asks for a renderer's own ones. A renderer with more materials than its mesh has
// parts draws the last part again with each of the rest, as layers on top: that is how make-up lies on a face.
#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/material.h"
#include "engine/mesh.h"
#include "engine/object.h"
#include "engine/paint.h"
#include "engine/tinted.h"

namespace engine {

class Camera;
class DrawList;

class Renderer : public Component {
public:
    std::vector<std::shared_ptr<Material>> materials;
    int order = 0;  // of things that draw at the same time, higher ones lie on top

    static void Describe(auto& type) { FIELDS(type, materials, order); }

    // A copy that only this renderer uses, made at the first call: what is changed in it shows here alone.
    std::shared_ptr<Material> OwnMaterial(size_t index = 0);
    std::vector<std::shared_ptr<Material>> OwnMaterials();

    // In the world.
    virtual Bounds WorldBounds() const = 0;
    // Called for each camera that may see it.
    virtual void Draw(DrawList& list) = 0;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    friend class Drawing;
    std::vector<std::weak_ptr<Material>> own_;
    size_t place_ = 0;  // among all renderers
    uint64_t sequence_ = 0;
};

class MeshRenderer : public Renderer {
public:
    std::shared_ptr<Mesh> mesh;

    static void Describe(auto& type) {
        type.template Base<Renderer>();
        FIELDS(type, mesh);
    }

    Bounds WorldBounds() const override;
    void Draw(DrawList& list) override;
};

// A mesh that follows bones, which are objects anywhere in the world. Bones, mesh and materials may be replaced.
class SkinnedRenderer final : public MeshRenderer {
public:
    std::vector<Ref<Object>> bones;  // in the order of the mesh's own list
    bool seenFromNear = false;       // it is drawn with round outlines, for up to four times the triangles

    static void Describe(auto& type) {
        type.template Base<MeshRenderer>();
        FIELDS(type, bones);
        type.Field("shapes", &SkinnedRenderer::weights_);
    }

    ~SkinnedRenderer() override;
    // The first object of each bone's name on or below this one; bones that it lacks stay as they are.
    void FollowBonesOf(const Object& body);

    // How far the mesh is pulled into each of its shapes, 0..100.
    int ShapeCount() const { return mesh ? static_cast<int>(mesh->shapes.size()) : 0; }
    float Shape(int index) const { return index >= 0 && index < static_cast<int>(weights_.size()) ? weights_[index] : 0; }
    void SetShape(int index, float weight);
    void SetShape(std::string_view name, float weight) { SetShape(mesh ? mesh->ShapeNamed(name) : -1, weight); }

    // As it stands now, in the space of the world.
    std::shared_ptr<Mesh> Posed() const;

    Bounds WorldBounds() const override;
    void Draw(DrawList& list) override;

private:
    Mesh& Shown();
    std::vector<Vector3> Pulled(const Mesh& shown) const;
    void FindBoneMatrices(const Mesh& shown, std::vector<Matrix>& out) const;

    std::vector<float> weights_;
    std::vector<float> drawn_;  // the weights that the points on the card have
    const Mesh* drawnMesh_ = nullptr;
    std::shared_ptr<Mesh> round_;
    unsigned array_ = 0, places_ = 0;
};

// A picture in the world. Its middle, or its sprite's pivot, is where the object is; it faces back along the object's z.
class SpriteRenderer final : public Renderer, public Tinted {
public:
    std::shared_ptr<Sprite> sprite;
    Color color;
    float unitsPerPixel = 0.01f;
    bool flipped = false;  // left and right

    static void Describe(auto& type) {
        type.template Base<Renderer>();
        FIELDS(type, sprite, color, unitsPerPixel, flipped);
    }

    Rect LocalRect() const;
    Bounds WorldBounds() const override;
    void Draw(DrawList& list) override;

    Color Tint() const override { return color; }
    void SetTint(Color tint) override { color = tint; }
    std::shared_ptr<Sprite> Picture() const override { return sprite; }
    void SetPicture(std::shared_ptr<Sprite> picture) override { sprite = std::move(picture); }
};

// The sun, which shines along the object's z. Each camera sees by the nearest one that is on, the first of several in the same
// place; a level without any has a warm evening sun of its own, and one whose lights are all off is dim.
class Light final : public Component {
public:
    Color color{1, 0.97f, 0.92f, 1};
    float intensity = 1;
    Color ambient{1, 1, 1, 1};  // of the side away from the sun
    // The room's own colours on whoever stands in it, as strong as their alpha says: from above and behind, and from the floor.
    Color rim{0, 0, 0, 0}, floor{0, 0, 0, 0};

    // Up to this height people throw shadows on the floor; on a small stage the rest of them would fall beside it.
    static constexpr float SmallStage = 0.6f;
    float shadows = SmallStage;

    static void Describe(auto& type) { FIELDS(type, color, intensity, ambient, rim, floor, shadows); }

    struct Sun {
        Vector3 way;  // towards it
        float shadows;
    };
    static Sun Over(const Camera& camera);

    Vector3 Middle() const { return object->WorldPosition(); }
    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace engine
