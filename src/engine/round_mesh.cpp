// Round outlines for what is seen from near: edges bend after the normals at their ends, and are split where they do.
#include <algorithm>
#include <unordered_map>

#include "engine/mesh.h"

namespace engine {

namespace {

constexpr float Seen = 0.00025f;  // metres: edges that would bend less stay as they are

using Ends = uint64_t;
Ends Between(uint32_t a, uint32_t b) { return static_cast<Ends>(std::min(a, b)) << 32 | std::max(a, b); }

class Rounder {
public:
    explicit Rounder(const Mesh& mesh) : from_(mesh), made_(std::make_shared<Mesh>()) {}

    std::shared_ptr<Mesh> Make() {
        FindSpots();
        for (size_t i = 0; i < from_.corners.size(); ++i) Bend(from_.corners[i], from_.corners[Next(i)]);
        BendHems();
        made_->name = from_.name;
        made_->places = from_.places;
        made_->normals = from_.normals;
        made_->spots = from_.spots;
        made_->spots2 = from_.spots2;
        made_->shades = from_.shades;
        made_->bones = from_.bones;
        made_->joints = from_.joints;
        made_->shares = from_.shares;
        for (const Mesh::Part& part : from_.parts) {
            const auto first = static_cast<uint32_t>(made_->corners.size());
            for (uint32_t i = part.first; i + 2 < part.first + part.count; i += 3) Split(&from_.corners[i]);
            made_->parts.push_back({first, static_cast<uint32_t>(made_->corners.size()) - first});
        }
        for (const Mesh::Shape& shape : from_.shapes) made_->shapes.push_back(Follow(shape));
        made_->Finish();
        return made_;
    }

private:
    static size_t Next(size_t corner) { return corner % 3 == 2 ? corner - 2 : corner + 1; }

    // Points of one place, which a seam of the picture or a crease keeps apart, have the same number.
    void FindSpots() {
        std::vector<uint32_t> sorted(from_.places.size());
        for (uint32_t i = 0; i < sorted.size(); ++i) sorted[i] = i;
        const auto place = [this](uint32_t point) {
            const Vector3& at = from_.places[point];
            return std::tuple(at.x, at.y, at.z);
        };
        std::ranges::sort(sorted, {}, place);
        numbers_.resize(sorted.size());
        for (size_t i = 0; i < sorted.size(); ++i)
            numbers_[sorted[i]] = i > 0 && place(sorted[i]) == place(sorted[i - 1]) ? numbers_[sorted[i - 1]] : sorted[i];
    }

    // How many triangles share each edge.
    std::unordered_map<Ends, int> Edges() const {
        std::unordered_map<Ends, int> edges;
        for (size_t i = 0; i < from_.corners.size(); ++i) ++edges[Between(numbers_[from_.corners[i]], numbers_[from_.corners[Next(i)]])];
        return edges;
    }

    // Both sides of an edge must bend it alike, or a crack opens: the rounder one decides. The more the normals differ, the more
    // it is a corner that somebody made.
    void Bend(uint32_t a, uint32_t b) {
        const Vector3 way = from_.places[b] - from_.places[a], &first = from_.normals[a], &second = from_.normals[b];
        const float alike = std::clamp((glm::dot(first, second) - 0.2f) * 2, 0.f, 1.f);
        const Vector3 bend = (second * glm::dot(way, second) - first * glm::dot(way, first)) * (alike / 8);
        if (glm::length(bend) < Seen) return;
        Vector3& known = bends_[Between(numbers_[a], numbers_[b])];
        if (glm::dot(bend, bend) > glm::dot(known, known)) known = bend;
    }

    // The light knows how cloth stands out, not how its hem rises and falls: an open edge is a curve through its own points, except at corners.
    // Also where that is nearly straight: the edge of cloth and its rim lie so near to each other that one would gape if only the other were split.
    void BendHems() {
        std::unordered_map<uint32_t, std::vector<uint32_t>> along;
        std::vector<std::pair<uint32_t, uint32_t>> open;
        for (const auto& [ends, count] : Edges()) {
            if (count != 1) continue;
            const auto& [a, b] = open.emplace_back(static_cast<uint32_t>(ends >> 32), static_cast<uint32_t>(ends));
            along[a].push_back(b);
            along[b].push_back(a);
        }
        for (const auto& [a, b] : open) {
            if (along[a].size() != 2 || along[b].size() != 2) continue;
            const Vector3 &first = from_.places[a], &second = from_.places[b], way = glm::normalize(second - first);
            const Vector3 &before = from_.places[along[a][along[a][0] == b]], &after = from_.places[along[b][along[b][0] == a]];
            const float ahead = std::min(glm::dot(glm::normalize(first - before), way), glm::dot(way, glm::normalize(after - second)));
            if (ahead > 0) bends_[Between(a, b)] = (first + second - before - after) * (std::min(ahead * 2, 1.f) / 16);
        }
    }

