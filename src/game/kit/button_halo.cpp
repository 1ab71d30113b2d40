#include "engine/image.h"
#include "kernel/services/modality.h"
#include "presentation/kit/kiwa_popup.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

// The light around the button that goes on, or the hand that points at it. It is out while a window is open, which would else be less
// bright than what lies behind it.
class ButtonHalo : public GameView {
public:
    static void Describe(auto&) {}
    void OnLateUpdate() override { object->Get<Graphic>()->SetEnabled(!KiwaUIPopupView::IsAnyOpen() && !modalityManager->IsModalPresent()); }

private:
    Inject<IModalityManager> modalityManager{this};
};

static const Registered<ButtonHalo> registered;

}  // namespace game
