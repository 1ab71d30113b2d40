#include "presentation/kit/kiwa_button.h"

#include "engine/tween.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

static const Registered<KiwaUIButtonView, KiwaNameButtonView> registered;

// Time goes on for a button that is hidden meanwhile.
Routine KiwaButton::Later(Ref<KiwaButton> button, float seconds, void (KiwaButton::*call)()) {
    co_await Seconds{seconds};
    if (button) (button.Get()->*call)();
}

void KiwaButton::OnRegister() {
    GameView::OnRegister();
    if (object->Scale() != Vector3(0)) fromScale = object->Scale();  // one that pops up later begins at 0
    selfImage_ = object->Get<Image>();
    if (selfImage_) recordSprite = selfImage_->sprite;
    ShowImage();
    if (handleBackButton) SubscribeToBackButtonEvent();
    enableButton = disableButtonTime <= 0;
    if (!enableButton) Routines::Start(Later(this, disableButtonTime, &KiwaButton::ResumeButtonClick));
    if (autoWorkClick) autoClick_ = Routines::Start(Later(this, autoWorkTime, &KiwaButton::AutoButtonClick));
}

void KiwaButton::OnUnRegister() {
    autoClick_.Stop();
    GameView::OnUnRegister();
}

void KiwaButton::ShowImage() {
    if (handleImage && selfImage_) selfImage_->sprite = isOn ? toSprite : recordSprite;
}

void KiwaButton::Click() {
    autoClick_.Stop();
    OnButtonClicked();
}

void KiwaButton::OnButtonClicked() {
    if (!enableButton) return;
    if (handleImage) {
        isOn = !isOn;
        ShowImage();
    }
    if (handleEvents) targetEvent.Run();
    Announce();
}

void KiwaButton::AutoButtonClick() {
    if (handleClick) OnButtonClicked();
}

bool KiwaButton::HandleBackButtonPress() {
    OnButtonClicked();
    return true;
}

static void PauseTweensOfChildren(const Object& object, bool pause) {
    for (Object* child : object.Children()) pause ? Tween::Pause(Ref<Object>(child)) : Tween::Resume(Ref<Object>(child));
}

void KiwaUIButtonView::OnRegister() {
    KiwaButton::OnRegister();
    KiwaSignals::kiwaUIButtonHandleNameSignal.Add<&KiwaUIButtonView::HandleUIButtonNameEvent>(this);
    KiwaSignals::kiwaUIButtonHandleIdSignal.Add<&KiwaUIButtonView::HandleUIButtonIdEvent>(this);
}

void KiwaUIButtonView::OnPointerClick(PointerEvent&) {
    if (!enableButton || !Registered()) return;
    if (enableSound && !soundName.empty()) soundManager->PlaySound({soundName});
    if (handleClick) Click();
}

void KiwaUIButtonView::OnPointerDown(PointerEvent&) {
    if (!enableButton) return;
    pressed_ = true;
    OnButtonPress(true);
    if (handleClick && handleScale) object->SetScale(toScale);
    PauseTweensOfChildren(*object, true);
}

void KiwaUIButtonView::OnPointerUp(PointerEvent&) {
    if (!std::exchange(pressed_, false)) return;
    OnButtonPress(false);
    if (handleClick && handleScale && object->Scale() == toScale) object->SetScale(fromScale);  // else it was hidden meanwhile
    PauseTweensOfChildren(*object, false);
}

void KiwaUIButtonView::Announce() {
    if (!handleButtonSignal) return;
    KiwaSignals::kiwaUIButtonNameSignal.Dispatch(selfButtonName);
    KiwaSignals::kiwaUIButtonIdSignal.Dispatch(selfButtonId);
}

void KiwaUIButtonView::HandleUIButtonNameEvent(const std::string& name) {
    if (!name.empty() && handleButtonSignal && name == selfButtonName) OnButtonClicked();
}

void KiwaUIButtonView::HandleUIButtonIdEvent(KiwaUIButtonId id) {
    if (handleButtonSignal && id == selfButtonId) OnButtonClicked();
}

void KiwaNameButtonView::OnRegister() {
    KiwaButton::OnRegister();
    if (object->ChildCount()) fromScaleForChild_ = object->Child(0)->Scale();
    if (handleNameSignal) handleNameButtonSignal->Add<&KiwaNameButtonView::HandleNameButtonEvent>(this);
}

void KiwaNameButtonView::OnPointerClick(PointerEvent&) {
    if (enableButton && handleClick && Registered()) Click();
}

void KiwaNameButtonView::OnPointerDown(PointerEvent&) {
    if (!enableButton || !Registered()) return;
    pressed_ = true;
    Tween::Pause(Ref<Object>(object));
    if (handleClick && handleScale) {
        object->SetScale(toScale);
        if (object->ChildCount()) object->Child(0)->SetScale(toScale);
    }
    if (useSound) soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
}

void KiwaNameButtonView::OnPointerUp(PointerEvent&) {
    if (!std::exchange(pressed_, false)) return;
    if (handleClick && handleScale) {
        object->SetScale(fromScale);
        if (object->ChildCount()) object->Child(0)->SetScale(fromScaleForChild_);
    }
    Tween::Resume(Ref<Object>(object));
}

void KiwaNameButtonView::HandleNameButtonEvent(const std::string& name) {
    if (!name.empty() && name == selfButtonName) OnButtonClicked();
}

}  // namespace framework