    // The point in the middle of an edge; none if the edge stays straight.
    static constexpr uint32_t None = UINT32_MAX;
    uint32_t Middle(uint32_t a, uint32_t b) {
        const auto bend = bends_.find(Between(numbers_[a], numbers_[b]));
        if (bend == bends_.end()) return None;
        const auto [known, isNew] = middles_.try_emplace(Between(a, b), static_cast<uint32_t>(made_->places.size()));
        if (!isNew) return known->second;
        ends_.emplace_back(a, b);
        const auto halve = [&](auto& list) {
            if (!list.empty()) list.push_back((list[a] + list[b]) * 0.5f);
        };
        halve(made_->places);
        made_->places.back() += bend->second;
        const Vector3 normal = from_.normals[a] + from_.normals[b];
        made_->normals.push_back(glm::dot(normal, normal) > 1e-6f ? glm::normalize(normal) : from_.normals[a]);
        halve(made_->spots);
        halve(made_->spots2);
        if (!made_->shades.empty()) {
            const uint32_t one = made_->shades[a], two = made_->shades[b];
            made_->shades.push_back((one & two) + ((one ^ two) >> 1 & 0x7f7f7f7f));
        }
        if (!made_->joints.empty()) ShareBones(a, b);
        return known->second;
    }

    // The four bones that both ends together follow most.
    void ShareBones(uint32_t a, uint32_t b) {
        std::array<std::pair<int, uint8_t>, 8> all{};  // twice the share, and the bone
        size_t count = 0;
        for (const uint32_t end : {a, b})
            for (int k = 0; k < 4; ++k) {
                const uint8_t bone = from_.joints[end][k], share = from_.shares[end][k];
                if (!share) continue;
                const auto known = std::find_if(all.begin(), all.begin() + count, [bone](const auto& one) { return one.second == bone; });
                if (known == all.begin() + count) all[count++].second = bone;
                known->first += share;
            }
        std::ranges::sort(all, std::greater());
        int whole = 0, left = 255;
        for (int k = 0; k < 4; ++k) whole += all[k].first;
        std::array<uint8_t, 4> joints{}, shares{};
        for (int k = 3; k >= 0; --k) {
            const int share = k == 0 || whole == 0 ? left : all[k].first * 255 / whole;
            joints[k] = all[k].second;
            shares[k] = static_cast<uint8_t>(share);
            left -= share;
        }
        made_->joints.push_back(joints);
        made_->shares.push_back(shares);
    }

    void Split(const uint32_t* corners) {
        const auto add = [this](uint32_t a, uint32_t b, uint32_t c) { made_->corners.insert(made_->corners.end(), {a, b, c}); };
        uint32_t middles[3];
        for (int i = 0; i < 3; ++i) middles[i] = Middle(corners[i], corners[(i + 1) % 3]);
        const auto bent = 3 - std::ranges::count(middles, None);
        if (bent == 0) return add(corners[0], corners[1], corners[2]);
        // Turned so that the first edge is bent and, of two, the last one is straight.
        int turn = 0;
        while (middles[turn] == None || (bent == 2 && middles[(turn + 2) % 3] != None)) ++turn;
        const uint32_t a = corners[turn], b = corners[(turn + 1) % 3], c = corners[(turn + 2) % 3];
        const uint32_t ab = middles[turn], bc = middles[(turn + 1) % 3], ca = middles[(turn + 2) % 3];
        if (bent == 1) {
            add(a, ab, c);
            add(ab, b, c);
            return;
        }
        add(ab, b, bc);
        if (bent == 3) {
            add(a, ab, ca);
            add(ca, bc, c);
            add(ab, bc, ca);
            return;
        }
        const std::vector<Vector3>& places = made_->places;
        if (glm::distance(places[a], places[bc]) < glm::distance(places[ab], places[c])) {
            add(a, ab, bc);
            add(a, bc, c);
        } else {
            add(a, ab, c);
            add(ab, bc, c);
        }
    }

    // New points move half as far as both ends of their edge together.
    Mesh::Shape Follow(const Mesh::Shape& shape) {
        Mesh::Shape made = shape;
        moves_.assign(from_.places.size(), Vector3(0));
        for (size_t i = 0; i < shape.points.size(); ++i) moves_[shape.points[i]] = shape.moves[i];
        for (size_t i = 0; i < ends_.size(); ++i) {
            const Vector3 move = (moves_[ends_[i].first] + moves_[ends_[i].second]) * 0.5f;
            if (move == Vector3(0)) continue;
            made.points.push_back(static_cast<uint32_t>(from_.places.size() + i));
            made.moves.push_back(move);
        }
        return made;
    }

    const Mesh& from_;
    std::shared_ptr<Mesh> made_;
    std::vector<uint32_t> numbers_;                    // of places
    std::unordered_map<Ends, Vector3> bends_;          // by the numbers of both ends
    std::unordered_map<Ends, uint32_t> middles_;       // by both ends
    std::vector<std::pair<uint32_t, uint32_t>> ends_;  // of the new points
    std::vector<Vector3> moves_;
};

}  // namespace

std::shared_ptr<Mesh> Mesh::Round() {
    std::shared_ptr<Mesh> round = round_.lock();
    if (!round && !model.empty()) round_ = round = Load(model + "_near");
    if (!round) round_ = round = Rounder(*this).Make();
    return round;
}

}  // namespace engine
