#include "kernel/app/splash_screen.h"

#include "core/logging/core_logger.h"
#include "engine/material.h"

namespace framework {

static const Registered<SplashScreen> registered;

void SplashScreen::OnCreated() {
    TaskQueue::OnCreated();
    module_ = CoreLogger::RegisterModule("SplashScreen");
}

void SplashScreen::OnStart() {
    renderer_ = object->Get<SpriteRenderer>();
    if (object->Parent()) camera_ = object->Parent()->GetBelow<Camera>();
    if (!camera_) camera_ = Object::Create("Splash_Camera")->Add<Camera>();
    camera_->orthographic = true;
    camera_->object->SetPosition({0, 0, -1});
    captureCamera_ = std::make_unique<CaptureCamera>(*camera_);
    if (transition.effect) {
        processor_ = camera_->object->GetOrAdd<ShaderProcessor>();
        processor_->material = transition.effect->Copy();
        processor_->material->SetFloat("_startTime", 0);
        processor_->material->SetFloat("_endTime", transition.duration);
        processor_->SetEnabled(false);
    }
    TaskQueue::OnStart();
}

void SplashScreen::ManualStart() {
    StartRoutine(ShowSegments(), "splash");
    TaskQueue::ManualStart();
}

float SplashScreen::SetSprite(const Segment& segment) {
    if (!renderer_ || renderer_->sprite == segment.sprite) return 0;
    CoreLogger::LogDebug(module_, "setting new sprite");
    renderer_->sprite = segment.sprite;
    if (autoFit && segment.sprite) camera_->size = segment.sprite->size.y / 100 / 2;
    return processor_ ? std::max(segment.delay, transition.duration) : segment.delay;
}

Routine SplashScreen::ShowSegments() {
    if (renderer_) renderer_->sprite = nullptr;
    const int tasks = Count();
    CoreLogger::LogDebug(module_, "starting with {0} sprites and {1} tasks...", segments.size(), tasks);
    if (segments.empty()) {
        while (Count() > 0) co_await EndOfFrame{};
        CoreLogger::LogDebug(module_, "finished with 0 sprites and {0} tasks", tasks);
        Done.Raise();
        co_return;
    }
    size_t shown = 0, next = 0;
    while (Count() > 0) {
        if (renderer_ && renderer_->sprite) {  // the first one has nothing to come from
            captureCamera_->Capture();
            switchTime_ = Time::Now();
        }
        co_await NextFrame{};
        co_await Seconds{SetSprite(segments[next])};
        ++shown;
        next = cyclic ? (next + 1) % segments.size() : std::min(next + 1, segments.size() - 1);
    }
    CoreLogger::LogDebug(module_, "done showing {0} sprites out of {1}, with {2} tasks", shown, segments.size(), tasks);
    Done.Raise();
}

void SplashScreen::OnUpdate() {
    if (!processor_ || switchTime_ <= 0) return;
    processor_->material->SetTexture("_tex1", captureCamera_->Texture());
    processor_->material->SetFloat("_now", Time::Now() - switchTime_);
    processor_->SetEnabled(Time::Now() - switchTime_ < transition.duration);
}

}  // namespace framework
