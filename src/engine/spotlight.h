// A round of light on the floor about its object: whatever stands beyond it is left in the dusk. Each camera sees by
// the nearest one, and a place without any is bright everywhere.
#pragma once

#include "engine/object.h"

namespace engine {

class Spotlight final : public Component {
public:
    float reach = 0.6f;
    Color dusk{0.66f, 0.56f, 0.85f, 1};  // what is left of the light there

    static void Describe(auto& type) { FIELDS(type, reach, dusk); }

    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace engine
