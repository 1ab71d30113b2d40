// Angles, places, curves, and fingers in the world.
#pragma once

#include "core/framework.h"
#include "engine/camera.h"
#include "engine/clip.h"
#include "engine/ease.h"
#include "engine/events.h"
#include "engine/touch.h"

namespace framework {

class GeomUtils {
public:
    // The same direction within -360 to 360.
    static float ClampDegrees(float angle) {
        // Negative angles are mirrored, so that the sign stays: -800 becomes -80.
        if (angle < 0) return -ClampDegrees(-angle);
        // Takes off just enough whole turns: for 800, (800 - 360) / 360 rounds up to 2, and 80 is
        // left. Exact turns end at 360, not at 0: 720 loses one turn only.
        return angle > 360 ? angle - 360 * std::ceil((angle - 360) / 360) : angle;
    }
};

// Keeps a place and its shift apart, so that either can still be read after they were added up.
class TranslatedPosition {
public:
    TranslatedPosition(Vector3 position, Vector3 translation) : position_(position), translation_(translation) {}
    Vector3 Position() const { return position_; }
    Vector3 Translation() const { return translation_; }
    Vector3 FinalPosition() const { return position_ + translation_; }

private:
    Vector3 position_, translation_;
};

class ICurve {
public:
    virtual ~ICurve() = default;
    virtual float Get(float ratio) const = 0;
};
// Lets one of the engine's eases be used wherever an `ICurve` is asked for.
class EngineCurve : public ICurve {
public:
    explicit EngineCurve(Ease ease) : ease_(ease) {}
    float Get(float ratio) const override { return Eased(ease_, ratio); }

private:
    Ease ease_;
};

// Clips, each with the one that plays in its place.
using ClipOverrides = std::vector<std::pair<std::shared_ptr<const Clip>, std::shared_ptr<const Clip>>>;

class AnimatorOverrideControllerExtensions {
public:
    static std::string GetDump(const ClipOverrides& set) {
        // Either side of a pair may be null, and is then written as "null".
        const auto name = [](const std::shared_ptr<const Clip>& clip) { return clip ? clip->Name() : "null"; };
        std::string lines;
        for (const auto& [clip, instead] : set) lines += fmt::format("{0} => {1}\n", name(clip), name(instead));
        return lines;
    }
    // The list comes by value, so the caller's own stays whole. Pairs without a substitute, or
    // with the clip as its own substitute, change nothing and are dropped.
    static ClipOverrides GetActivePairs(ClipOverrides set) {
        std::erase_if(set, [](const auto& pair) { return !pair.second || pair.second == pair.first; });
        return set;
    }
};

class TouchUtils {
public:
    static bool IsTouchingUI() {
        // The pointer is asked first, then each finger, as a touch can lie on the interface where
        // the pointer does not.
        return Events::IsOverInterface() ||
               std::ranges::any_of(Touches::Now(), [](const Touch& touch) { return Events::IsOverInterface(touch.finger); });
    }
    // Where the first finger, or the mouse, points at in the plane z = 0.
    static Vector3 TouchPointToWorldPoint(const Camera& camera) {
        const Vector2 point = Touches::Now().empty() ? Touches::Pointer() : Touches::Now().front().position;
        // The depth is the camera's distance from z = 0, so a camera at z -10 asks for depth 10.
        // This meets the plane when the camera looks straight along z.
        return camera.ToWorld({point, std::abs(camera.object->WorldPosition().z)});
    }
};

}  // namespace framework
