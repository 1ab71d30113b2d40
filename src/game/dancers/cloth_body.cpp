#include "game/dancers/cloth_body.h"

#include "engine/cloth.h"

namespace game {

namespace {

struct Part {
    const char* bone;
    Vector3 center, fullCenter;
    float radius, fullRadius, height, fullHeight;
};

}  // namespace

constexpr Part parts[] = {
    {"Bip001", {0.016f, -0.007f, 0}, {0.017f, -0.02f, 0}, 0.071f, 0.1f, 0.2075f, 0.27f},
    {"Bip001 Spine", {0.005f, -0.0078f, 0}, {0, -0.009f, 0}, 0.06f, 0.09f, 0.17f, 0.23f},
    {"Bip001 L Thigh", {-0.101f, -0.003f, 0.007f}, {-0.101f, -0.003f, -0.01f}, 0.06f, 0.07f, 0.24f, 0.24f},
    {"Bip001 R Thigh", {-0.101f, -0.003f, -0.007f}, {-0.101f, -0.003f, 0.01f}, 0.06f, 0.07f, 0.24f, 0.24f},
    {"Bip001 Waist", {0, -0.005f, 0}, {0, -0.02f, 0}, 0.07f, 0.11f, 0.13f, 0.23f},
    {"Bip001 Chest", {0, 0, 0}, {0, 0, 0}, 0.09f, 0.11f, 0.19f, 0.22f},
};

void AddClothBody(Object& body) {
    body.GetOrAdd<Cloth>()->SetEnabled(false);
    for (const Part& part : parts)
        if (const Ref<Object> bone = body.FindBelow(part.bone)) bone->GetOrAdd<ClothCapsule>();
    SizeClothBody(body, 0);
}

void SizeClothBody(const Object& body, float fullness) {
    const std::vector<Ref<ClothCapsule>> capsules = body.AllBelow<ClothCapsule>(true);
    for (size_t i = 0; i < std::min(capsules.size(), std::size(parts)); ++i) {
        capsules[i]->center = parts[i].center + (parts[i].fullCenter - parts[i].center) * fullness;
        capsules[i]->radius = Lerp(parts[i].radius, parts[i].fullRadius, fullness);
        capsules[i]->height = Lerp(parts[i].height, parts[i].fullHeight, fullness);
    }
}

}  // namespace game
