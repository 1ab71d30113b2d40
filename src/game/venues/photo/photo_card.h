// The photo that was just taken in the studio, on a card: the player may keep it among the photos of her device.
#pragma once

#include "engine/image.h"
#include "game/kit/screen_behind.h"
#include "game/venues/photo/album.h"
#include "presentation/kit/button_signals.h"

namespace game {

class PhotoStudioPhotoTemplateView : public GameView {
public:
    Ref<Image> mPhotoImageBG, mCloseBtnImage;
    Ref<RawImage> mPhotoImage;
    Ref<Image> wall;  // on which it hangs

    static void Describe(auto& type) {
        FIELDS(type, wall, mPhotoImageBG, mPhotoImage, mCloseBtnImage);
        METHODS(type, Disappear);
    }
    void OnStart() override;
    void Disappear();

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    void TakePhoto();
    void OnButton(GameButtonID id);

    Inject<GameCommonIdButtonSignal> commonIdButtonSignal{this};
    Inject<PhotoAlbumSaveImageSignal> photoAlbumSaveImageSignal{this};
    Inject<GamePluginManager> gamePluginManager{this};
    Inject<SoundManager> soundManager{this};
    std::string path_;
    std::optional<ScreenBehind> behind_;
};

// Pop-ups of the photo venues leave by shrinking, and are closed when nothing is left of them.
void ShrinkAndClose(Component& content);

}  // namespace game
