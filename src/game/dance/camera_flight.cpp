#include "game/dance/camera_flight.h"

#include "engine/camera.h"

namespace game {

static const Registered<CameraFlight> cameraFlight;

void CameraFlight::Fly(const std::string& state) {
    if (!cameraAnimParent) return Log::Warning("cameraAnimParent is null !");
    const Ref<Animator> animator = cameraAnimParent->GetBelow<Animator>(true);
    if (!animator) return Log::Warning("cameraAnimator is null !");
    if (state.empty()) return;
    from_ = cameraAnimParent->FindBelow("camera");
    to_ = cameraAnimParent->FindBelow("cameratarget");
    animator->Play(state);
    flying_ = from_ && to_;
}

void CameraFlight::OnLateUpdate() {
    const Ref<Camera> camera = flying_ && from_ && to_ ? Camera::Main() : nullptr;
    if (!camera) return;
    camera->object->SetWorldPosition(from_->WorldPosition());
    camera->object->LookAt(to_->WorldPosition() + Vector3(0, lift, 0));
}

}  // namespace game
