// What is seen behind her in the photo studio. Everybody here waits for the kind of background that is wanted; the others stand aside.
#pragma once

#include "engine/image.h"
#include "game/platform/plugin_manager.h"
#include "game/venues/photo/photo_state.h"
#include "presentation/kit/kiwa_signals.h"

namespace game {

// Three of them make an endless strip: side by side, each as wide as the screen. One that leaves it far enough goes round to the other
// end and shows the picture after next but one.
class GamePhotoBgImageView : public GameView {
public:
    int selfBgIndex = 0;  // first its place in the strip, 1 is the middle; later which picture it shows

    static void Describe(auto& type) { FIELDS(type, selfBgIndex); }
    void OnUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    void InitBgImageEvent(PhotoBgType type, bool reorder);
    void InitImageScale();
    void ChangeImageBgByIndex();
    Routine ShowAlbumImage(std::string path);
    void Show(const std::shared_ptr<Texture>& texture);
    void OnPosMoveEvent(Vector3 move, bool isEnd);
    void GoRound(float direction);
    void CorrectPos(bool toRight);
    void Listen(bool listen);

    Inject<PhotoState> photoState{this};
    AssetPointer kiwaAssetData_;
    Ref<RawImage> selfImage_;
    float imageWidth_ = 1366;
    Vector3 targetMovePos_{0}, recordPos_{0};  // where it glides to, where it rested last
    bool initImageScale_ = false, isSelfType_ = false, isAdapting_ = false, isProcessEnd_ = false;
    int isChangeTex_ = 0, moveDir_ = 0;
};

}  // namespace game
