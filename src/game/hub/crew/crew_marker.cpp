#include "game/hub/crew/crew_marker.h"

#include "engine/canvas.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace game {

static const Registered<CrewGroundControl> crewGroundControl;

void CrewGroundControl::AddListeners() { KiwaSignals::refreshButtonRvSignal.Add<&CrewGroundControl::InitLoackStatus>(this); }
void CrewGroundControl::InitLoackStatus() {
    unlocked_ = true;
    for (const Ref<Object>& badge : {mLockekObj, mGetFreeObj})
        if (badge) badge->SetActive(false);
    if (refeshStateCallBack) refeshStateCallBack();
}

void CrewGroundControl::OnLateUpdate() {
    const Ref<Camera> camera = flowTransform ? Camera::Main() : nullptr;
    if (!camera) return;
    const float size = flowTransform->Scale().x;
    if (const auto place = Canvas::PointOn(*object->Parent(), Vector2(camera->ToScreen(flowTransform->WorldPosition()))))
        object->SetPosition(Vector3(*place + offset * size, 0));
    object->SetScale(size * (pressed_ && useAnimation ? 1.1f : 1));
}

void CrewGroundControl::OnPointerDown(PointerEvent&) {
    if (!allowTouch) return;
    pressed_ = true;
    soundManager->PlaySound(CustomSoundMapping::Map().CategoryItemButtonClick);
}

}  // namespace game
