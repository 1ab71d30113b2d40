#include "game/offered/dance_pieces.h"

#include "engine/tween.h"
#include "game/core/scene_ids.h"

namespace game {

static const Registered<DanceSceneCameraButton, TouchCircleControl, PlayDanceAudioEffectView, AutoDestoryUIView> registered;

void TouchCircleControl::BeginZoomIn() {
    if (std::exchange(zoomIn_, true)) return;
    Tween::Scale(mainImage, 1.2f, 0.1f).Then([self = Ref<TouchCircleControl>(this)] {
        self->mainImage->SetActive(false);
        for (const Ref<Particles>& effect : self->clickEffects) effect->Play();
        Object::Destroy(Ref<Object>(self->object), 1.2f);
    });
}

// Sounds

bool& PlayDanceAudioEffectView::Busy() {
    static PerRun<bool> busy;
    return *busy;
}

void PlayDanceAudioEffectView::OnRegister() {
    StageEffectView::OnRegister();
    needPlay_ = gameData->CurSceneID() != GameSceneID::Show;
    Busy() = false;
    gameData->playEffectAudioSignal.Add<&PlayDanceAudioEffectView::SetNeedPlayState>(this);
}

void PlayDanceAudioEffectView::OnUnRegister() {
    Busy() = false;
    StageEffectView::OnUnRegister();
}

void PlayDanceAudioEffectView::ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) {
    const Ref<SoundSource> source = Source();
    if (!needPlay_ || !CanPlay(step) || soundManager->IsLayerMuted(SoundLayer::Music) || name != object->Name() || !source ||
        std::exchange(Busy(), true))
        return;
    if (!gameData->isPlayingRecord) {
        Record(name);
        if (FirstUse(name)) Score(40);
    }
    source->Play();
    CallLater(source->clip ? source->clip->Length() : 0, [] { Busy() = false; });
}

void PlayDanceAudioEffectView::onStopEffectEvent() {
    if (const Ref<SoundSource> source = Source()) source->Stop();
}

// Panels

void AutoDestoryUIView::OnRegister() {
    GameView::OnRegister();
    recordTime_ = Time::Now() + delayTime;
}

void AutoDestoryUIView::OnPointerExit(PointerEvent&) {
    held_ = false;
    recordTime_ = Time::Now() + delayTime;
}

void AutoDestoryUIView::OnUpdate() {
    if (gone_ || held_ || Time::Now() < recordTime_) return;
    gone_ = true;
    const Ref<Object> panel = targetDestoryObj;
    Tween::MoveLocal(panel, toPos, afterMove ? 0.2f : 0.1f).Then([panel] { panel->Destroy(); });
    gameData->curDanceCategorySelectSignal.Dispatch(targetDanceStep, "none");
}

}  // namespace game
