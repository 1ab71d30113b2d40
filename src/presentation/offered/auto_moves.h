// More pieces that move by themselves from the moment when they are shown: blinking, spinning, twinkling. Scenes set them up; the
// ones with `ShowEffect` can be held.
#pragma once

#include "core/framework.h"
#include "engine/ease.h"
#include "engine/image.h"
#include "presentation/kit/kiwa_button.h"

namespace framework {

// Shows and hides an object in turn.
class UIAutoActive : public Component {
public:
    float timeDuration = 1, delayTime = 0;
    Ref<Object> targetAnimObj;
    static void Describe(auto& type) { FIELDS(type, timeDuration, delayTime, targetAnimObj); }
    void ShowEffect(bool pShow);  // steadily, or blinking again
    void OnStart() override { due_ = Time::Now() + delayTime; }
    void OnUpdate() override;

private:
    float due_ = 0;
    bool stopEffect_ = false;
};

// Jumps between two sizes.
class UIAutoFlashByScale : public Component {
public:
    Ref<Object> animTrans;  // its own object, if no other is named; so with the next ones
    Vector3 fromScale{0}, toScale{1};
    float timeDuration = 1;
    bool forceStartScale = false;
    static void Describe(auto& type) { FIELDS(type, animTrans, fromScale, toScale, timeDuration, forceStartScale); }
    void OnStart() override;
    void OnUpdate() override;

private:
    float due_ = 0;
    bool large_ = false;
};

class UIAutoRotate : public Component {
public:
    Ref<Object> targetAnimObj;
    Vector3 rotateAxis{0, 0, 1};
    float rotateSpeed = 60;  // degrees a second
    static void Describe(auto& type) { FIELDS(type, targetAnimObj, rotateAxis, rotateSpeed); }
    void ShowEffect(bool pShow) { stopEffect_ = pShow; }  // true: it stands still
    void OnUpdate() override;

private:
    bool stopEffect_ = false;
};

// Goes once to another place, angle and size, each if it is asked to.
class UIAutoTransform : public Component {
public:
    Ref<Object> tweenTarget;
    bool changePos = false, isLocalPos = true, forceStartPos = false;
    bool changeEulr = false, isLocalEulr = true, forceStartEulr = false;
    bool changeScale = false, forceStartScale = false;
    Vector3 startPos{0}, endPos{0}, startEulr{0}, endEulr{0}, startScale{0}, endScale{0};
    float posTime = 1, eulrTime = 1, scaleTime = 1;
    Ease posTweenType = Ease::Linear, eulrTweenType = Ease::Linear, scaleTweenType = Ease::Linear;
    static void Describe(auto& type) {
        FIELDS(type, tweenTarget, changePos, isLocalPos, forceStartPos, startPos, endPos, posTime, posTweenType, changeEulr, isLocalEulr,
               forceStartEulr, startEulr, endEulr, eulrTime, eulrTweenType, changeScale, forceStartScale, startScale, endScale, scaleTime,
               scaleTweenType);
    }
    void OnStart() override;
};

// Shows an object after a while.
class AutoActive : public Component {
public:
    Ref<Object> autoAutoTarget;
    float delayTime = 0.5f;
    static void Describe(auto& type) { FIELDS(type, autoAutoTarget, delayTime); }
    void OnStart() override;
};

// A button that breathes to be seen. It holds its breath while a finger is on it.
class BreathScale : public KiwaUIButtonView {
public:
    float scale = 1.1f, speed = 1.25f;  // breaths in a second
    bool breath_effect = false;
    static void Describe(auto& type) {
        type.template Base<KiwaUIButtonView>();
        FIELDS(type, scale, speed, breath_effect);
    }
    void OnEnabled() override { Breathe(); }

protected:
    void OnButtonPress(bool isPress) override;

private:
    void Breathe();
    RoutineHandle next_;
    int breath_ = 0;
};

// A star that lights up and fades in its own time.
class StarEffect : public Component {
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void Twinkle(Vector3 largest);
    Vector3 size_{1};
};

// Stays where another object is, on its own layer.
class GameStarMoveView : public Component {
public:
    Ref<Object> targetTrans;
    static void Describe(auto& type) { FIELDS(type, targetTrans); }
    void OnUpdate() override;
};

// A round that fills and empties, as if it chased itself.
class CircularProgressBar : public Component {
public:
    Ref<Image> progressBarFront;  // filled as a round
    int fillDirection = 1;
    float resolution = 0.01f, speed = 1.2f;
    static void Describe(auto& type) { FIELDS(type, progressBarFront, fillDirection, resolution, speed); }
    void OnStart() override { StartRoutine(Spin()); }

private:
    Routine Spin();
};

// Walks along a curve, looking ahead.
class GamePlayerControl : public GameView {
public:
    void walk(const std::vector<Vector3>& path, float time);
};

}  // namespace framework
