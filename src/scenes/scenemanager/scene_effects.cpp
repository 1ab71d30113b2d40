#include "scenes/scenemanager/scene_effects.h"

namespace framework {

static const Registered<SceneFadeOutIn, SceneCrossfade, ShaderSceneTransition> registered;

void CoveringTransition::OnActivate() {
    Drawing::Overlay().Add(this, [this](Painter& painter) { Paint(painter); });
    SceneTransition::OnActivate();
}

void CoveringTransition::Fill(Painter& painter, Color color, Texture* picture) {
    const float width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    const uint32_t packed = Packed(color);
    painter.Quad(
        {{{0, 0, 0}, {0, 0}, packed}, {{width, 0, 0}, {1, 0}, packed}, {{width, height, 0}, {1, 1}, packed}, {{0, height, 0}, {0, 1}, packed}},
        picture);
}

void SceneFadeOutIn::Paint(Painter& painter) {
    const bool still = (stage_ == Stage::Out && !fadeOut) || (stage_ == Stage::In && !fadeIn);
    Color color = fadeColor;
    color.a = still ? 1 : progress_;
    Fill(painter, color);
}

void SceneCrossfade::Paint(Painter& painter) {
    // While the old scene is there it shows itself.
    if (stage_ == Stage::Limbo || stage_ == Stage::In) Fill(painter, {1, 1, 1, stage_ == Stage::In ? progress_ : 1}, last_->Texture().get());
}

void ShaderSceneTransition::OnStartTransitionOut() {
    if (!material) return;
    oldScene_ = std::make_shared<RenderTexture>(Screen::Width(), Screen::Height());
    for (const Ref<Camera>& camera : Camera::All()) camera->Render(oldScene_);
}

void ShaderSceneTransition::OnStartTransitionIn() {
    const std::vector<Ref<Camera>> cameras = Camera::All();
    const auto named =
        std::ranges::find_if(cameras, [&](const auto& camera) { return camera->object->Name().find(targetCameraName) != std::string::npos; });
    const Ref<Camera> camera = named == cameras.end() ? Camera::Main() : *named;
    if (!material || !camera) return;
    processor_ = camera->object->Add<ShaderProcessor>();
    processor_->material = material->Copy();
    processor_->material->SetTexture("_tex1", oldScene_);
    processor_->material->SetFloat("_startTime", 0);
    processor_->material->SetFloat("_endTime", transitionInMinimalDuration);
    begin_ = Time::Now();
    OnLateUpdate();
}

void ShaderSceneTransition::OnLateUpdate() {
    if (processor_) processor_->material->SetFloat("_now", Time::Now() - begin_);
}

void ShaderSceneTransition::OnEndTransitionIn() {
    if (processor_) Object::Destroy(processor_.Get());
    oldScene_.reset();
}

}  // namespace framework
