// Pictures of what a camera sees, and cameras that draw through a material.
#pragma once

#include "core/framework.h"
#include "engine/camera.h"
#include "engine/material.h"

namespace framework {

// Takes pictures of what a camera sees, canvases included, without its effect.
class CaptureCamera {
public:
    explicit CaptureCamera(Camera& camera);
    CaptureCamera() : CaptureCamera(*Camera::Main()) {}
    void Capture();
    const std::shared_ptr<RenderTexture>& Texture() const { return texture_; }  // the newest picture

private:
    Ref<Camera> camera_;  // no copy of it: canvases are drawn by their own camera only
    std::shared_ptr<RenderTexture> texture_;
};

// Draws the finished picture of its camera through a material.
class ShaderProcessor : public Component {
public:
    std::shared_ptr<Material> material;
    static void Describe(auto& type) { FIELDS(type, material); }
    void OnLateUpdate() override;
    void OnDisabled() override;
};

}  // namespace framework
