#include "engine/canvas.h"
#include "engine/lens_shift.h"

namespace game {

using namespace engine;

// The painted room behind the team. When the camera has them stand aside, it goes along, so that she who leads stays in the light on its floor. It is
// larger then, and fills the screen all the same.
class StudioRoom : public Component {
public:
    static void Describe(auto&) {}

    void OnLateUpdate() override {
        const float half = Canvas::Above(*object)->Size().x / 2, aside = LensShift::Of(*Camera::Main()->object).x * half;
        object->SetPosition({aside, object->Position().y, 0});
        object->SetScale(std::max(1.f, (half + std::abs(aside)) / (object->Size().x / 2)));
    }
};

static const Registered<StudioRoom> studioRoom;

}  // namespace game
