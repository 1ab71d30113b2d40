/*
 * Hands meshes, meshes on bones and sprites to a DrawList and works out their boxes in the world.
 * For a skinned mesh Draw goes in a fixed order: Shown picks the mesh, Pulled adds the weighted
 * shapes, FindBoneMatrices lists the matrices of the used bones and AddLegs may append to them.
 * The pulled points stay on the card and are sent again only when mesh or weights change. Posed
 * uses the same steps for shapes and bones, but returns a new mesh.
 */
#include "engine/renderer.h"

#include <epoxy/gl.h>

#include "engine/costs.h"
#include "engine/drawing.h"
#include "engine/looks.h"
#include "engine/spotlight.h"
#include "engine/window.h"

namespace engine {

namespace {
const Registered<MeshRenderer, SkinnedRenderer, SpriteRenderer, Light, Spotlight, StageBeams> registered;
}  // namespace

// own_ remembers the copy made for a slot. If another material is there, at the first call or
// after a replacement, that one is copied; being weak, own_ does not keep a replaced copy alive.
// An empty slot or an index out of range gives null.
std::shared_ptr<Material> Renderer::OwnMaterial(size_t index) {
    if (index >= materials.size() || !materials[index]) return nullptr;
    own_.resize(std::max(own_.size(), index + 1));
    if (own_[index].lock() != materials[index]) own_[index] = materials[index] = materials[index]->Copy();
    return materials[index];
}

std::vector<std::shared_ptr<Material>> Renderer::OwnMaterials() {
    for (size_t i = 0; i < materials.size(); ++i) OwnMaterial(i);
    return materials;
}

// The box round a box that was moved and turned.
static Bounds Moved(const Bounds& box, const Matrix& to) {
    const Vector3 middle = TimesPoint(to, box.Center()), half = box.Size() * 0.5f;
    // The matrix's columns are where the axes go; their absolute values, each times half the size,
    // add up to the furthest reach. A quarter turn about z makes (1, 2, 0) of half (2, 1, 0).
    const Vector3 reach = glm::abs(Vector3(to[0])) * half.x + glm::abs(Vector3(to[1])) * half.y + glm::abs(Vector3(to[2])) * half.z;
    return {middle - reach, middle + reach};
}

// Meshes

Bounds MeshRenderer::WorldBounds() const {
    return mesh ? Moved(mesh->Box(), object->World()) : Bounds{object->WorldPosition(), object->WorldPosition()};
}

void MeshRenderer::Draw(DrawList& list) {
    if (mesh) list.Add(*this, *mesh, mesh->Array(), {&object->World(), 1}, object->WorldPosition());
}

// On bones

SkinnedRenderer::~SkinnedRenderer() {
    // Draw makes both names together, so array_ answers for places_ too.
    if (!array_ || !Window::Draws()) return;
    glDeleteVertexArrays(1, &array_);
    glDeleteBuffers(1, &places_);
}

void SkinnedRenderer::FollowBonesOf(const Object& body) {
    if (!mesh) return;
    bones.resize(mesh->bones.size());
    for (size_t i = 0; i < bones.size(); ++i)
        if (const Ref<Object> bone = body.FindBelow(mesh->bones[i].name)) bones[i] = bone;
}

void SkinnedRenderer::SetShape(int index, float weight) {
    if (index < 0 || index >= ShapeCount()) return;
    // The mesh may have been replaced by one with more or fewer shapes; weights that are new start
    // at 0.
    weights_.resize(mesh->shapes.size());
    weights_[index] = weight;
}

Mesh& SkinnedRenderer::Shown() {
    if (seenFromNear) return *(round_ = mesh->Round());
    // The round mesh may be freed below. A later mesh could get the same address, and Draw would
    // take its points for already sent, so the pointer is forgotten.
    if (round_) drawnMesh_ = nullptr;
    round_ = nullptr;
    return *mesh;
}

std::vector<Vector3> SkinnedRenderer::Pulled(const Mesh& shown) const {
    std::vector<Vector3> places = shown.places;
    for (size_t i = 0; i < shown.shapes.size() && i < weights_.size(); ++i) {
        // Weight 50 adds half of each move; several shapes add up.
        const float part = weights_[i] / 100;
        const Mesh::Shape& shape = shown.shapes[i];
        if (part != 0)
            for (size_t k = 0; k < shape.points.size(); ++k) places[shape.points[k]] += shape.moves[k] * part;
    }
    return places;
}

// Where points of the mesh go with each bone that is used. A bone that is gone leaves them with the renderer's object.
void SkinnedRenderer::FindBoneMatrices(const Mesh& shown, std::vector<Matrix>& out) const {
    out.clear();
    // The matrices stand in the order of UsedBones, not of bones. Posed and AddLegs count on that.
    for (const uint16_t index : shown.UsedBones()) {
        const Object* const bone = index < bones.size() ? bones[index].Get() : nullptr;
        out.push_back(bone ? bone->World() * shown.bones[index].rest : object->World());
    }
    // Posed needs a first matrix even if no bone is used.
    if (out.empty()) out.push_back(object->World());
}

// What hangs on the bones of a skirt lies over raised legs. The card gets hips and thighs behind the bones, and in the hips' place the number of
// the first bone that hangs.
static void AddLegs(const SkinnedRenderer& skirt, const Mesh& shown, std::vector<Matrix>& out) {
    const auto hangs = [&](uint16_t bone) { return bone < shown.bones.size() && shown.bones[bone].name.find("Skirt") != std::string::npos; };
    const std::vector<uint16_t>& used = shown.UsedBones();
    const auto first = std::ranges::find_if(used, hangs);
    if (first == used.end() || out.size() + 3 > MostBones) return;
    // Fat at 100 gives 1.3, which stretches the thighs along their y axis alone.
    const float thick = 1 + skirt.Shape(shown.ShapeNamed("Fat")) * 0.003f;
    for (const std::string_view name : {"Spine", "L Thigh", "R Thigh"}) {
        const auto bone = std::ranges::find_if(skirt.bones, [&](const Ref<Object>& one) { return one && one->Name().ends_with(name); });
        // All three or none: what was added before the missing one is taken off again.
        if (bone == skirt.bones.end()) return out.resize(used.size());
        Matrix& leg = out.emplace_back((*bone)->World());
        // A place among the used bones, not a bone's number: with 4, 7 and 9 used and 7 the first
        // that hangs, it is 1. It replaces the position; the three axes stay.
        if (name == "Spine") leg[3] = Vector4(static_cast<float>(first - used.begin()));
        else leg[1] *= thick;
    }
}

std::shared_ptr<Mesh> SkinnedRenderer::Posed() const {
    if (!mesh) return nullptr;
    std::vector<Matrix> matrices;
    FindBoneMatrices(*mesh, matrices);
    // Leads from a bone's number in the mesh to its matrix. With bones 2 and 5 used, 5 leads to 1.
    std::vector<uint16_t> numbers(std::max<size_t>(mesh->bones.size(), 1));
    for (size_t i = 0; i < mesh->UsedBones().size(); ++i) numbers[mesh->UsedBones()[i]] = static_cast<uint16_t>(i);
    auto posed = std::make_shared<Mesh>();
    posed->name = mesh->name;
    posed->places = Pulled(*mesh);
    posed->normals = mesh->normals;
    posed->spots = mesh->spots;
    posed->spots2 = mesh->spots2;
    posed->shades = mesh->shades;
    posed->corners = mesh->corners;
    posed->parts = mesh->parts;
    for (size_t i = 0; i < posed->places.size(); ++i) {
        Matrix to = matrices[0];
        // Without joints the first matrix moves the whole mesh. Otherwise up to four are mixed by
        // shares in 255ths, so 51 counts for a fifth.
        if (!mesh->joints.empty()) {
            to = Matrix(0);
            for (int k = 0; k < 4; ++k)
                if (mesh->shares[i][k]) to += matrices[numbers[mesh->joints[i][k]]] * (static_cast<float>(mesh->shares[i][k]) / 255);
        }
        posed->places[i] = TimesPoint(to, posed->places[i]);
        if (!posed->normals.empty()) posed->normals[i] = TimesDirection(to, posed->normals[i]);
    }
    posed->Finish();
    return posed;
}

// No pose brings a point much further from the first bone than the mesh's own, which stands upright.
Bounds SkinnedRenderer::WorldBounds() const {
    const Object* const root = mesh && !mesh->bones.empty() && !bones.empty() ? bones.front().Get() : nullptr;
    if (!root) return MeshRenderer::WorldBounds();
    const Matrix& world = root->World();
    // The columns' lengths are the scales, and the largest covers every direction. A reach of 1 at
    // scale 2 gives 2.5 to each side.
    const float scale = std::max({glm::length(Vector3(world[0])), glm::length(Vector3(world[1])), glm::length(Vector3(world[2]))});
    const Vector3 reach(mesh->Reach() * scale * 1.25f), middle(world[3]);
    return {middle - reach, middle + reach};
}

void SkinnedRenderer::Draw(DrawList& list) {
    if (!mesh) return;
    Mesh& shown = Shown();
    unsigned array = shown.Array();
    // With all weights at 0 the mesh's own array will do. Points sent earlier can still be used
    // afterwards, since drawn_ keeps the weights they have.
    if (std::ranges::any_of(weights_, [](float weight) { return weight != 0; })) {
        if (!array_) {
            glGenVertexArrays(1, &array_);
            glGenBuffers(1, &places_);
        }
        if (drawnMesh_ != &shown) {
            // OpenGL records the layout of points in the array that is bound, so this comes before
            // Describe.
            glBindVertexArray(array_);
            shown.Describe(places_);
        }
        if (drawnMesh_ != &shown || drawn_ != weights_) {
            const std::vector<Vector3> places = Pulled(shown);
            glBindBuffer(GL_ARRAY_BUFFER, places_);
            glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(places.size() * sizeof(Vector3)), places.data(), GL_DYNAMIC_DRAW);
            costs.sent += places.size() * sizeof(Vector3);
            drawnMesh_ = &shown;
            drawn_ = weights_;
        }
        array = array_;
    }
    // Shared by all skinned renderers; its contents last until the next one draws.
    static std::vector<Matrix> matrices;
    FindBoneMatrices(shown, matrices);
    AddLegs(*this, shown, matrices);
    // Bones can be far from the renderer's object, so the first bone tells the place if there is
    // one.
    const Object* const root = bones.empty() ? nullptr : bones.front().Get();
    list.Add(*this, shown, array, matrices, root ? root->WorldPosition() : object->WorldPosition());
}

