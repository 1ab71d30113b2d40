// The buttons of most screens. They grow under the finger, click, and say their name to everybody: the scene decides what it
// means. The back key, a timer or another view may press them, too.
//
//     {"name": "Next", "Image": {"sprite": "UI/button-round"}, "KiwaUIButtonView": {"selfButtonId": "NextScene"}}
#pragma once

#include "engine/calls.h"
#include "engine/image.h"
#include "presentation/kit/button_signals.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/back_key_view.h"

namespace framework {

// What both kinds have in common.
class KiwaButton : public BackKeyView {
public:
    bool enableButton = true;
    bool handleBackButton = false;  // the back key clicks it
    bool handleClick = true;
    bool handleScale = true;  // it grows while it is pressed
    Vector3 toScale{1.1f}, fromScale{1};
    Calls targetEvent;  // run by a click if `handleEvents`
    bool handleEvents = false;
    std::string selfButtonName = "NoName";
    bool handleImage = false;  // a click switches between two pictures
    std::shared_ptr<Sprite> toSprite, recordSprite;
    bool isOn = false;
    float disableButtonTime = 0;  // for so long it takes no click
    bool autoWorkClick = false;   // clicks itself after a while
    float autoWorkTime = 5;

    static void Describe(auto& type) {
        FIELDS(type, enableButton, handleBackButton, handleClick, handleScale, toScale, handleEvents, targetEvent, selfButtonName, handleImage,
               toSprite, isOn, disableButtonTime, autoWorkClick, autoWorkTime);
        METHODS(type, OnButtonClicked);
    }

    // What a click does, without its sound.
    void OnButtonClicked();
    bool HandleBackButtonPress() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    virtual void Announce() = 0;
    void Click();

    bool pressed_ = false;  // it shrinks again even if it was switched off meanwhile
    Inject<SoundManager> soundManager{this};

private:
    static Routine Later(Ref<KiwaButton> button, float seconds, void (KiwaButton::*call)());
    void ResumeButtonClick() { enableButton = true; }
    void AutoButtonClick();
    void ShowImage();

    Ref<Image> selfImage_;
    RoutineHandle autoClick_;
};

class KiwaUIButtonView : public KiwaButton {
public:
    bool handleButtonSignal = true;
    KiwaUIButtonId selfButtonId = KiwaUIButtonId::None;
    bool enableSound = true;
    std::string soundName = "1.01";

    static void Describe(auto& type) {
        type.template Base<KiwaButton>();
        FIELDS(type, handleButtonSignal, selfButtonId, enableSound, soundName);
    }
    void OnPointerClick(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void Announce() override;
    virtual void OnButtonPress(bool /*isPress*/) {}

private:
    void HandleUIButtonNameEvent(const std::string& name);
    void HandleUIButtonIdEvent(KiwaUIButtonId id);
};

// Its twin: it speaks through the game's own signals, sounds when it is pressed, and its picture grows with it.
class KiwaNameButtonView : public KiwaButton {
public:
    bool handleNameSignal = false;  // others may click it by its name
    bool useSound = true;

    static void Describe(auto& type) {
        type.template Base<KiwaButton>();
        FIELDS(type, handleNameSignal, useSound);
    }
    void OnPointerClick(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void Announce() override { nameButtonSignal->Dispatch(selfButtonName); }

private:
    void HandleNameButtonEvent(const std::string& name);

    Inject<GameCommonNameButtonSignal> nameButtonSignal{this};
    Inject<HandleCommonNameButtonSignal> handleNameButtonSignal{this};
    Vector3 fromScaleForChild_{1};
};

}  // namespace framework
