#include "engine/canvas.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// Where a screen is high there is room for this.
class OnlyOnTablets : public GameView {
public:
    static void Describe(auto&) {}

    void OnStart() override {
        GameView::OnStart();
        object->SetActive(Canvas::IsScreenNarrow());
    }
};

static const Registered<OnlyOnTablets> registered;

}  // namespace game
