#include "presentation/offered/auto_moves.h"

#include "engine/tween.h"

namespace framework {

static const Registered<UIAutoActive, UIAutoFlashByScale, UIAutoRotate, UIAutoTransform, AutoActive, BreathScale, StarEffect, GameStarMoveView,
                        CircularProgressBar, GamePlayerControl>
    registered;

void UIAutoActive::OnUpdate() {
    if (!targetAnimObj || stopEffect_ || Time::Now() < due_) return;
    targetAnimObj->SetActive(!targetAnimObj->ActiveSelf());
    due_ = Time::Now() + timeDuration;
}

void UIAutoActive::ShowEffect(bool pShow) {
    stopEffect_ = pShow;
    if (targetAnimObj) targetAnimObj->SetActive(pShow);
    due_ = pShow ? Time::Now() + delayTime : 0;
}

void UIAutoFlashByScale::OnStart() {
    if (!animTrans) animTrans = object;
    if (forceStartScale) animTrans->SetScale(fromScale);
}

void UIAutoFlashByScale::OnUpdate() {
    if (!animTrans || Time::Now() < due_) return;
    large_ = !large_;
    animTrans->SetScale(large_ ? toScale : fromScale);
    due_ = Time::Now() + timeDuration;
}

void UIAutoRotate::OnUpdate() {
    if (stopEffect_) return;
    const Ref<Object> target = targetAnimObj ? targetAnimObj : object;
    target->SetRotation(target->Rotation() * glm::angleAxis(glm::radians(rotateSpeed * Time::Delta()), glm::normalize(rotateAxis)));
}

void UIAutoTransform::OnStart() {
    const Ref<Object> target = tweenTarget ? tweenTarget : object;
    if (changePos) {
        if (forceStartPos) isLocalPos ? target->SetPosition(startPos) : target->SetWorldPosition(startPos);
        (isLocalPos ? Tween::MoveLocal(target, endPos, posTime) : Tween::Move(target, endPos, posTime)).With(posTweenType);
    }
    if (changeEulr) {
        if (forceStartEulr) isLocalEulr ? target->SetAngles(startEulr) : target->SetWorldAngles(startEulr);
        (isLocalEulr ? Tween::TurnLocal(target, endEulr, eulrTime) : Tween::Turn(target, endEulr, eulrTime)).With(eulrTweenType);
    }
    if (changeScale) {
        if (forceStartScale) target->SetScale(startScale);
        Tween::Scale(target, endScale, scaleTime).With(scaleTweenType);
    }
}

void AutoActive::OnStart() {
    CallLater(delayTime, [this] {
        if (autoAutoTarget) autoAutoTarget->SetActive(true);
    });
}

void BreathScale::Breathe() {
    if (!breath_effect) return;
    object->SetScale(1);
    breath_ = Tween::Scale(object, scale, 1 / speed).PingPong().Id();
}

void BreathScale::OnButtonPress(bool isPress) {
    if (isPress || !breath_effect) return;
    Tween::Cancel(breath_);
    next_.Stop();
    next_ = CallLater(1, [this] { Breathe(); });
}

void StarEffect::OnEnabled() {
    size_ = object->Scale();
    object->SetScale(0);
    if (const Ref<Tinted> image = object->Get<Tinted>()) image->SetTint({1, 1, 1, 0});
    CallLater(Random::Float(0.1f, 4), [this] { Twinkle(size_ * 1.3f); });
}

void StarEffect::Twinkle(Vector3 largest) {
    const float seconds = Random::Float(2, 5);
    Tween::Scale(object, largest, seconds).PingPong();
    Tween::Alpha(object, 1, seconds).PingPong();
}

void StarEffect::OnDisabled() {
    StopRoutines();
    Tween::Cancel(object);
    object->SetScale(size_);
    if (const Ref<Tinted> image = object->Get<Tinted>()) image->SetTint({1, 1, 1, 1});
}

void GameStarMoveView::OnUpdate() {
    if (targetTrans) object->SetPosition({Vector2(targetTrans->Position()), 0});
}

Routine CircularProgressBar::Spin() {
    while (progressBarFront) {
        Image& image = *progressBarFront;
        if (fillDirection > 0 ? image.amount <= 0 : image.amount >= 1) {
            image.clockwise = !image.clockwise;
            fillDirection = -fillDirection;
        } else image.amount -= resolution * speed * static_cast<float>(fillDirection);
        co_await Seconds{resolution};
    }
}

void GamePlayerControl::walk(const std::vector<Vector3>& path, float time) { Tween::MoveLocal(object, Path::Through(path), time).FacingAhead(); }

}  // namespace framework
