// A floor that shines: what stands behind it lies mirrored in it, and so does, softer with her height, whoever stands on it.
#pragma once

#include <vector>

#include "engine/floor_shadow.h"
#include "engine/renderer.h"

namespace engine {

class PolishedFloor final : public Component {
public:
    float clear = 0.6f;  // how much of a dancer one sees in it

    static void Describe(auto& type) { FIELDS(type, clear); }

    void OnEnabled() override;
    void OnDisabled() override;
    // How clear the floor below a place is; 0: nothing is polished there.
    static float Below(Vector3 place);
    // The floor of this stage mirrors the wall behind it. That stands so many metres behind its middle, `from` is where that middle is seen on the
    // picture, and `metre` how much of it a metre is.
    static void MirrorWall(Vector3 stage, const std::shared_ptr<Texture>& picture, Vector2 from, Vector2 metre, float behind);
};

// Somebody's own picture in the floor: her limbs, each in the colour of what covers it.
class FloorReflection final : public Renderer {
public:
    std::vector<FloorShadow::Limb> limbs;           // what is before others comes first
    std::vector<std::shared_ptr<Material>> covers;  // of each of them

    FloorReflection();
    Bounds WorldBounds() const override;
    void Draw(DrawList& list) override;
};

}  // namespace engine
