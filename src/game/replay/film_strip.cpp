#include "game/replay/film_strip.h"

#include <algorithm>

#include "engine/image.h"
#include "engine/tween.h"

namespace game {

static const Registered<FilmStrip> registered;

void FilmStrip::Show(size_t moves) {
    for (size_t i = 0; i < frames.size(); ++i) {
        frames[i]->SetActive(i < moves);
        frames[i]->Child("Picture")->Get<RawImage>()->texture = nullptr;
        frames[i]->Child("Tone")->Get<Image>()->color = tones[i % tones.size()];
        frames[i]->SetPosition({(static_cast<float>(i) - (static_cast<float>(moves) - 1) / 2) * Step, 0, 0});
    }
    pictures_.assign(frames.size(), nullptr);
    film_ = moves == 0 ? nullptr : std::make_shared<RenderTexture>(Screen::Height() * 106 / 768, Screen::Height() * 128 / 768);
    if (Canvas::Above(*object)->IsNarrow()) {
        object->SetScale(0.56f);
        object->SetAnchoredPosition({0, 46});
        audience->SetAnchoredPosition({0, 62});
        audience->FindBelow("Nearer")->SetActive(true);
    }
    Light(-1);
}

// As large as it can be, and not stretched.
static void Fill(const Object& frame, std::shared_ptr<Texture> picture) {
    const Ref<RawImage> shown = frame.Child("Picture")->Get<RawImage>();
    if (picture) {
        const Vector2 own(picture->Width(), picture->Height()), times = Vector2(106, 128) / own;
        shown->object->SetSize(own * std::min(times.x, times.y));
    }
    shown->texture = std::move(picture);
}

void FilmStrip::Put(int frame, std::shared_ptr<Texture> picture) {
    pictures_[static_cast<size_t>(frame)] = picture;
    Fill(*frames[static_cast<size_t>(frame)], std::move(picture));
}

void FilmStrip::Light(int frame) {
    for (int i = 0; const Ref<Object>& one : frames) {
        const bool now = i == frame;
        Fill(*one, now ? film_ : pictures_[static_cast<size_t>(i)]);
        ++i;
        one->Child("Now")->SetActive(now);
        if (now) one->ToFront();
        Tween::Scale(one, now ? 1.1f : 1, 0.25f).With(Ease::OutBack);
    }
}

}  // namespace game
