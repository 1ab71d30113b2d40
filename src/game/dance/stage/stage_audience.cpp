// The children before the stage sit nearer to us than the dancers. A narrow screen shows the team from further away, with bare floor before it: there
// the rows are larger and reach up to the stage.
#include <algorithm>

#include "core/framework.h"
#include "engine/canvas.h"

namespace game {

using namespace framework;

class StageAudience : public Component {
public:
    void OnStart() override {
        if (const Ref<Canvas> canvas = Canvas::Above(*object)) object->SetScale(std::clamp(asDrawn / canvas->Size().x, 1.f, 1.45f));
    }

private:
    static constexpr float asDrawn = 1480;  // from this width on
};

static const Registered<StageAudience> stageAudience;

}  // namespace game
