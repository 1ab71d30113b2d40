// Light on a stage. Each camera sees by the nearest one of each kind, and a place without any is bright everywhere.
#pragma once

#include <vector>

#include "engine/object.h"

namespace engine {

// A round of light on the floor about its object: whatever stands beyond it is left in the dusk.
class Spotlight final : public Component {
public:
    float reach = 0.6f;
    Color light{1, 1, 1, 1};             // on whoever stands in it
    Color dusk{0.66f, 0.56f, 0.85f, 1};  // what is left of the light there

    static void Describe(auto& type) { FIELDS(type, reach, light, dusk); }

    Vector3 Middle() const { return object->WorldPosition(); }
    void OnCreated() override;
    void OnDestroyed() override;
};

// Three soft beams that wander over the floor, and over all who stand there. They colour the light and add little to it, so
// that white stays white enough.
class StageBeams final : public Component {
public:
    std::vector<Color> colors{{1, 1, 1, 1}};
    float intensity = 1.16f;
    float reach = 0.7f;     // where half of one is left
    float width = 1.7f;     // how far they go to each side of the middle
    float seconds = 7.68f;  // there and back: four bars of the stage's music

    static void Describe(auto& type) { FIELDS(type, colors, intensity, reach, width, seconds); }

    // They belong to drawn scenery, which goes with the camera; the place where it was put stays.
    Vector3 Middle() const { return object->Parent() ? object->Parent()->WorldPosition() : object->WorldPosition(); }
    Vector3 Place(int beam) const;  // where one of the three meets the floor now
    void OnCreated() override;
    void OnDestroyed() override;
};

}  // namespace engine
