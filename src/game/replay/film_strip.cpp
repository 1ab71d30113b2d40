#include "game/replay/film_strip.h"

#include <algorithm>

#include "engine/image.h"
#include "engine/tween.h"

namespace game {

static const Registered<FilmStrip> registered;

static constexpr int Large = 170;   // whoever shows a move: from one tip of the star to the other, with hands and feet on its rim
static constexpr int Filmed = 186;  // with the air around her who dances on it

void FilmStrip::Show(size_t moves) {
    const Ref<Canvas> canvas = Canvas::Above(*object);
    const float side = canvas->Size().x / 2, scale = canvas->IsNarrow() ? 0.88f : std::min(side / 740, 1.15f);  // beside all dancers' feet
    const float aside = std::min(side - 109 * scale, 740.f);
    raised_ = canvas->IsNarrow() ? 138 : 95 * (1 + scale);
    for (size_t i = 0; i < frames.size(); ++i) {
        frames[i]->SetActive(i < moves);
        const float way = i % 2 == 0 ? -1 : 1;
        frames[i]->SetPosition({way * aside, Lowered, 0});
        frames[i]->SetAngles({0, 0, -5 * way});
        frames[i]->SetScale(scale);
        frames[i]->Child("Picture")->Get<RawImage>()->texture = nullptr;
    }
    pictures_.assign(frames.size(), nullptr);
    const int large = Screen::Height() * Filmed / 768;
    film_ = moves == 0 ? nullptr : std::make_shared<RenderTexture>(large, large);
    Light(-1);
}

// As large as it can be, and not stretched.
static void Fill(const Object& frame, std::shared_ptr<Texture> picture, int large = Large) {
    const Ref<RawImage> shown = frame.Child("Picture")->Get<RawImage>();
    if (picture) {
        const Vector2 own(picture->Width(), picture->Height()), times = Vector2(large) / own;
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
        if (now) Fill(*one, film_, Filmed);
        else Fill(*one, pictures_[static_cast<size_t>(i)]);
        ++i;
        one->Child("Sign")->SetActive(!now);
        one->Child("Now")->SetActive(now);
        Tween::MoveLocal(one, {one->Position().x, up ? raised_ : Lowered, 0}, up ? 0.5f : 0.3f).With(up ? Ease::OutBack : Ease::InQuad);
    }
}

}  // namespace game
