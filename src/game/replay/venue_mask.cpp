#include "game/replay/venue_mask.h"

#include "engine/time.h"

namespace game {

static const Registered<VenueMaskMove> venueMaskMove;
static constexpr int Later = 900;

void VenueMaskMove::DrawLater(int by) {
    std::vector<Ref<Renderer>> renderers = target ? target->AllBelow<Renderer>(true) : std::vector<Ref<Renderer>>();
    if (const Ref<Renderer> own = object->Get<Renderer>()) renderers.push_back(own);
    for (const Ref<Renderer>& renderer : renderers)
        for (const std::shared_ptr<Material>& material : renderer->OwnMaterials())
            if (material) material->queue += by;
}

void VenueMaskMove::OnStart() {
    DrawLater(Later);
    isMoving_ = true;
    if (autoFromStartPos) object->SetPosition(startPos);
}

void VenueMaskMove::OnUpdate() {
    if (!isMoving_) return;
    moveTime_ += Time::Delta();
    object->SetPosition(glm::mix(startPos, endPos, moveTotalTime > 0 ? Clamp01(moveTime_ / moveTotalTime) : 1.f));
    if (moveTime_ < moveTotalTime) return;
    DrawLater(-Later);
    isMoving_ = false;
    object->SetActive(false);
}

}  // namespace game
