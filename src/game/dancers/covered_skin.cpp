#include "game/dancers/covered_skin.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace game {

using namespace engine;

namespace {

constexpr float Below = 0.01f, Above = 0.03f;  // metres from the skin in which cloth is looked for

// The triangles of clothes by their height, so that only near ones are asked.
class Clothes {
public:
    void Add(const Mesh& mesh) {
        for (size_t i = 0; i + 2 < mesh.corners.size(); i += 3) {
            const Triangle triangle{mesh.places[mesh.corners[i]], mesh.places[mesh.corners[i + 1]], mesh.places[mesh.corners[i + 2]]};
            const auto [low, high] = std::minmax({triangle[0].y, triangle[1].y, triangle[2].y});
            for (int floor = Floor(low - Above); floor <= Floor(high + Above); ++floor) floors_[floor].push_back(triangle);
        }
    }
    bool Cover(Vector3 place, Vector3 outwards) const {
        return std::ranges::any_of(floors_[Floor(place.y)],
                                   [&](const Triangle& triangle) { return Meets(place - outwards * Below, outwards, triangle); });
    }

private:
    using Triangle = std::array<Vector3, 3>;
    static int Floor(float height) { return std::clamp(static_cast<int>(height * 50), 0, 99); }
    static bool Meets(Vector3 from, Vector3 direction, const Triangle& triangle) {
        const Vector3 one = triangle[1] - triangle[0], two = triangle[2] - triangle[0], across = glm::cross(direction, two);
        const float size = glm::dot(one, across);
        if (std::abs(size) < 1e-12f) return false;
        const Vector3 way = from - triangle[0], over = glm::cross(way, one);
        const float first = glm::dot(way, across) / size, second = glm::dot(direction, over) / size, distance = glm::dot(two, over) / size;
        return first >= 0 && second >= 0 && first + second <= 1 && distance >= 0 && distance <= Below + Above;
    }
    std::array<std::vector<Triangle>, 100> floors_;
};

}  // namespace

std::shared_ptr<Mesh> WithoutCovered(const Mesh& skin, const std::vector<std::shared_ptr<Mesh>>& clothes) {
    Clothes all;
    for (const std::shared_ptr<Mesh>& one : clothes) all.Add(*one);
    std::vector<bool> covered(skin.places.size());
    for (size_t i = 0; i < covered.size(); ++i) covered[i] = all.Cover(skin.places[i], skin.normals[i]);
    const auto isCovered = [&](const std::vector<bool>& points, size_t corner) {
        return points[skin.corners[corner]] && points[skin.corners[corner + 1]] && points[skin.corners[corner + 2]];
    };
    // A seam of one triangle stays below each edge.
    std::vector<bool> deep = covered;
    for (size_t i = 0; i + 2 < skin.corners.size(); i += 3)
        if (!isCovered(covered, i))
            for (size_t k = i; k < i + 3; ++k) deep[skin.corners[k]] = false;

    auto rest = std::make_shared<Mesh>();
    rest->name = skin.name;
    rest->places = skin.places;
    rest->normals = skin.normals;
    rest->spots = skin.spots;
    rest->spots2 = skin.spots2;
    rest->shades = skin.shades;
    rest->bones = skin.bones;
    rest->joints = skin.joints;
    rest->shares = skin.shares;
    rest->shapes = skin.shapes;
    for (const Mesh::Part& part : skin.parts) {  // one triangle of each stays: there are suits that cover all
        const auto first = static_cast<uint32_t>(rest->corners.size());
        for (uint32_t i = part.first; i + 2 < part.first + part.count; i += 3)
            if (!isCovered(deep, i) || i == part.first) rest->corners.insert(rest->corners.end(), &skin.corners[i], &skin.corners[i] + 3);
        rest->parts.push_back({first, static_cast<uint32_t>(rest->corners.size()) - first});
    }
    rest->Finish();
    return rest;
}

}  // namespace game
