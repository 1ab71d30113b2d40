// How one scene can go over into the next: through a colour, from picture to picture, or as a material mixes the two.
#pragma once

#include "core/util/camera_capture.h"
#include "engine/drawing.h"
#include "scenes/scenemanager/scene_transition.h"

namespace framework {

// Paints over everything for as long as it lives.
class CoveringTransition : public SceneTransition {
protected:
    void OnActivate() override;
    virtual void Paint(Painter& painter) = 0;
    static void Fill(Painter& painter, Color color, Texture* picture = nullptr);
};

class SceneFadeOutIn : public CoveringTransition {
public:
    Color fadeColor{0, 0, 0, 1};
    bool fadeIn = true, fadeOut = true;  // off: the colour stands still in that phase
    static void Describe(auto& type) {
        type.template Base<SceneTransition>();
        FIELDS(type, fadeColor, fadeIn, fadeOut);
    }

private:
    void Paint(Painter& painter) override;
};

// The last picture of the old scene fades out over the new one.
class SceneCrossfade : public CoveringTransition {
public:
    static void Describe(auto& type) { type.template Base<SceneTransition>(); }

private:
    void OnStartTransitionOut() override { last_.emplace().Capture(); }
    void OnEndTransitionOut() override { last_->Capture(); }
    void Paint(Painter& painter) override;
    std::optional<CaptureCamera> last_;
};

// A camera of the new scene draws through the material, which knows the old scene as `_tex1` and the time as `_now`, from
// `_startTime` to `_endTime`. Without a material nothing is seen of the change.
class ShaderSceneTransition : public SceneTransition {
public:
    std::shared_ptr<Material> material;
    std::string targetCameraName = "<unknown>";  // a part of it; the main camera if there is no such one
    static void Describe(auto& type) {
        type.template Base<SceneTransition>();
        FIELDS(type, material, targetCameraName);
    }
    void OnLateUpdate() override;

private:
    void OnStartTransitionOut() override;
    void OnStartTransitionIn() override;
    void OnEndTransitionIn() override;
    std::shared_ptr<RenderTexture> oldScene_;
    Ref<ShaderProcessor> processor_;
    float begin_ = 0;
};

}  // namespace framework
