// What no clip knows: her eyes follow a finger, everybody blinks at another moment and holds her head in her own way. Those who dance the
// same are glad in different ways.
#pragma once

#include <array>
#include <optional>

#include "engine/animator.h"
#include "engine/camera.h"

namespace game {

using namespace engine;

// Turns a few bones a little further than their clip does.
class LivingFace : public Component {
public:
    // A photo is about to be taken, or a curtain has opened: nobody blinks from this frame's end on, for a moment.
    static void KeepEyesOpen(float seconds = 0.2f);

    // Where she looks whatever else she does: a point of the screen, in pixels from the lower left. None: as her clip has it.
    std::optional<Vector2> regards;
    std::optional<Vector2> glances;  // the same for a moment now and then: in between she looks at whoever plays
    bool talks = false;              // with somebody on the stage, at whom she may look
    std::optional<int> part;         // hers among those who dance together: whoever has another one wears another face

    void OnStart() override;
    void OnLateUpdate() override;

private:
    struct Bone {
        Ref<Object> object;
        Quaternion posed{1, 0, 0, 0}, turned{0, 0, 0, 0};  // by the clip, and from here
        void Find(const Object& body, const std::string& name) { object = body.FindBelow("Bip001 " + name); }
        const Quaternion& Posed();
        void Turn(Quaternion to);
    };
    struct Eye {
        Bone ball, lid, half, low, lowHalf;
    };
    struct Joy {
        float tilt;                 // of her head
        std::array<float, 2> lids;  // by how much they are lowered, in degrees
    };
    bool Waits() const;
    Vector2 WayTo(Vector3 point);
    float TurnedBack(const Camera& camera);
    bool Glances() const;
    void Notice(const Camera& camera);
    bool Blinks() const;
    Joy Rejoice();

    Ref<Animator> animator_;
    Ref<Object> hips_;
    Bone head_, jaw_;
    std::array<Bone, 2> corners_, brows_;  // of her mouth; left and right
    std::array<Eye, 2> eyes_;
    float own_ = 0;                // where she is in the habits that all have
    float attention_ = 0;          // 0..1, for a finger
    Vector2 finger_{0}, look_{0};  // on the screen; and how far she looks aside and up for it, in degrees
    double touched_ = -10;
};

}  // namespace game
