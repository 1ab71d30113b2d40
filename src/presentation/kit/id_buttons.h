// Small buttons that say the id of what they stand for, and views that go with a button.
#pragma once

#include "engine/calls.h"
#include "engine/image.h"
#include "presentation/kit/button_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

// The base: grows under the finger and leaves the rest to those below.
class GameUIButtonView : public GameView {
public:
    enum class ButtonDragState { DragStart, Drag, DragEnd };
    Vector3 onPressScale{1.1f}, onReleaseScale{1};

    static void Describe(auto& type) { FIELDS(type, onPressScale, onReleaseScale); }
    void OnPointerClick(PointerEvent& event) override { ProcessButtonClick(event); }
    void OnPointerDown(PointerEvent& event) override { ProcessButtonPress(event, true); }
    void OnPointerUp(PointerEvent& event) override { ProcessButtonPress(event, false); }
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { ProcessButtonDrag(event, ButtonDragState::Drag); }
    void OnDragEnd(PointerEvent& event) override { ProcessButtonDrag(event, ButtonDragState::DragEnd); }

protected:
    virtual void ProcessButtonClick(PointerEvent&) {}
    virtual void ProcessButtonPress(PointerEvent&, bool pressDown) { object->SetScale(pressDown ? onPressScale : onReleaseScale); }
    virtual void ProcessButtonDrag(PointerEvent&, ButtonDragState) {}
};

class GameCommonIdButtonView : public GameUIButtonView {
public:
    GameButtonID selfButtonId = GameButtonID::None;
    bool handleButtonClick = true, handleEvents = false;
    Calls targetEvent;

    static void Describe(auto& type) {
        type.template Base<GameUIButtonView>();
        FIELDS(type, selfButtonId, handleButtonClick, handleEvents, targetEvent);
        METHODS(type, OnButtonClick);
    }
    void OnButtonClick();

protected:
    void ProcessButtonClick(PointerEvent&) override {
        if (handleButtonClick) OnButtonClick();
    }

private:
    Inject<GameCommonIdButtonSignal> idButtonSignal{this};
    Inject<SoundManager> soundManager{this};
};

// Shows whether something is on, as others say.
class GameSwitchCommonIdButtonView : public GameCommonIdButtonView {
public:
    std::shared_ptr<Sprite> OnNormalImageSpr, OffNormalImageSpr;

    static void Describe(auto& type) {
        type.template Base<GameCommonIdButtonView>();
        FIELDS(type, OnNormalImageSpr, OffNormalImageSpr);
    }
    void changeButtonStatus(bool pIsOn, GameButtonID pButtonId);
    bool IsOn() const { return isOn_; }

protected:
    void AddListeners() override { changeStatus->Add<&GameSwitchCommonIdButtonView::changeButtonStatus>(this); }

private:
    Inject<ChangeSwitchButtonStatusSignal> changeStatus{this};
    bool isOn_ = false;
};

// Tells the press animation where a finger went down and up.
class GameButtonTouchDownUpView : public GameView {
public:
    bool useAnimation = true, allowTouch = true;

    static void Describe(auto& type) { FIELDS(type, useAnimation, allowTouch); }
    void OnPointerDown(PointerEvent&) override {
        if (Works()) touchDownAnimSignal->Dispatch(object);
    }
    void OnPointerUp(PointerEvent&) override {
        if (Works()) touchUpAnimSignal->Dispatch(object);
    }

private:
    bool Works() const { return allowTouch && useAnimation && Registered(); }
    Inject<GameUITouchDownAnimationSignal> touchDownAnimSignal{this};
    Inject<GameUITouchUpAnimationSignal> touchUpAnimSignal{this};
};

class GameUITouchDownAnimationCommand : public Command {
public:
    void Execute() override;

private:
    Payload<Ref<Object>> target{this};
};

class GameUITouchUpAnimationCommand : public Command {
public:
    void Execute() override;

private:
    Payload<Ref<Object>> target{this};
};

// The marks of something that may be locked or free for a film. Everything is open: it takes them away.
class GameButtonLockView : public GameView {
public:
    bool isNeverLock = true;  // the marks are left alone
    Ref<Object> mLockedObj, mGetFreeObj;

    static void Describe(auto& type) { FIELDS(type, isNeverLock, mLockedObj, mGetFreeObj); }
    void InitLoackStatus();

protected:
    void OnRegister() override;
};

}  // namespace framework
