// Skirts that swing on their bones.
#include "engine/cloth.h"

#include "harness.h"

using namespace engine;

namespace {

class ClothTest : public GameTest {
protected:
    // A strip that hangs straight down beside a leg.
    ClothTest() {
        body = Load(R"({"objects": [{"name": "Body", "Cloth": {}, "children": [
            {"name": "Leg", "position": [0, -0.1, 0], "rotation": [0, 0, -90], "ClothCapsule": {"radius": 0.05, "height": 0.4}},
            {"name": "Skirt 0", "position": [0.1, 0, 0], "rotation": [0, 0, 90]}]}]})");
        strip = Object::Find("Skirt 0");
        Frames();
    }
    Vector3 Hem() const { return strip->ToWorld({-0.2f, 0, 0}) - body->WorldPosition(); }
    Ref<Object> body, strip;
};

TEST_F(ClothTest, SwingsAfterTheBodyAndComesToRest) {
    const Vector3 rest = Hem();
    float behind = 0;
    for (int i = 0; i < 10; ++i) {
        body->SetPosition({0, 0, 0.03f * static_cast<float>(i)});
        Frames();
        behind = std::min(behind, Hem().z);
    }
    EXPECT_LT(behind, -0.03f);
    EXPECT_GT(behind, -0.17f) << "it turned over";
    RunFor(3);
    EXPECT_LT(glm::distance(Hem(), rest), 0.005f);
}

TEST_F(ClothTest, KeepsOffTheBody) {
    float nearest = 1;
    for (int i = 0; i < 20; ++i) {
        body->SetPosition({0.04f * static_cast<float>(i), 0, 0});
        Frames();
        nearest = std::min(nearest, Hem().x);
    }
    EXPECT_GT(nearest, 0.035f);
}

TEST_F(ClothTest, OffItHangsAsTheAnimationHasIt) {
    body->SetPosition({0, 0, 0.1f});
    Frames(2);
    const Quaternion swung = strip->Rotation();
    body->Get<Cloth>()->SetEnabled(false);
    EXPECT_NE(strip->Rotation(), swung);
    EXPECT_NEAR(Hem().z, 0, 1e-5f);
    body->SetPosition({0, 0, 5});
    body->Get<Cloth>()->SetEnabled(true);
    Frames();
    EXPECT_NEAR(Hem().z, 0, 1e-3f) << "it begins from where she is";
}

}  // namespace
