/*
 * Toggles the sound layers on a click and swaps the button's picture to match. The mute state of
 * the music layer decides both, so nothing is stored here but the usual sprite.
 */
#include "presentation/kit/music_button.h"

#include "presentation/sounds/sound_mapping.h"

namespace framework {

static const Registered<GameMusicSettingButtonView> registered;

void GameMusicSettingButtonView::OnRegister() {
    GameView::OnRegister();
    if (!targetImage) targetImage = object->Get<Image>();
    // Must be taken before ShowStatus, which may put switchSprite in its place.
    if (targetImage) recordSprite_ = targetImage->sprite;
    ShowStatus();
}

void GameMusicSettingButtonView::ShowStatus() {
    if (targetImage) targetImage->sprite = isOn() ? recordSprite_ : switchSprite;
}

void GameMusicSettingButtonView::OnPointerClick(PointerEvent&) {
    if (isOn()) {
        soundManager->StopSoundLayer(SoundLayer::Main);
        soundManager->MuteAllLayers();
    } else {
        soundManager->UnMuteAllLayers();
        if (!soundManager->IsLayerPlaying(SoundLayer::Music))
            soundManager->PlaySound(CustomSoundMapping::Map().CoverBgMusic, SoundLayer::Music, true);
    }
    ShowStatus();
}

}  // namespace framework
