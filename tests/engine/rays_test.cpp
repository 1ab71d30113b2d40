// Rays and the shapes that they meet.
#include "engine/rays.h"

#include "engine/mesh.h"
#include "engine/renderer.h"
#include "harness.h"

using namespace engine;

namespace {

class RaysTest : public GameTest {};

// Each case loads a single object, sends one ray and compares distance, normal and place with
// numbers worked out by hand. A negative distance means that the ray must miss.
TEST_F(RaysTest, MeetShapesWhereTheyAre) {
    struct Case {
        const char *shape, *object;
        Vector3 from, direction;
        float distance;  // -1: no hit
        Vector3 normal;
    };
    // Reaches from y 0 to 1.2, with round ends about y 0.2 and 1. A ray at x 0.1, y 1.1 is 0.1 off
    // the upper centre both ways, so it meets the surface sqrt(0.04 - 0.02) = 0.1414 before the
    // middle: 5 - 0.1414 = 4.8586.
    constexpr const char* dancer = R"("CapsuleCollider": {"center": [0, 0.6, 0], "radius": 0.2, "height": 1.2})";
    // Twice the radius is 2.2, more than the height, so no straight part is left. At scale 10 this
    // is a sphere of radius 11 around y 6, with its top at 17: a ray at 16.9 hits, one at 17.1
    // misses.
    constexpr const char* dressed = R"("CapsuleCollider": {"center": [0, 0.6, 0], "radius": 1.1, "height": 2.1})";
    // The direction of length 3 must still give distance 4: distances are in world units, not in
    // multiples of the direction. The box turned by 45 degrees has its edge at 1.4142, so at x 1.2
    // it begins 0.2142 before its middle. A box with no depth can still be hit, while a capsule of
    // scale 0 cannot.
    const Case cases[] = {
        {R"("BoxCollider": {"size": [2, 2, 2]})", "", {0, 0, -5}, {0, 0, 3}, 4, {0, 0, -1}},
        {R"("BoxCollider": {"size": [2, 2, 2]})", "", {0, 0, 0}, {0, 0, 1}, -1, {}},  // from inside
        {R"("BoxCollider": {"size": [2, 2, 2]})", "", {1.5f, 0, -5}, {0, 0, 1}, -1, {}},
        {R"("BoxCollider": {"size": [2, 2, 2]})", R"("rotation": [0, 45, 0],)", {1.2f, 0, -5}, {0, 0, 1}, 5 - 0.2142f, {0.7071f, 0, -0.7071f}},
        {R"("BoxCollider": {"size": [2, 2, 2]})", R"("position": [9, 0, 0], "scale": [1, 1, 0],)", {9, 0, -5}, {0, 0, 1}, 5, {0, 0, -1}},
        {R"("SphereCollider": {"radius": 1})", R"("scale": 2,)", {0, 0, -5}, {0, 0, 1}, 3, {0, 0, -1}},
        {R"("SphereCollider": {"radius": 1})", "", {0, 0, 5}, {0, 0, 1}, -1, {}},  // behind
        {dancer, "", {0, 0.6f, -5}, {0, 0, 1}, 4.8f, {0, 0, -1}},
        {dancer, "", {0, 5, 0}, {0, -1, 0}, 3.8f, {0, 1, 0}},
        {dancer, "", {0.1f, 1.1f, -5}, {0, 0, 1}, 4.8586f, {0.5f, 0.5f, -0.7071f}},
        {dancer, "", {0.19f, 1.19f, -5}, {0, 0, 1}, -1, {}},                                           // past the round shoulder
        {dressed, R"("scale": 10,)", {0, 16.9f, -50}, {0, 0, 1}, 50 - 1.48f, {0, 0.9909f, -0.1345f}},  // wider than high: a sphere
        {dressed, R"("scale": 10,)", {0, 17.1f, -50}, {0, 0, 1}, -1, {}},
        {R"("CapsuleCollider": {})", R"("scale": 0,)", {0, 0, -5}, {0, 0, 1}, -1, {}},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(std::string(one.shape) + one.object + std::to_string(one.from.x));
        // The object's part stands before the shape and brings its own comma, so an empty one
        // still leaves valid JSON.
        const auto object = Load("{\"objects\": [{" + std::string(one.object) + one.shape + "}]}");
        const auto hit = Rays::Nearest({one.from, one.direction});
        EXPECT_EQ(hit.has_value(), one.distance >= 0);
        if (hit) {
            EXPECT_EQ(hit->object, object);
            EXPECT_NEAR(hit->distance, one.distance, 1e-2f);
            EXPECT_LT(glm::length(hit->normal - one.normal), 1e-2f) << hit->normal.x << " " << hit->normal.y << " " << hit->normal.z;
            EXPECT_LT(glm::length(hit->place - one.from - glm::normalize(one.direction) * one.distance), 1e-2f);
        }
        object->Destroy();
        // No frame has run since Destroy: a destroyed object must be out of reach at once, not
        // only after the next frame.
        EXPECT_FALSE(Rays::Nearest({one.from, one.direction}));
        Frames();
    }
}

TEST_F(RaysTest, ChooseAmongAll) {
    // Far is listed first but must come last, as hits are ordered by distance. Off and Hidden
    // stand nearest of all, so they would lead the list if disabled colliders or inactive objects
    // counted.
    Load(R"({"objects": [
        {"name": "Far", "position": [0, 0, 9], "SphereCollider": {}},
        {"name": "Near", "position": [0, 0, 3], "layer": "Characters", "SphereCollider": {}},
        {"name": "Coin", "position": [0, 0, 6], "scale": 0.01, "layer": "UI", "size": [100, 100], "BoxCollider": {"size": [100, 100, 1]}},
        {"name": "Off", "position": [0, 0, 1], "SphereCollider": {"enabled": false}},
        {"name": "Hidden", "position": [0, 0, 1], "active": false, "SphereCollider": {}}]})");
    const Ray ray{{0, 0, 0}, {0, 0, 1}};
    std::string names;
    for (const RayHit& hit : Rays::All(ray)) names += hit.object->Name() + " ";
    EXPECT_EQ(names, "Near Coin Far ");
    // The third argument has one bit per layer. Bit 5 is the UI layer, so Near is passed over
    // although it is closer.
    EXPECT_EQ(Rays::Nearest(ray, Rays::Unlimited, 1u << 5)->object->Name(), "Coin");
    EXPECT_FALSE(Rays::Nearest(ray, 2));
    // The surface of Near is at 3 - 0.5 = 2.5: a line that ends at 2.4 is free, one that ends at
    // 2.6 is not.
    EXPECT_FALSE(Rays::Between({0, 0, 0}, {0, 0, 2.4f}));
    EXPECT_TRUE(Rays::Between({0, 0, 0}, {0, 0, 2.6f}));
    // A collider asked directly looks at itself alone, so Near and Coin in front do not matter.
    EXPECT_TRUE(Object::Find("Far")->Get<Collider>()->Hit(ray));
    // The box is 100 * 0.01 = 1 wide, so this takes it well off the ray.
    Object::Find("Coin")->SetAnchoredPosition({20, 0});
    EXPECT_EQ(Rays::All(ray).size(), 2u);

    Camera* const camera = Object::Create("Camera")->Add<Camera>();
    // Without bit 8, the layer of Near, and with Coin moved aside, Far is the first one left.
    EXPECT_EQ(Rays::Nearest(ray, 100, Rays::SeenBy(*camera) & ~(1u << 8))->object->Name(), "Far");
    camera->layers = {5};
    EXPECT_EQ(Rays::SeenBy(*camera), 1u << 5);
}

