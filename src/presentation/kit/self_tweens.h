// Pieces of the interface that move by themselves as soon as they are shown. New ones are easier made with a clip and a
// `ClipPlayer`; these are for what code switches on and off.
#pragma once

#include "core/framework.h"
#include "engine/tween.h"

namespace framework {

// From one value to another, and on: back, and again.
class SelfTween : public Component {
public:
    float time = 0;
    Ease mTweenType = Ease::None;
    bool isLoop = false, isPingPong = false;
    float delay = 0;  // before the first time only

    void OnEnabled() override;
    void OnDisabled() override { isPlay_ = false; }

protected:
    virtual void Begin() = 0;
    virtual Tween MoveTo(bool target) = 0;

private:
    Routine Play();
    bool isPlay_ = false;
};

class GameTweenAlphaView : public SelfTween {
public:
    float initAlpha = 0, targetAlpha = 0;
    GameTweenAlphaView() { isLoop = true; }
    static void Describe(auto& type) {
        FIELDS(type, initAlpha, targetAlpha, time, mTweenType, isLoop, delay);
        type.Field("IsPingPang", &GameTweenAlphaView::isPingPong);
    }

protected:
    void Begin() override;
    Tween MoveTo(bool target) override { return Tween::Alpha(Ref<Object>(object), target ? targetAlpha : initAlpha, time); }
};

class GameTweenScaleView : public SelfTween {
public:
    Vector3 initScale{0}, targetScale{0};
    static void Describe(auto& type) { FIELDS(type, initScale, targetScale, time, mTweenType, isLoop, delay, isPingPong); }

protected:
    void Begin() override { object->SetScale(initScale); }
    Tween MoveTo(bool target) override { return Tween::Scale(Ref<Object>(object), target ? targetScale : initScale, time); }
};

}  // namespace framework
