// What the photo venues share and nothing stores: the backgrounds of the studio, and for the cover shoot the chosen magazine and the
// three photos that she chooses from.
#pragma once

#include <array>

#include "engine/inject.h"
#include "engine/texture.h"
#include "game/core/room_state.h"
#include "scenes/catalogue/catalogue.h"

namespace game {

using namespace framework;

enum class PhotoBgType { ImageBg, RealBg_FrontCamera, RealBg_BackCamera };
enum class CoverIndex { None = -1, Vazadudori_ID, Zudo_ID, KiwaBook_ID };
enum class PhotoIndex { None = -1, Photo0_ID, Photo1_ID, Photo2_ID };

struct SelectCoverChangeSignal : Signal<CoverIndex> {};
struct SelectPhotoChangeSignal : Signal<PhotoIndex> {};
struct PhotoSpriteChangeSingnal : Signal<PhotoIndex, const std::shared_ptr<Sprite>&> {};

// One of the three photos, and its file.
class CoverPhotoAttribute {
public:
    explicit CoverPhotoAttribute(PhotoIndex index) : photoIndex_(index) {}
    const std::shared_ptr<Sprite>& PhotoSprite() const { return photoSprite_; }
    const std::string& PhotoPath() const { return photoPath_; }
    void setAttribute(PhotoIndex index, std::shared_ptr<Sprite> sprite, std::string path);
    void resetAttribute() {
        photoSprite_ = nullptr;
        photoPath_.clear();
    }

private:
    PhotoIndex photoIndex_;
    std::shared_ptr<Sprite> photoSprite_;
    std::string photoPath_;
};

class PhotoState : public RoomState<PhotoState>, public Injectable {
public:
    std::vector<AssetPointer> listPhotoImageData;  // in the order of the strip
    int PhotoStudioCenterImageIndex = 0;           // of the one that is seen
    // How each photo of the cover shoot would look today: for each magazine, the three of it. Taken as the shoot begins.
    std::array<std::array<std::shared_ptr<Sprite>, 3>, 3> looks;

    // Everybody hears of a choice, also when it is the same again.
    CoverIndex CurSelectCoverIndex() const { return curSelectCoverIndex_; }
    void SetCurSelectCoverIndex(CoverIndex cover);
    PhotoIndex CurSelectPhotoIndex() const { return curSelectPhotoIndex_; }
    void SetCurSelectPhotoIndex(PhotoIndex photo);

    std::string getCurSelectCover() const;            // its picture
    std::string getCurSelectCoverFlurryName() const;  // for analytics
    void setCoverPhotoAttribute(PhotoIndex photo, const std::shared_ptr<Sprite>& sprite, const std::string& path);
    // Nothing for a photo that was not taken yet.
    std::shared_ptr<Sprite> getPhotoSprite(PhotoIndex photo) const;
    std::shared_ptr<Sprite> getCurPhotoSprite() const { return getPhotoSprite(curSelectPhotoIndex_); }
    std::string getCurPhotoPath() const;
    // As a new shoot begins: nobody hears of it.
    void resetCoverPhotoAttribute();

private:
    const CoverPhotoAttribute* Photo(PhotoIndex photo) const;

    Inject<SelectCoverChangeSignal> mSelectCoverChangeSingnal{this};
    Inject<SelectPhotoChangeSignal> mSelectPhotoChangeSingnal{this};
    Inject<PhotoSpriteChangeSingnal> mPhotoSpriteChangeSingnal{this};

    std::array<CoverPhotoAttribute, 3> photos_{CoverPhotoAttribute{PhotoIndex::Photo0_ID}, CoverPhotoAttribute{PhotoIndex::Photo1_ID},
                                               CoverPhotoAttribute{PhotoIndex::Photo2_ID}};
    CoverIndex curSelectCoverIndex_ = CoverIndex::Vazadudori_ID;
    PhotoIndex curSelectPhotoIndex_ = PhotoIndex::None;
};

}  // namespace game

NAMES(game::PhotoBgType, ImageBg, RealBg_FrontCamera, RealBg_BackCamera)
NAMES(game::CoverIndex, None, Vazadudori_ID, Zudo_ID, KiwaBook_ID)
NAMES(game::PhotoIndex, None, Photo0_ID, Photo1_ID, Photo2_ID)
