// Round outlines for whoever is seen from near.
#include <map>
#include <set>

#include "engine/mesh.h"
#include "harness.h"

using namespace engine;

namespace {

using Place = std::tuple<float, float, float>;
// Tuples have an order, which keys of a set or map need. They compare exactly, so two points count
// as one place only if their coordinates are equal to the last bit.
Place Of(Vector3 place) { return {place.x, place.y, place.z}; }

// A roof of two triangles. Along its ridge runs a seam: each side has points of its own, and its own idea of how round it is.
std::shared_ptr<Mesh> Roof() {
    auto roof = std::make_shared<Mesh>();
    // Points 0 and 4 are the same place, and so are 1 and 3: these are the two ends of the ridge.
    roof->places = {{0, 0, 0}, {0, 1, 0}, {-1, 0.5f, -0.5f}, {0, 1, 0}, {0, 0, 0}, {1, 0.5f, -0.5f}};
    for (const Vector3 normal : {Vector3(0, -0.3f, 1), {0, 0.3f, 1}, {-0.4f, 0, 1}, {0.1f, 0.5f, 1}, {0.1f, -0.5f, 1}, {0.4f, 0, 1}})
        roof->normals.push_back(glm::normalize(normal));
    roof->spots = {{0.4f, 0}, {0.4f, 1}, {0, 0.5f}, {0.6f, 1}, {0.6f, 0}, {1, 0.5f}};
    roof->corners = {0, 1, 2, 3, 4, 5};
    roof->parts = {{0, 3}, {3, 3}};
    for (int i = 0; i < 6; ++i) roof->bones.push_back({"bone" + std::to_string(i), Matrix(1)});
    // The two ends of the ridge use six different bones between them, but a point holds only four.
    // Whatever is mixed for the middle has to drop some and still share out 255 in full.
    roof->joints = {{0, 1, 2, 3}, {2, 3, 4, 5}, {0, 0, 0, 0}, {2, 3, 4, 5}, {0, 1, 2, 3}, {1, 0, 0, 0}};
    roof->shares = {{100, 80, 45, 30}, {90, 80, 50, 35}, {255, 0, 0, 0}, {90, 80, 50, 35}, {100, 80, 45, 30}, {255, 0, 0, 0}};
    // Lifts only the lower end of the ridge, on both sides of the seam. A point halfway up must
    // then move by half, 0.5.
    roof->shapes = {{"Up", {0, 4}, {{0, 0, 1}, {0, 0, 1}}}};
    roof->Finish();
    return roof;
}

TEST(RoundMeshTest, BendsBothSidesOfASeamAlike) {
    const std::shared_ptr<Mesh> roof = Roof(), round = roof->Round();
    ASSERT_GT(round->corners.size(), roof->corners.size());
    ASSERT_EQ(round->parts.size(), 2);
    EXPECT_EQ(round->parts[1].first + round->parts[1].count, round->corners.size());

    // Both sides still meet along the whole ridge.
    std::map<std::set<Place>, int> sides;
    for (size_t i = 0; i < round->corners.size(); ++i) {
        // The next corner of the same triangle; after the third it goes back to the first.
        const uint32_t next = round->corners[i % 3 == 2 ? i - 2 : i + 1];
        // A set has no order, so a side counts as the same one whichever way round a triangle runs
        // along it.
        ++sides[{Of(round->places[round->corners[i]]), Of(round->places[next])}];
    }
    int ridge = 0;
    for (const auto& [ends, count] : sides) {
        if (std::ranges::any_of(ends, [](const Place& end) { return std::abs(std::get<0>(end)) > 0.1f; })) continue;
        // Each piece of the ridge belongs to one triangle on either side. Had the two sides bent
        // differently, their pieces would differ in place and be counted once each.
        EXPECT_EQ(count, 2);
        ++ridge;
    }
    // One new place in the middle cuts the ridge in two.
    EXPECT_EQ(ridge, 2);

    int raised = 0;
    // New points are expected behind the old ones, which keep their numbers.
    for (size_t i = roof->places.size(); i < round->places.size(); ++i) {
        int whole = 0;
        for (const uint8_t share : round->shares[i]) whole += share;
        // Shares are whole numbers, so mixing rounds them; the sum must come out at 255 all the
        // same.
        EXPECT_EQ(whole, 255);
        EXPECT_NEAR(glm::length(round->normals[i]), 1, 1e-4f);
        if (std::abs(round->places[i].x) > 0.1f) continue;
        EXPECT_GT(round->places[i].z, 0.05f);  // outwards
        // Halfway between 0 and 1 on either side, though x differs: each side keeps to its own
        // part of the picture.
        EXPECT_NEAR(round->spots[i].y, 0.5f, 1e-6f);
        const std::vector<uint32_t>& points = round->shapes[0].points;
        const auto moved = std::ranges::find(points, i);
        ASSERT_NE(moved, points.end());
        EXPECT_EQ(round->shapes[0].moves[static_cast<size_t>(moved - points.begin())], Vector3(0, 0, 0.5f));
        ++raised;
    }
    EXPECT_EQ(raised, 2);  // one for each side's picture
}

TEST(RoundMeshTest, IsSharedAndLeavesFlatThingsAlone) {
    const std::shared_ptr<Mesh> roof = Roof();
    std::weak_ptr<Mesh> known;
    {
        const std::shared_ptr<Mesh> round = roof->Round();
        // While someone holds the round mesh, asking again gives the same one. The roof itself
        // does not keep it alive, so it is gone once the last holder lets go.
        EXPECT_EQ(roof->Round(), round);
        known = round;
    }
    EXPECT_TRUE(known.expired());
    // With equal normals and all points in one plane there is nothing to bend, so no corners may
    // be added.
    roof->normals.assign(6, {0, 0, 1});
    for (Vector3& place : roof->places) place.z = 0;
    EXPECT_EQ(roof->Round()->corners, roof->corners);
}

// Flat cloth whose hem goes round a circle of radius 1: the light alone knows nothing of that.
TEST(RoundMeshTest, BendsHemsAfterTheirOwnPoints) {
    Mesh cloth;
    cloth.places = {{0, 0, 0}};
    for (int i = 0; i < 12; ++i) {
        const float turn = glm::radians(static_cast<float>(i) * 30);
        cloth.places.push_back({std::cos(turn), std::sin(turn), 0});
        // A fan around point 0. The remainder closes the circle: for i = 11 the triangle is 0, 12,
        // 1.
        cloth.corners.insert(cloth.corners.end(), {0, static_cast<uint32_t>(i + 1), static_cast<uint32_t>((i + 1) % 12 + 1)});
    }
    cloth.normals.assign(13, {0, 0, 1});
    cloth.spots.assign(13, {0, 0});
    cloth.parts = {{0, 36}};
    cloth.Finish();
    const std::shared_ptr<Mesh> round = cloth.Round();
    // 13 points and one more for each of the 12 hem edges. The spokes inside stay whole.
    ASSERT_EQ(round->places.size(), 25);
    // A straight edge over 30 degrees has its middle at cos 15° = 0.966 from the centre, so the
    // tolerance of 0.005 fails unless the new points are pushed outwards.
    for (size_t i = 13; i < 25; ++i) EXPECT_NEAR(glm::length(round->places[i]), 1, 0.005f);  // the middle of a straight edge is .034 away
}

}  // namespace
