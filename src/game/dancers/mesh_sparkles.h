// Sparkles that cling to a dancer or to what she wears: each is born on a point of the mesh, follows it while she moves, grows and fades.
//
// Put a template with one of the two views and `Particles` that do not play by themselves below the skinned mesh. The points come in
// bursts; without `isLooped` the object goes after the first one.
#pragma once

#include "engine/curve.h"
#include "engine/particles.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

class SkinnedMeshSparkles : public GameView {
public:
    bool isLooped = false;
    // Everything is drawn between two values: seconds between two bursts, of a burst, and between two of its showers; how many of the mesh's
    // points a shower takes; seconds of a sparkle's life, and its size.
    float loopIntervalMin = 7, loopIntervalMax = 14, emitDurationMin = 2, emitDurationMax = 3, emitIntervalMin = 0, emitIntervalMax = 1;
    float emitCountRatioMin = 0.01f, emitCountRatioMax = 0.025f, particleLifetimeMin = 2, particleLifetimeMax = 5;
    float particleSizeMin = 0.1f, particleSizeMax = 0.6f;
    Curve particleSizeCurveOverLifetime;  // of size and opacity

    static void Describe(auto& type) {
        FIELDS(type, isLooped, loopIntervalMin, loopIntervalMax, emitDurationMin, emitDurationMax, emitIntervalMin, emitIntervalMax,
               emitCountRatioMin, emitCountRatioMax, particleLifetimeMin, particleLifetimeMax, particleSizeMin, particleSizeMax,
               particleSizeCurveOverLifetime);
    }
    void OnStart() override;
    void OnUpdate() override;
    size_t Living() const;

protected:
    Ref<SkinnedRenderer> mesh_;

private:
    struct Sparkle {
        Vector3 place{0};  // from the middle of the mesh
        float angle = 0, startLifetime = 0, remaining = 0, size = 0, grown = 0;
        uint32_t point = 0;
    };
    std::shared_ptr<Mesh> Bake();
    void Emit();
    bool Follow(float passed);
    void Show();

    std::vector<Sparkle> sparkles_;  // places are used again
    float untilNext_ = 0, burst_ = 0, untilShower_ = 0;
};

// On the mesh that it is given, else on the one above it.
class KiwaSkinnedMeshEffect final : public SkinnedMeshSparkles {
public:
    static void Describe(auto& type) { type.template Base<SkinnedMeshSparkles>(); }
    void SetSkinnedMeshRenderer(Ref<SkinnedRenderer> mesh) { mesh_ = mesh; }
};

// Always on the one above it, and heard.
class KiwaSkinnedMeshParticleEffect final : public SkinnedMeshSparkles {
public:
    static void Describe(auto& type) { type.template Base<SkinnedMeshSparkles>(); }

protected:
    void OnRegister() override;

private:
    Inject<SoundManager> soundManager{this};
};

}  // namespace game
