#include "core/util/camera_capture.h"

namespace framework {

static const Registered<ShaderProcessor> registered;

CaptureCamera::CaptureCamera(Camera& camera) : camera_(&camera), texture_(std::make_shared<RenderTexture>(Screen::Width(), Screen::Height())) {}

void CaptureCamera::Capture() {
    const auto effect = std::exchange(camera_->effect, nullptr);
    camera_->Render(texture_);
    camera_->effect = effect;
}

void ShaderProcessor::OnLateUpdate() {
    if (const Ref<Camera> camera = object->Get<Camera>()) camera->effect = material;
}

void ShaderProcessor::OnDisabled() {
    if (const Ref<Camera> camera = object->Get<Camera>()) camera->effect = nullptr;
}

}  // namespace framework