// Turned by 90 degrees, the quad's x runs along the world's -z. The hit at y 1, z 0.5 is therefore
// at 1 / 4 = 0.25 and -0.5 / 2 = -0.25 on the quad, which gives the spot (0.25, 0.75) when counted
// from its corner.
TEST_F(RaysTest, FindTheSpotOnAMesh) {
    Load(R"({"objects": [{"rotation": [0, 90, 0], "scale": [2, 4, 1], "MeshRenderer": {"mesh": "quad"}, "MeshCollider": {}}]})");
    const auto hit = Rays::Nearest({{-3, 1, 0.5f}, {1, 0, 0}});
    ASSERT_TRUE(hit);
    EXPECT_NEAR(hit->distance, 3, 1e-4f);
    EXPECT_NEAR(hit->spot.x, 0.25f, 1e-4f);
    EXPECT_NEAR(hit->spot.y, 0.75f, 1e-4f);
    EXPECT_LT(glm::length(hit->normal - Vector3(-1, 0, 0)), 1e-4f);
    EXPECT_FALSE(Rays::Nearest({{3, 1, 0.5f}, {-1, 0, 0}}));  // from behind
    // The quad is 4 high around 0, so it ends at y 2 and this ray passes above it.
    EXPECT_FALSE(Rays::Nearest({{-3, 2.1f, 0.5f}, {1, 0, 0}}));
}

}  // namespace
