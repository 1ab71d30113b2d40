#include <algorithm>

#include "engine/camera.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// Scenes are laid out for tablets and screens of 16:9. On a longer phone this stands elsewhere, `by` so much, and is `times` as large: wholly where
// the screen is 20:9, partly in between.
class AsideOnPhones : public GameView {
public:
    Vector3 by{0};
    float times = 1;
    static void Describe(auto& type) { FIELDS(type, by, times); }

    void OnStart() override {
        GameView::OnStart();
        constexpr float Short = 16.f / 9, Long = 20.f / 9;
        const float share = std::clamp((Screen::Shape() - Short) / (Long - Short), 0.f, 1.f);
        object->SetPosition(object->Position() + by * share);
        object->SetScale(object->Scale() * (1 + (times - 1) * share));
    }
};

static const Registered<AsideOnPhones> registered;

}  // namespace game
