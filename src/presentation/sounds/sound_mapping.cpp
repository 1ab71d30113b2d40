#include "presentation/sounds/sound_mapping.h"

#include "core/util/collection_extensions.h"
#include "engine/resources.h"

namespace framework {

namespace {
// What hears a finger and does nothing else: no tap of a child is silent.
class TouchSound : public GameView {
public:
    SoundCue sound{"soft_tap"};
    static void Describe(auto& type) { FIELDS(type, sound); }
    void OnPointerDown(PointerEvent&) override { soundManager->PlaySound(sound); }

private:
    Inject<SoundManager> soundManager{this};
};

const Registered<CustomSoundMapping, SoundMapping, GameSoundView, TouchSound> registered;

PerRun<std::shared_ptr<CustomSoundMapping>> gameSounds;
PerRun<std::shared_ptr<SoundMapping>> frameworkSounds;

}  // namespace

void CustomSoundMapping::Describe(Describer<CustomSoundMapping>& type) {
#define X(cue, clip) type.Field(#cue, &CustomSoundMapping::cue);
    GAME_SOUNDS(X)
#undef X
}

const CustomSoundMapping& CustomSoundMapping::Map() {
    static const CustomSoundMapping builtIn;
    if (!*gameSounds) *gameSounds = DataResource::Load<CustomSoundMapping>("CustomSoundMapping");
    return *gameSounds ? **gameSounds : builtIn;
}

const SoundMapping& SoundMapping::Map() {
    static const SoundMapping builtIn;
    if (!*frameworkSounds) *frameworkSounds = DataResource::Load<SoundMapping>("CustomSoundMapping");
    if (!*frameworkSounds) *frameworkSounds = DataResource::Load<SoundMapping>("SoundMapping");
    return *frameworkSounds ? **frameworkSounds : builtIn;
}

std::string SoundMapping::GetSoundClipPathForEventType(const SoundCue& cue) {
    return GetSoundClipPathForEventType(IListExtensions::GetRandomItem(cue));
}

void GameSoundView::OnStart() {
    GameView::OnStart();
    if (Registered()) soundManager->PlaySound({soundName}, soundLayer, loop);
}

}  // namespace framework
