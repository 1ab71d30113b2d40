/*
 * Cycles the `Image` on the same object through sprites that a subclass supplies. `Begin` fetches
 * the list and returns to the first picture; `OnUpdate` then adds up time and moves on.
 */
#include "presentation/offered/frame_animations.h"

namespace framework {

static const Registered<SpriteChangeAnimation, GameSpriteChangeView, SpriteTest> registered;

void FrameAnimation::Begin() {
    list_ = Pictures();
    passed_ = 0;
    index_ = 0;
    const Ref<Image> image = object->Get<Image>();
    if (image && !list_.empty()) image->sprite = list_.front();
}

void FrameAnimation::OnUpdate() {
    const Ref<Image> image = object->Get<Image>();
    if (!image || list_.size() < 2 || framesPerSecond <= 0) return;
    passed_ += Passed();
    const float period = 1.f / static_cast<float>(framesPerSecond);
    if (passed_ <= period) return;
    // Keeps the remainder: at 10 pictures a second, 0.13 s leaves 0.03 s for the next one. An
    // update advances one picture at most.
    passed_ -= period;
    index_ = (index_ + 1) % list_.size();
    image->sprite = list_[index_];
    if (mSnap) image->SetNativeSize();
}

std::vector<std::shared_ptr<Sprite>> SpriteChangeAnimation::Pictures() const {
    std::vector<std::shared_ptr<Sprite>> all;
    // Both ends count. A picture that fails to load is left out, which shortens the cycle.
    for (int i = initIndex; i <= maxIndex; ++i)
        if (std::shared_ptr<Sprite> picture = Sprite::Load(PictureName(i))) all.push_back(std::move(picture));
    return all;
}

}  // namespace framework
