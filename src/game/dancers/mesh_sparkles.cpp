#include "game/dancers/mesh_sparkles.h"

#include "engine/camera.h"
#include "engine/engine.h"
#include "engine/time.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<KiwaSkinnedMeshEffect, KiwaSkinnedMeshParticleEffect> registered;

void KiwaSkinnedMeshParticleEffect::OnRegister() {
    SkinnedMeshSparkles::OnRegister();
    const SoundCue& cue = CustomSoundMapping::Map().CommonDressEffect;
    soundManager->StopSound(cue);  // a whole suit, or a whole team, is no louder than one piece
    soundManager->PlaySound(cue);
}

void SkinnedMeshSparkles::OnStart() {
    GameView::OnStart();
    if (!mesh_) mesh_ = object->GetAbove<SkinnedRenderer>();
    untilNext_ = Random::Float(loopIntervalMin, loopIntervalMax);
    burst_ = Random::Float(emitDurationMin, emitDurationMax);
    untilShower_ = 0;
}

void SkinnedMeshSparkles::OnUpdate() {
    if (!mesh_) return;
    burst_ -= Time::Delta();
    if (burst_ > 0 && (untilShower_ -= Time::Delta()) <= 0) {
        Emit();
        untilShower_ = Random::Float(emitIntervalMin, emitIntervalMax);
    }
    if (Follow(Time::Delta()) || burst_ > 0) return;
    if (!isLooped) return object->Destroy();
    if ((untilNext_ -= Time::Delta()) > 0) return;
    untilNext_ = Random::Float(loopIntervalMin, loopIntervalMax);
    burst_ = Random::Float(emitDurationMin, emitDurationMax);
}

// The mesh as she stands now, and this object in its middle.
std::shared_ptr<Mesh> SkinnedMeshSparkles::Bake() {
    std::shared_ptr<Mesh> mesh = mesh_->Posed();
    if (mesh) object->SetWorldPosition(mesh->Box().Center());
    return mesh;
}

void SkinnedMeshSparkles::Emit() {
    const std::shared_ptr<Mesh> mesh = Bake();
    if (!mesh || mesh->places.empty()) return;
    const int points = static_cast<int>(mesh->places.size());
    const auto all = static_cast<float>(points);
    int count = std::clamp(static_cast<int>(Random::Float(emitCountRatioMin * all, emitCountRatioMax * all)), 1, points);
    const auto bear = [&](Sparkle& one) {
        one.point = static_cast<uint32_t>(Random::Int(0, points));
        one.place = mesh->places[one.point] - mesh->Box().Center();
        one.startLifetime = one.remaining = Random::Float(particleLifetimeMin, particleLifetimeMax);
        one.angle = Random::Float(-180, 180);
        one.size = Random::Float(particleSizeMin, particleSizeMax);
        --count;
    };
    for (Sparkle& one : sparkles_)
        if (count > 0 && one.remaining <= 0) bear(one);
    while (count > 0) bear(sparkles_.emplace_back());
}

bool SkinnedMeshSparkles::Follow(float passed) {
    if (Living() == 0) return false;
    const std::shared_ptr<Mesh> mesh = Bake();
    if (!mesh) return false;
    for (Sparkle& one : sparkles_) {
        if (one.remaining <= 0) continue;
        if (one.point < mesh->places.size()) one.place = mesh->places[one.point] - mesh->Box().Center();
        one.grown = particleSizeCurveOverLifetime.At((one.startLifetime - one.remaining) / one.startLifetime, 1);
        one.remaining -= passed;
    }
    Show();
    return true;
}

void SkinnedMeshSparkles::Show() {
    const Ref<Particles> shown = object->Get<Particles>();
    if (!shown) return;
    const Quaternion back = glm::inverse(object->WorldRotation());
    const Vector3 scale = object->WorldScale();
    // They shine before cloth and hair: half hidden behind an arm or a lock, one would look like a scrap.
    const Ref<Camera> camera = Camera::Main();
    const Vector3 nearer = camera ? (camera->object->WorldPosition() - object->WorldPosition()) * 0.12f : Vector3(0);
    shown->All().clear();
    for (const Sparkle& one : sparkles_) {
        if (one.remaining <= 0) continue;
        Particles::Particle drawn;
        drawn.place = back * (one.place + nearer) / scale;
        drawn.size = one.grown * one.size;
        drawn.angle = one.angle;
        drawn.life = one.remaining;
        drawn.color = shown->colors.empty() ? Color(1) : shown->colors[one.point % shown->colors.size()];
        drawn.color.a = one.grown;
        if (!shown->sprites.empty()) drawn.sprite = static_cast<uint16_t>(one.point % shown->sprites.size());
        shown->All().push_back(drawn);
    }
}

size_t SkinnedMeshSparkles::Living() const {
    return static_cast<size_t>(std::ranges::count_if(sparkles_, [](const Sparkle& one) { return one.remaining > 0; }));
}

}  // namespace game
