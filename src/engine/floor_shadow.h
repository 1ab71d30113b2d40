// The shadow that somebody throws on the floor when the sun shines: dark below her feet, and softer the higher what throws it. It lies as
// high as its object, which may stand anywhere below her.
#pragma once

#include <vector>

#include "engine/renderer.h"

namespace engine {

class FloorShadow final : public Renderer {
public:
    // A limb is round, and may be thicker at one end. All is in metres of her own: she may be of any size.
    struct Limb {
        Ref<Object> from, to;
        Vector3 beyond{0};  // where it ends, seen from `to`
        float thick, thickAtEnd;
    };
    std::vector<Limb> limbs;

    FloorShadow();
    Bounds WorldBounds() const override;
    void Draw(DrawList& list) override;

private:
    float Size() const;  // hers; 0 when she is gone
};

}  // namespace engine
