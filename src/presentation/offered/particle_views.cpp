/*
 * Ties an effect's object to its particles and its sound to the time it is enabled.
 */
#include "presentation/offered/particle_views.h"

#include "engine/sound.h"

namespace framework {

static const Registered<GameParticleItemView, GamePlayParticleSoundView> registered;

void GameParticleItemView::OnUpdate() {
    const Ref<Particles> particles = object->Get<Particles>();
    // An object without `Particles` is left alone, since nothing would tell when its effect is
    // over.
    if (particles && !particles->IsAlive()) object->Destroy();
}

void GamePlayParticleSoundView::OnEnabled() {
    if (const Ref<SoundSource> source = object->Get<SoundSource>()) source->Play();
}

void GamePlayParticleSoundView::OnDisabled() {
    if (const Ref<SoundSource> source = object->Get<SoundSource>()) source->Stop();
}

}  // namespace framework
