// Switches all sounds of the game off and on. The device remembers it, so the button shows at once how it is.
#pragma once

#include "engine/image.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

class GameMusicSettingButtonView : public GameView {
public:
    std::shared_ptr<Sprite> switchSprite;  // shown while it is off
    Ref<Image> targetImage;                // its own picture, if no other is named
    static void Describe(auto& type) { FIELDS(type, switchSprite, targetImage); }
    bool isOn() const { return !soundManager->IsLayerMuted(SoundLayer::Music); }
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnRegister() override;

private:
    void ShowStatus();
    Inject<SoundManager> soundManager{this};
    std::shared_ptr<Sprite> recordSprite_;
};

}  // namespace framework
