#include "game/venues/photo/photo_state.h"

#include "game/core/game_context.h"

namespace game {

namespace {

const GameBindings choices{[](GameContext& context) {
    context.Value<PhotoState>(&PhotoState::Instance());
    context.Singleton<SelectCoverChangeSignal>();
    context.Singleton<SelectPhotoChangeSignal>();
    context.Singleton<PhotoSpriteChangeSingnal>();
}};

struct Magazine {
    const char *picture, *flurryName;
};
constexpr Magazine magazines[] = {
    {"CoverShoot/photo_cover1", "Black_Magazine"}, {"CoverShoot/photo_cover2", "Pink_Magazine"}, {"CoverShoot/photo_cover3", "Blue_Magazine"}};

const Magazine* Find(CoverIndex cover) {
    const auto index = static_cast<size_t>(cover);
    return index < std::size(magazines) ? &magazines[index] : nullptr;
}

}  // namespace

void CoverPhotoAttribute::setAttribute(PhotoIndex index, std::shared_ptr<Sprite> sprite, std::string path) {
    if (index != photoIndex_) Log::Error("-- CoverPhotoAttribute -> setAttribute PhotoIndex is error --");
    photoSprite_ = std::move(sprite);
    photoPath_ = std::move(path);
}

void PhotoState::SetCurSelectCoverIndex(CoverIndex cover) {
    curSelectCoverIndex_ = cover;
    if (mSelectCoverChangeSingnal) mSelectCoverChangeSingnal->Dispatch(cover);
}

void PhotoState::SetCurSelectPhotoIndex(PhotoIndex photo) {
    curSelectPhotoIndex_ = photo;
    if (mSelectPhotoChangeSingnal) mSelectPhotoChangeSingnal->Dispatch(photo);
}

std::string PhotoState::getCurSelectCover() const {
    const Magazine* const magazine = Find(curSelectCoverIndex_);
    return magazine ? magazine->picture : "";
}

std::string PhotoState::getCurSelectCoverFlurryName() const {
    const Magazine* const magazine = Find(curSelectCoverIndex_);
    return magazine ? magazine->flurryName : "";
}

const CoverPhotoAttribute* PhotoState::Photo(PhotoIndex photo) const {
    const auto index = static_cast<size_t>(photo);
    return index < photos_.size() ? &photos_[index] : nullptr;
}

void PhotoState::setCoverPhotoAttribute(PhotoIndex photo, const std::shared_ptr<Sprite>& sprite, const std::string& path) {
    if (!Photo(photo)) return;
    photos_[static_cast<size_t>(photo)].setAttribute(photo, sprite, path);
    if (mPhotoSpriteChangeSingnal) mPhotoSpriteChangeSingnal->Dispatch(photo, sprite);
}

std::shared_ptr<Sprite> PhotoState::getPhotoSprite(PhotoIndex photo) const {
    const CoverPhotoAttribute* const taken = Photo(photo);
    return taken ? taken->PhotoSprite() : nullptr;
}

std::string PhotoState::getCurPhotoPath() const {
    const CoverPhotoAttribute* const taken = Photo(curSelectPhotoIndex_);
    return taken ? taken->PhotoPath() : "";
}

void PhotoState::resetCoverPhotoAttribute() {
    curSelectCoverIndex_ = CoverIndex::Vazadudori_ID;
    curSelectPhotoIndex_ = PhotoIndex::Photo0_ID;
    for (CoverPhotoAttribute& photo : photos_) photo.resetAttribute();
    looks = {};
}

}  // namespace game
