// Cloth that hangs on bones: they swing after the body that carries them, keep off its capsules and come to rest where the
// animation has them.
//
// Works on what the animation has just written and is off until somebody wants it; switched on again it begins from the
// present pose. One for a body is enough, whatever she wears on those bones.
#pragma once

#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

// A part of the body that cloth does not pass. It lies along the x axis of its bone.
class ClothCapsule final : public Component {
public:
    Vector3 center{0};
    float radius = 0.05f, height = 0.2f;  // with its round ends
    static void Describe(auto& type) { FIELDS(type, center, radius, height); }
};

class Cloth final : public Component {
public:
    std::string bones = "Skirt";  // part of the names of those that swing
    float length = 0.2f;          // from a bone's joint to the hem, along its x axis
    float stiffness = 130;        // how strongly it is drawn back to where the animation has it
    float drag = 7;
    static void Describe(auto& type) { FIELDS(type, bones, length, stiffness, drag); }

    void OnEnabled() override;
    void OnLateUpdate() override;
    void OnDisabled() override;

private:
    struct Strip {
        Ref<Object> bone;
        Vector3 tip{0}, speed{0};      // in the world, by the size of the body
        Quaternion animated, written;  // of the bone
        Vector3 away{0};               // from where the animation has the tip
    };
    struct Solid {
        Vector3 from, to;
        float radius;
        Vector3 Nearest(Vector3 point) const;
    };
    void Begin();
    std::vector<Solid> Solids(float size) const;

    std::vector<Strip> strips_;
    std::vector<Ref<ClothCapsule>> capsules_;
    Vector3 place_{0};
    bool begins_ = true;
};

}  // namespace engine
