// Triangles: what models are made of. Shared by all who show them, so nobody changes one after it was made.
//
// A mesh may follow bones, each point up to four of them, and have shapes into which it can be pulled.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/math.h"

namespace engine {

struct Bounds {
    Vector3 low{0}, high{0};
    Vector3 Center() const { return (low + high) * 0.5f; }
    Vector3 Size() const { return high - low; }
};

class Mesh {
public:
    Mesh() = default;
    Mesh(const Mesh&) = delete;
    ~Mesh();
    // The first mesh of a model, or the one of that name: "Stage/arch" or "Stage/arch#pillar". "quad" is a square of
    // size 1 that faces back along z, so towards a camera that looks along it.
    static std::shared_ptr<Mesh> Load(std::string_view path);
    const std::string& Path() const { return path_; }

    std::string name, model;  // the path of the model that it is of
    std::vector<Vector3> places, normals;
    std::vector<Vector2> spots, spots2;  // in the pictures, from the lower left; the second ones may be missing
    std::vector<uint32_t> shades;        // colours that multiply the picture's: soft shadows; may be missing

    std::vector<uint32_t> corners;  // three for a triangle
    struct Part {
        uint32_t first, count;  // of the corners
    };
    std::vector<Part> parts;  // each has a material of its own

    struct Bone {
        std::string name;
        Matrix rest;  // brings points of the mesh into the bone's own space
    };
    std::vector<Bone> bones;
    std::vector<std::array<uint8_t, 4>> joints, shares;  // which bones a point follows, and how much: together 255

    struct Shape {
        std::string name;
        std::vector<uint32_t> points;  // only those that move
        std::vector<Vector3> moves;
    };
    std::vector<Shape> shapes;

    // Once, when all is filled in; throws if the parts do not fit together.
    void Finish();
    const Bounds& Box() const { return box_; }
    // How far points are from the first bone at most.
    float Reach() const { return reach_; }
    // Bones that points really follow: the card knows only these, in this order.
    const std::vector<uint16_t>& UsedBones() const { return used_; }
    // Whether its pictures go on beyond their edges.
    bool Repeats() const { return repeats_; }
    // -1 if there is none of that name.
    int ShapeNamed(std::string_view name) const;
    // The same with round outlines, for whoever is seen from near: the first mesh of the model "NAME_near" if there is one, as for hair, whose
    // light says nothing of its shape. Else it is made, once, as long as somebody holds it.
    std::shared_ptr<Mesh> Round();

    // For the renderer: the vertex array on the card, and how to make another one whose places are in a buffer of
    // their own.
    unsigned Array();
    void Describe(unsigned places);

private:
    void Upload();

    std::string path_;
    Bounds box_;
    float reach_ = 0;
    bool repeats_ = false;
    std::vector<uint16_t> used_;
    std::weak_ptr<Mesh> round_;
    unsigned array_ = 0, places_ = 0, rest_ = 0, corners_ = 0;
};

}  // namespace engine
