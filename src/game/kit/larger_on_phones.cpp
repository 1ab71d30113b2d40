#include "engine/canvas.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// What stands at the side of the screen grows with the room that a phone has there.
class LargerOnPhones : public GameView {
public:
    float times = 1;
    static void Describe(auto& type) { FIELDS(type, times); }

    void OnStart() override {
        GameView::OnStart();
        if (!Canvas::Above(*object)->IsNarrow()) object->SetScale(object->Scale() * times);
    }
};

static const Registered<LargerOnPhones> registered;

}  // namespace game
