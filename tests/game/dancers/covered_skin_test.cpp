#include "game/dancers/covered_skin.h"

#include <gtest/gtest.h>

using namespace engine;

// A wall of so many squares of 2 cm, seen from the front.
static std::shared_ptr<Mesh> Wall(int wide, int high, float z) {
    auto wall = std::make_shared<Mesh>();
    for (int y = 0; y <= high; ++y)
        for (int x = 0; x <= wide; ++x) {
            wall->places.emplace_back(static_cast<float>(x) * 0.02f, 0.5f + static_cast<float>(y) * 0.02f, z);
            wall->normals.emplace_back(0, 0, 1);
        }
    const auto row = static_cast<uint32_t>(wide + 1);
    for (uint32_t y = 0; y < static_cast<uint32_t>(high); ++y)
        for (uint32_t x = 0; x < static_cast<uint32_t>(wide); ++x) {
            const uint32_t at = y * row + x;
            wall->corners.insert(wall->corners.end(), {at, at + 1, at + row, at + 1, at + row + 1, at + row});
        }
    wall->parts = {{0, static_cast<uint32_t>(wall->corners.size())}};
    wall->Finish();
    return wall;
}

TEST(CoveredSkinTest, SkinGoesWhereClothLiesCloseOverItButNotNearItsEdges) {
    const auto skin = Wall(20, 10, 0);
    const auto left = [&](float z) {
        const auto rest = game::WithoutCovered(*skin, {Wall(10, 10, z)});
        size_t covered = 0, open = 0;
        for (size_t i = 0; i < rest->corners.size(); i += 3) ++(rest->places[rest->corners[i]].x < 0.19f ? covered : open);
        return std::pair(covered, open);
    };
    const size_t all = 190, others = 210;  // by the first corner of each triangle
    EXPECT_LT(left(0.01f).first, all / 2);
    EXPECT_EQ(left(0.01f).second, others) << "only what the cloth covers";
    EXPECT_EQ(game::WithoutCovered(*skin, {Wall(20, 10, 0.01f)})->corners.size(), 3) << "a suit that covers all";
    EXPECT_EQ(left(0.2f), std::pair(all, others)) << "a wide dress may swing away";
    EXPECT_EQ(left(-0.2f), std::pair(all, others)) << "what lies deep inside hides nothing";
}
