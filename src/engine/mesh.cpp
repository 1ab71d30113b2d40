/*
 * Finds meshes in templates, checks them, and hands them to the card when they are first drawn.
 * `Finish` comes before `Array`: it validates the lists and works out the box, the bones in use
 * and the reach, and `Upload` relies on those checks when it narrows indices and renumbers bones.
 * `Array` uploads once and keeps the vertex array, whose name also marks the mesh as uploaded. The
 * destructor releases the buffers and takes their size off the costs again.
 */
#include "engine/mesh.h"

#include <epoxy/gl.h>

#include <cstddef>
#include <glm/gtc/packing.hpp>
#include <glm/packing.hpp>
#include <stdexcept>

#include "engine/costs.h"
#include "engine/engine.h"
#include "engine/looks.h"
#include "engine/renderer.h"
#include "engine/template.h"
#include "engine/window.h"

namespace engine {

// Made at the first request for "quad" and then shared by all who ask for it.
static PerRun<std::shared_ptr<Mesh>> quad;

static std::shared_ptr<Mesh> MakeQuad() {
    auto made = std::make_shared<Mesh>();
    made->name = "quad";
    made->places = {{-0.5f, -0.5f, 0}, {0.5f, -0.5f, 0}, {0.5f, 0.5f, 0}, {-0.5f, 0.5f, 0}};
    made->normals.assign(4, {0, 0, -1});
    made->spots = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
    made->corners = {0, 1, 2, 0, 2, 3};
    made->parts = {{0, 6}};
    made->Finish();
    return made;
}

std::shared_ptr<Mesh> Mesh::Load(std::string_view path) {
    if (path == "quad") {
        if (!*quad) *quad = MakeQuad();
        return *quad;
    }
    // "Stage/star#body" asks for the mesh named "body" in the template "Stage/star". Without a "#"
    // the first renderer that has a mesh decides.
    const size_t sign = path.find('#');
    const std::shared_ptr<Template> model = Template::Load(path.substr(0, sign));
    if (!model) return nullptr;
    for (const Ref<MeshRenderer>& renderer : model->Tree().AllBelow<MeshRenderer>(true)) {
        const std::shared_ptr<Mesh>& mesh = renderer->mesh;
        if (!mesh || (sign != std::string_view::npos && mesh->name != path.substr(sign + 1))) continue;
        // The first path a mesh is found by stays with it, even if it is later reached by another.
        if (mesh->path_.empty()) mesh->path_ = path;
        return mesh;
    }
    return nullptr;
}

int Mesh::ShapeNamed(std::string_view shape) const {
    for (size_t i = 0; i < shapes.size(); ++i)
        if (shapes[i].name == shape) return static_cast<int>(i);
    return -1;
}

// Call it once, after the lists are filled: `used_` is appended to, so a second call would list
// its bones twice. Throws at the first rule that is broken.
void Mesh::Finish() {
    const auto demand = [](bool holds, const char* what) {
        if (!holds) throw std::runtime_error(what);
    };
    const size_t count = places.size();
    // An empty list is allowed where the card has a default for it. Joints and shares may be
    // missing only if the mesh has no bones.
    const auto fits = [count](const auto& list, bool mayMiss = true) { return list.size() == count || (mayMiss && list.empty()); };
    demand(count > 0 && !corners.empty(), "a mesh without points");
    demand(count <= 1 << 16, "a mesh with too many points");  // cards of phones count them in two bytes
    demand(fits(normals) && fits(spots) && fits(spots2) && fits(shades), "a mesh whose points lack values");
    demand(fits(joints, bones.empty()) && fits(shares, bones.empty()), "a mesh whose points follow no bone");
    for (const uint32_t corner : corners) demand(corner < count, "a triangle without a point");
    // Subtracting instead of adding keeps large numbers from wrapping round. With 6 corners, a
    // part of 6 from 3 on fails, as only 3 are left.
    for (const Part& part : parts) demand(part.first <= corners.size() && part.count <= corners.size() - part.first, "a mesh part without triangles");
    for (const Shape& shape : shapes) {
        demand(shape.points.size() == shape.moves.size(), "a shape whose points do not move");
        for (const uint32_t point : shape.points) demand(point < count, "a shape without a point");
    }
    box_ = {places.front(), places.front()};
    for (const Vector3& place : places) {
        box_.low = glm::min(box_.low, place);
        box_.high = glm::max(box_.high, place);
    }
    // True once a spot lies outside 0..1 by more than 0.001, a slack for rounding: 1.0005 does not
    // count, 1.01 does.
    for (const Vector2& spot : spots) repeats_ |= std::max(std::abs(spot.x - 0.5f), std::abs(spot.y - 0.5f)) > 0.501f;
    if (bones.empty()) return;
    std::vector<bool> used(bones.size());
    for (size_t i = 0; i < count; ++i)
        for (int k = 0; k < 4; ++k) {
            // Joints with a share of 0 must be in range as well, since `Upload` looks up all four.
            demand(joints[i][k] < bones.size(), "a point follows a bone that is missing");
            if (shares[i][k]) used[joints[i][k]] = true;
        }
    for (size_t i = 0; i < bones.size(); ++i)
        if (used[i]) used_.push_back(static_cast<uint16_t>(i));
    // Only bones that pull on some point count towards the limit, so a mesh of 90 bones passes if
    // it uses 40.
    demand(used_.size() <= MostBones, "a mesh that follows too many bones");
    if (used_.empty()) used_.push_back(0);
    // The farthest any point lies from the origin once the first bone's `rest` is applied.
    for (const Vector3& place : places) reach_ = std::max(reach_, glm::length(TimesPoint(bones.front().rest, place)));
}

// On the card

namespace {
// The defaults serve meshes that lack a list: a normal along +Y (511 is the largest signed ten-bit
// number), opaque white, and the full share on joint 0. `Describe` names these types and offsets
// to the card, so both must change together.
struct Rest {                     // of a point, beside its place
    uint32_t normal = 511 << 10;  // ten bits each
    Vector2 spot{0};
    uint32_t spot2 = 0;  // halves are enough for make-up
    uint32_t shade = 0xffffffff;
    std::array<uint8_t, 4> joints{}, shares{255, 0, 0, 0};
};

// The destructor subtracts what `Upload` added, so the number of places and corners must stay the
// same in between. A quad takes 4 * (12 + 28) + 6 * 2 = 172 bytes.
size_t OnCard(const Mesh& mesh) { return mesh.places.size() * (sizeof(Vector3) + sizeof(Rest)) + mesh.corners.size() * sizeof(uint16_t); }
}  // namespace

Mesh::~Mesh() {
    if (!array_) return;
    // The costs are corrected even when nothing is drawn and the GL calls are skipped.
    costs.buffers -= OnCard(*this);
    if (!Window::Draws()) return;
    glDeleteVertexArrays(1, &array_);
    const unsigned buffers[] = {places_, rest_, corners_};
    glDeleteBuffers(3, buffers);
}

void Mesh::Upload() {
    std::vector<uint8_t> numbers(bones.size());
    // Turns a bone's index into its position in `used_`: with bones 2, 5 and 9 in use, bone 5
    // becomes 1. Unused bones stay 0, which does no harm as their share is 0.
    for (size_t i = 0; i < used_.size(); ++i) numbers[used_[i]] = static_cast<uint8_t>(i);
    std::vector<Rest> rest(places.size());
    for (size_t i = 0; i < rest.size(); ++i) {
        if (!normals.empty()) rest[i].normal = glm::packSnorm3x10_1x2(Vector4(normals[i], 0));
        if (!spots.empty()) rest[i].spot = spots[i];
        // Without second coordinates the first ones are repeated.
        rest[i].spot2 = glm::packHalf2x16(spots2.empty() ? rest[i].spot : spots2[i]);
        if (!shades.empty()) rest[i].shade = shades[i];
        if (bones.empty()) continue;
        rest[i].shares = shares[i];
        for (int k = 0; k < 4; ++k) rest[i].joints[k] = numbers[joints[i][k]];
    }
    const auto fill = [](unsigned& buffer, unsigned kind, const auto& list) {
        glGenBuffers(1, &buffer);
        glBindBuffer(kind, buffer);
        glBufferData(kind, static_cast<GLsizeiptr>(list.size() * sizeof(list[0])), list.data(), GL_STATIC_DRAW);
    };
    // A bound vertex array would remember the corner buffer bound below, so none may be bound
    // here.
    glBindVertexArray(0);
    fill(places_, GL_ARRAY_BUFFER, places);
    fill(rest_, GL_ARRAY_BUFFER, rest);
    // Two bytes suffice because `Finish` allows at most 65536 points, the highest index being
    // 65535.
    fill(corners_, GL_ELEMENT_ARRAY_BUFFER, std::vector<uint16_t>(corners.begin(), corners.end()));
    costs.buffers += OnCard(*this);
    costs.sent += OnCard(*this);
}

// The first call leaves the array bound, later ones bind nothing, so callers should not count on
// it.
unsigned Mesh::Array() {
    if (!array_) {
        Upload();
        glGenVertexArrays(1, &array_);
        glBindVertexArray(array_);
        Describe(places_);
    }
    return array_;
}

// Writes into the vertex array that is bound. The places are a parameter, so that another buffer
// of them can be combined with this mesh's other values and corners.
void Mesh::Describe(unsigned places) {
    const auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
    constexpr GLsizei stride = sizeof(Rest);
    for (unsigned i = 0; i < 7; ++i) glEnableVertexAttribArray(i);
    glBindBuffer(GL_ARRAY_BUFFER, places);
    glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vector3), nullptr);
    // Each pointer call remembers the buffer bound at that moment, so this must stand between the
    // places and the rest.
    glBindBuffer(GL_ARRAY_BUFFER, rest_);
    glVertexAttribPointer(1, 4, GL_INT_2_10_10_10_REV, true, stride, at(offsetof(Rest, normal)));
    glVertexAttribPointer(2, 2, GL_FLOAT, false, stride, at(offsetof(Rest, spot)));
    glVertexAttribPointer(3, 2, GL_HALF_FLOAT, false, stride, at(offsetof(Rest, spot2)));
    glVertexAttribPointer(4, 4, GL_UNSIGNED_BYTE, true, stride, at(offsetof(Rest, shade)));
    // Joints stay whole numbers to serve as indices, while shares are scaled so that 255 becomes
    // 1.
    glVertexAttribIPointer(5, 4, GL_UNSIGNED_BYTE, stride, at(offsetof(Rest, joints)));
    glVertexAttribPointer(6, 4, GL_UNSIGNED_BYTE, true, stride, at(offsetof(Rest, shares)));
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, corners_);
}

}  // namespace engine
