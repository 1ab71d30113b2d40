#include "game/replay/film_strip.h"

#include <algorithm>

#include "engine/image.h"
#include "engine/tween.h"

namespace game {

static const Registered<FilmStrip> registered;

static constexpr int Large = 134;  // whoever shows a move: nobody reaches over the star's rim

void FilmStrip::Show(size_t moves) {
    const Ref<Canvas> canvas = Canvas::Above(*object);
    const bool narrow = canvas->IsNarrow();  // tablets have dancers' feet above
    raised_ = narrow ? 176 : 222;
    const float aside = std::min(canvas->Size().x / 2 - 104, 684.f);
    for (size_t i = 0; i < frames.size(); ++i) {
        frames[i]->SetActive(i < moves);
        const float side = i % 2 == 0 ? -1 : 1;
        frames[i]->SetPosition({side * aside, Lowered, 0});
        frames[i]->SetAngles({0, 0, -5 * side});
        frames[i]->SetScale(narrow ? 1 : 1.15f);
        frames[i]->Child("Picture")->Get<RawImage>()->texture = nullptr;
    }
    pictures_.assign(frames.size(), nullptr);
    const int large = Screen::Height() * Large / 768;
    film_ = moves == 0 ? nullptr : std::make_shared<RenderTexture>(large, large);
    Light(-1);
}

// As large as it can be, and not stretched.
static void Fill(const Object& frame, std::shared_ptr<Texture> picture) {
    const Ref<RawImage> shown = frame.Child("Picture")->Get<RawImage>();
    if (picture) {
        const Vector2 own(picture->Width(), picture->Height()), times = Vector2(Large) / own;
        shown->object->SetSize(own * std::min(times.x, times.y));
    }
    shown->texture = std::move(picture);
}

void FilmStrip::Put(int frame, std::shared_ptr<Texture> picture) {
    pictures_[static_cast<size_t>(frame)] = picture;
    Fill(*frames[static_cast<size_t>(frame)], std::move(picture));
}

// The next one is up already, at the other side.
void FilmStrip::Light(int frame) {
    for (int i = 0; const Ref<Object>& one : frames) {
        const bool now = i == frame, up = now || (frame >= 0 && i == frame + 1);
        Fill(*one, now ? film_ : pictures_[static_cast<size_t>(i)]);
        ++i;
        one->Child("Sign")->SetActive(!now);
        one->Child("Now")->SetActive(now);
        Tween::MoveLocal(one, {one->Position().x, up ? raised_ : Lowered, 0}, up ? 0.5f : 0.3f).With(up ? Ease::OutBack : Ease::InQuad);
    }
}

}  // namespace game
