// Where the beams of the stage meet its floor they leave pools of their colours, so that she dances through light that one sees.
#include "core/framework.h"
#include "engine/spotlight.h"

namespace game {

using namespace framework;

class BeamPools : public Component {
public:
    Ref<engine::StageBeams> beams;

    static void Describe(auto& type) { FIELDS(type, beams); }

    void OnLateUpdate() override {
        if (!beams) return;
        for (int i = 0; Object * pool : object->Children()) pool->SetWorldPosition(beams->Place(i++) + Vector3(0, height, 0));
    }

private:
    static constexpr float height = 0.011f;  // just above the floor
};

static const Registered<BeamPools> beamPools;

}  // namespace game
