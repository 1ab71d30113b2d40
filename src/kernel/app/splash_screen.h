// The first pictures: shown one after another while the work on its own queue goes on. The one on the screen when that is done stays
// for its shortest time.
#pragma once

#include "core/tasks/task_queue.h"
#include "core/util/camera_capture.h"
#include "engine/renderer.h"

namespace framework {

class SplashScreen : public TaskQueue {
public:
    struct Segment {
        std::shared_ptr<Sprite> sprite;
        float delay = 0;  // seconds for which it stays at least
        static void Describe(auto& type) { FIELDS(type, sprite, delay); }
    };
    struct Transition {
        std::shared_ptr<Material> effect;  // none: hard cuts
        float duration = 2;
        static void Describe(auto& type) { FIELDS(type, effect, duration); }
    };
    bool autoFit = true;  // the camera shows exactly the height of the picture
    std::vector<Segment> segments;
    bool cyclic = false;
    Transition transition;
    static void Describe(auto& type) {
        type.template Base<TaskQueue>();
        FIELDS(type, autoFit, segments, cyclic, transition);
    }

    Event<> Done;  // once, when pictures and queue are through
    bool TasksPending() const { return Count() > 0; }

    void OnCreated() override;
    void OnStart() override;
    void OnUpdate() override;
    void ManualStart() override;

private:
    Routine ShowSegments();
    float SetSprite(const Segment& segment);

    int module_ = 0;
    Ref<SpriteRenderer> renderer_;
    Ref<Camera> camera_;
    std::unique_ptr<CaptureCamera> captureCamera_;
    Ref<ShaderProcessor> processor_;
    float switchTime_ = 0;
};

}  // namespace framework