// Flat

Rect SpriteRenderer::LocalRect() const {
    if (!sprite) return {};
    // The pivot is a share of the size: 200 by 100 pixels at 0.01 with pivot (0.5, 0.5) give 2 by
    // 1, from (-1, -0.5).
    const Vector2 size = sprite->size * unitsPerPixel;
    return {-sprite->pivot * size, size};
}

Bounds SpriteRenderer::WorldBounds() const {
    const Rect rect = LocalRect();
    return Moved({{rect.Min(), 0}, {rect.Max(), 0}}, object->World());
}

void SpriteRenderer::Draw(DrawList& list) {
    if (!sprite || color.a <= 0) return;
    const Vector2 low = LocalRect().Min(), high = LocalRect().Max();
    // Flipping swaps the picture's coordinates, not the corners, so the rectangle stays where it
    // is.
    const float left = flipped ? 1 : 0;
    const uint32_t tint = Packed(color);
    const auto at = [&](float x, float y) { return object->ToWorld({x, y, 0}); };
    list.StandAt(object->WorldPosition(), order);
    list.Quad({{at(low.x, low.y), {left, 0}, tint},
               {at(high.x, low.y), {1 - left, 0}, tint},
               {at(high.x, high.y), {1 - left, 1}, tint},
               {at(low.x, high.y), {left, 1}, tint}},
              sprite->texture.get(), Blend::Alpha, materials.empty() ? nullptr : materials.front().get());
}

}  // namespace engine
