// More for the stage and for the design of a dance: a quiet ring, a circle that bursts, sounds of the stage, a panel that goes by itself.
#pragma once

#include "game/dance/rings/tap_ring.h"
#include "game/dance/stage/stage_effects.h"

namespace game {

// A quiet one: no click, and a perfect tap is only shown.
class DanceSceneCameraButton : public DanceSceneButton {
public:
    static void Describe(auto& type) { type.template Base<DanceSceneButton>(); }

protected:
    const SoundCue* ClickCue() const override { return nullptr; }
    void SendPerfect() override {}
};

// A circle that grows and bursts.
class TouchCircleControl : public Component {
public:
    Vector3 DefaultScale{1};
    Ref<Object> mainImage;
    std::vector<Ref<Particles>> clickEffects;
    static void Describe(auto& type) {
        FIELDS(type, DefaultScale, mainImage, clickEffects);
        METHODS(type, BeginZoomIn);
    }
    void OnStart() override { mainImage->SetScale(DefaultScale); }
    void SetScale(float ratio) {
        if (!zoomIn_) mainImage->SetScale(ratio);
    }
    void BeginZoomIn();
    bool ZoomIn() const { return zoomIn_; }

private:
    bool zoomIn_ = false;
};

// One of the effects of a stage that is only heard.
class PlayDanceAudioEffectView : public StageEffectView {
public:
    static void Describe(auto& type) { type.template Base<StageEffectView>(); }

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) override;
    void onStopEffectEvent() override;

private:
    void SetNeedPlayState(bool needPlay) { needPlay_ = needPlay; }
    static bool& Busy();  // one sound at a time
    Ref<SoundSource> Source() const { return object->GetBelow<SoundSource>(); }
    bool needPlay_ = true;
};

// Slides a panel away when nobody has touched it for a while.
class AutoDestoryUIView : public GameView {
public:
    Ref<Object> targetDestoryObj;
    float delayTime = 2;
    Vector3 toPos{0};
    bool afterMove = false;
    DanceStep targetDanceStep = DanceStep::None;

    static void Describe(auto& type) { FIELDS(type, targetDestoryObj, delayTime, toPos, afterMove, targetDanceStep); }
    void OnPointerEnter(PointerEvent&) override { held_ = true; }
    void OnPointerExit(PointerEvent& event) override;
    void OnUpdate() override;

protected:
    void OnRegister() override;

private:
    float recordTime_ = 0;
    Inject<GameData> gameData{this};
    bool held_ = false, gone_ = false;
};

}  // namespace game
