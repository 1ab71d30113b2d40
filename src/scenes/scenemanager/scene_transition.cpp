/*
 * Runs a scene transition as two timed routines: one covers the old scene from activation on, the
 * other uncovers the new one after the level has loaded and then destroys the object. `stage_`
 * moves forward through Out, Limbo and In to Done, and it decides whether a loaded level may still
 * start the second routine. Callers outside wait on two flags, and the first is set even if the
 * level arrives before the cover is complete.
 */
#include "scenes/scenemanager/scene_transition.h"

#include "core/logging/core_logger.h"

namespace framework {

namespace {
const Registered<SceneTransition> registered;
constexpr int SceneLog = LoggerModules::SceneManager;
}  // namespace

void SceneTransition::OnActivate() {
    Debugger::Assert(stage_ == Stage::Inactive, "Activated twice!");
    CoreLogger::LogDebug(SceneLog, "{0} activated!", object->Name());
    object->KeepAcrossLevels();
    stage_ = Stage::Out;
    out_ = StartRoutine(Out(), "transition out");
}

Routine SceneTransition::Out() {
    CoreLogger::LogInfo(SceneLog, "starting transition out...");
    StartTransitionOut.Raise(this);
    OnStartTransitionOut();
    const float begin = Time::Now();
    // A duration of 0 skips the loop, so the division never sees it. A derived class can end the
    // phase early by changing `stage_`.
    while (Time::Now() - begin < transitionOutMinimalDuration && stage_ == Stage::Out) {
        progress_ = Clamp01((Time::Now() - begin) / transitionOutMinimalDuration);
        co_await NextFrame{};
    }
    CoreLogger::LogInfo(SceneLog, "breaking from transition out - {}...", stage_ == Stage::Out ? "timeout" : "stage changed");
    stage_ = Stage::Limbo;
    progress_ = transitionOutMinimalDuration > 0 ? 1.f : 0.f;
    CoreLogger::LogInfo(SceneLog, "ending transition out...");
    EndTransitionOut.Raise(this);
    OnEndTransitionOut();
    CoreLogger::LogInfo(SceneLog, "transition out ended");
    object->SetParent(nullptr, Keep::World);
    outDone_ = true;
    // `outDone_` frees the waiters one frame before the inherited `done_` is set.
    co_await NextFrame{};
    done_ = true;
}

void SceneTransition::OnLevelLoaded(int) {
    CoreLogger::LogInfo(SceneLog, "Received Level Loaded event - stopping fade out if still running");
    // Only Out and Limbo get past this, so a second loaded level can't start `In` again.
    if (stage_ == Stage::Inactive || stage_ == Stage::In || stage_ == Stage::Done) return;
    stage_ = Stage::In;
    // Once `outDone_` is set, the routine has at most its last frame left and may finish it.
    if (!outDone_) out_.Stop();
    outDone_ = true;
    StartRoutine(In(), "transition in");
}

Routine SceneTransition::In() {
    CoreLogger::LogInfo(SceneLog, "staring transition in...");
    StartTransitionIn.Raise(this);
    OnStartTransitionIn();
    CoreLogger::LogInfo(SceneLog, "transition in started");
    const float begin = Time::Now();
    while (Time::Now() - begin < transitionInMinimalDuration) {
        // Runs from 1 down: with 3 seconds, 0.75 seconds in gives 1 - 0.25 = 0.75.
        progress_ = 1 - Clamp01((Time::Now() - begin) / transitionInMinimalDuration);
        co_await NextFrame{};
    }
    stage_ = Stage::Done;
    CoreLogger::LogInfo(SceneLog, "ending transition in...");
    EndTransitionIn.Raise(this);
    OnEndTransitionIn();
    CoreLogger::LogInfo(SceneLog, "transition in ended");
    inDone_ = true;
    // Leaves the waiters a frame to see `inDone_` before the object goes.
    co_await NextFrame{};
    object->Destroy();
}

RoutineFactory SceneTransition::WaitForFadeout() const {
    // A transition that no longer exists counts as finished, so nobody waits for it forever.
    return [self = Ref<const SceneTransition>(this)] { return EnumerableAction::WaitForPredicate([self] { return !self || self->outDone_; }); };
}
RoutineFactory SceneTransition::WaitForFadein() const {
    return [self = Ref<const SceneTransition>(this)] { return EnumerableAction::WaitForPredicate([self] { return !self || self->inDone_; }); };
}

}  // namespace framework
