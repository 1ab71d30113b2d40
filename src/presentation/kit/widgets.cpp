/*
 * Runs several small components that do not call each other: a filling and emptying ring, a frame
 * counter, a logo shown by language, a share button, an object that destroys itself and a walker
 * along a path. Each does its work in its own callback, method or routine.
 */
#include "presentation/kit/widgets.h"

#include "engine/device.h"
#include "engine/sound.h"
#include "engine/tween.h"

namespace framework {

namespace {
const Registered<CircularProgressBar> circularProgressBar;
const Registered<FpsCounterTxt> fpsCounterTxt;
const Registered<GameInitLogoView> gameInitLogoView;
const Registered<ShareButtonView> shareButtonView;
const Registered<AutoDestroySelfTool> autoDestroySelfTool;
const Registered<GamePlayerControl> gamePlayerControl;
const Registered<EventTriggerListener> eventTriggerListener;
}  // namespace

Routine CircularProgressBar::Spin() {
    while (progressBarFront) {
        Image& image = *progressBarFront;
        // At either end the ring only turns round, and amount moves again after the next wait.
        // Otherwise it changes by speed per second: with resolution 0.1 and speed 0.5, each step
        // is 0.05.
        if (fillDirection > 0 ? image.amount <= 0 : image.amount >= 1) {
            image.clockwise = !image.clockwise;
            fillDirection = -fillDirection;
        } else image.amount -= resolution * speed * static_cast<float>(fillDirection);
        co_await Seconds{resolution};
    }
}

void FpsCounterTxt::OnUpdate() {
    passed_ += Time::UnscaledDelta();
    ++frames_;
    if (passed_ < fpsUpdateInterval) return;
    // An average over the whole interval: 30 frames in 0.5 seconds show 60.00 FPS.
    if (const Ref<Text> text = object->Get<Text>()) text->text = fmt::format("{:.2f} FPS", static_cast<float>(frames_) / passed_);
    passed_ = 0;
    frames_ = 0;
}

void GameInitLogoView::OnStart() {
    GameView::OnStart();
    // Shown when both sides agree, so a logo with IsChinese false appears for languages that do
    // not start with zh.
    if (const Ref<Image> logo = object->Get<Image>()) logo->SetEnabled(IsChinese == Text::Language().starts_with("zh"));
}

void ShareButtonView::OnClick() {
    Log::Info("{}: OnClick", Tag());
    if (!networkCheck->HasInternetConnection()) return networkCheck->ShowNoConnectionPopup();
    const auto text = [this](const char* id) { return generalParameterConfigModel->GetString(id, ""); };
    shareService->ShareWithImage(text("ShareSubject"), text("ShareBodyText"),
                                 text(Device::Platform() == "iOS" ? "iOSAppStoreUrl" : "GooglePlayAppStoreUrl"), text("ShareHeadLine"));
}

void AutoDestroySelfTool::OnRegister() {
    GameView::OnRegister();
    end_ = Time::Now() + lifeTime;
    const Ref<SoundSource> source = object->Get<SoundSource>();
    // The object itself stays, without this sound, until its time is up.
    if (source && soundManager->IsLayerMuted(SoundLayer::Music)) source->Stop();
}

void AutoDestroySelfTool::OnUpdate() {
    if (Time::Now() >= end_) object->Destroy();
}

void GamePlayerControl::walk(const std::vector<Vector3>& path, float time) {
    Tween::MoveLocal(object, Path::Through(path), time).FacingAhead();
}

}  // namespace framework
