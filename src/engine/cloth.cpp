#include "engine/cloth.h"

#include "engine/time.h"

namespace engine {

static const Registered<Cloth, ClothCapsule> registered;

constexpr Vector3 along{-1, 0, 0};  // as limbs of models lie, whose x axis is turned on loading
constexpr float farthest = 0.065f;  // metres by which a hem leaves the animation: farther, and it would stand off stiffly from whoever runs
constexpr float jump = 0.5f;        // who moves farther in a frame was put there

void Cloth::OnEnabled() { begins_ = true; }

void Cloth::OnDisabled() {
    for (const Strip& strip : strips_)
        if (strip.bone && strip.bone->Rotation() == strip.written) strip.bone->SetRotation(strip.animated);
    strips_.clear();
}

void Cloth::Begin() {
    begins_ = false;
    strips_.clear();
    const auto collect = [this](const auto& self, Object& from) -> void {
        if (from.Name().find(bones) != std::string::npos) strips_.push_back({&from, {}, {}, from.Rotation(), from.Rotation(), {}});
        for (Object* const child : from.Children()) self(self, *child);
    };
    collect(collect, *object);
    capsules_ = object->AllBelow<ClothCapsule>();
}

std::vector<Cloth::Solid> Cloth::Solids(float size) const {
    std::vector<Solid> solids;
    for (const Ref<ClothCapsule>& capsule : capsules_) {
        if (!capsule) continue;
        const Vector3 half = along * std::max(0.f, capsule->height * 0.5f - capsule->radius);
        const Object& bone = *capsule->object;
        solids.push_back({bone.ToWorld(capsule->center - half) / size, bone.ToWorld(capsule->center + half) / size, capsule->radius});
    }
    return solids;
}

Vector3 Cloth::Solid::Nearest(Vector3 point) const {
    const Vector3 way = to - from;
    const float length = glm::dot(way, way);
    return length > 0 ? from + way * Clamp01(glm::dot(point - from, way) / length) : from;
}

// No farther than where the animation has it: what lies close stays close.
static Vector3 PushedOut(Vector3 point, Vector3 home, const auto& solid) {
    const Vector3 nearest = solid.Nearest(point), gap = point - nearest;
    const float distance = glm::length(gap), least = std::min(solid.radius, glm::distance(home, solid.Nearest(home)));
    return distance >= least || distance < 1e-5f ? point : nearest + gap * (least / distance);
}

// Where the animation has it, also on a body that is mirrored.
static Vector3 Hanging(const Object& bone) { return glm::normalize(bone.ToWorld(along) - bone.WorldPosition()); }

void Cloth::OnLateUpdate() {
    const float size = std::max(object->WorldScale().y, 1e-4f);
    const Vector3 place = object->WorldPosition() / size;
    const bool fresh = begins_ || glm::distance(place, place_) > jump;
    if (begins_) Begin();
    place_ = place;
    const float seconds = std::min(Time::Delta(), 0.05f);
    if (seconds <= 0 && !fresh) return;

    const std::vector<Solid> solids = Solids(size);
    for (Strip& strip : strips_) {
        if (!strip.bone) continue;
        if (strip.bone->Rotation() != strip.written) strip.animated = strip.bone->Rotation();  // else no clip moved it
        strip.bone->SetRotation(strip.animated);
        const Vector3 joint = strip.bone->WorldPosition() / size, home = Hanging(*strip.bone) * length;
        if (fresh) {
            strip.tip = joint + home;
            strip.speed = Vector3(0);
        }
        constexpr int steps = 3;
        const float step = seconds / steps;
        for (int i = 0; i < steps && step > 0; ++i) {
            const Vector3 before = strip.tip;
            strip.speed = (strip.speed + (joint + home - strip.tip) * (stiffness * step)) * std::exp(-drag * step);
            strip.tip += strip.speed * step;
            for (const Solid& solid : solids) strip.tip = PushedOut(strip.tip, joint + home, solid);
            const Vector3 hangs = strip.tip - joint;
            strip.tip = joint + (glm::length(hangs) > 1e-4f ? glm::normalize(hangs) * length : home);
            strip.speed = (strip.tip - before) / step;
        }
        strip.away = strip.tip - joint - home;
    }
    // Neighbours are sewn together.
    for (size_t i = 0, count = strips_.size(); i < count; ++i) {
        Strip& strip = strips_[i];
        if (!strip.bone) continue;
        Vector3 away = strip.away * 0.4f + (strips_[(i + 1) % count].away + strips_[(i + count - 1) % count].away) * 0.3f;
        away /= 1 + glm::length(away) / farthest;
        away.y = std::min(away.y, 0.f);  // it never flies up
        const Vector3 swung = Hanging(*strip.bone) * length + away;
        const Vector3 to = glm::normalize(strip.bone->FromWorld(strip.bone->WorldPosition() + swung)), axis = glm::cross(along, to);
        const float sine = glm::length(axis), angle = std::atan2(sine, glm::dot(along, to));
        if (sine > 1e-4f) strip.bone->SetRotation(strip.animated * glm::angleAxis(angle, axis / sine));
        strip.written = strip.bone->Rotation();
    }
}

}  // namespace engine
