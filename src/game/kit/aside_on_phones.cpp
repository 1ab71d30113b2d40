#include "game/kit/long_phone.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// On a long phone this stands elsewhere, `by` so much, and is `times` as large.
class AsideOnPhones : public GameView {
public:
    Vector3 by{0};
    float times = 1;
    static void Describe(auto& type) { FIELDS(type, by, times); }

    void OnStart() override {
        GameView::OnStart();
        const float share = LongPhone();
        object->SetPosition(object->Position() + by * share);
        object->SetScale(object->Scale() * (1 + (times - 1) * share));
    }
};

static const Registered<AsideOnPhones> registered;

}  // namespace game
