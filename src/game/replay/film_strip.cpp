#include "game/replay/film_strip.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/image.h"
#include "engine/tween.h"

namespace game {

static const Registered<FilmStrip> registered;

void FilmStrip::Show(const std::vector<int>& moves) {
    const auto count = std::ranges::count_if(moves, [](int move) { return move >= 0; });
    auto move = moves.begin();
    for (int i = 0; const Ref<Object>& frame : frames) {
        while (move != moves.end() && *move < 0) ++move;
        frame->SetActive(move != moves.end());
        if (move == moves.end()) continue;
        frame->Child("Picture")->Get<Image>()->sprite = Sprite::Load(fmt::format("UI/move-{:02}", *move++ + 1));
        frame->SetPosition({(static_cast<float>(i++) - static_cast<float>(count - 1) / 2) * Step, 0, 0});
    }
    object->SetSize({static_cast<float>(count) * Step, object->Size().y});
    Light(-1);
}

void FilmStrip::Light(int frame) {
    for (int i = 0; const Ref<Object>& one : frames) {
        const bool now = i++ == frame;
        one->Child("Now")->SetActive(now);
        if (now) one->ToFront();
        Tween::Scale(one, now ? 1.3f : 1, 0.25f).With(Ease::OutBack);
    }
}

}  // namespace game
