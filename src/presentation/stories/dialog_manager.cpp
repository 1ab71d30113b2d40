#include "presentation/stories/dialog_manager.h"

#include "engine/button.h"
#include "engine/text.h"
#include "engine/tween.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

static const Registered<KiwaDialogManager> registered;
static PerRun<Ref<KiwaDialogManager>> instance;

const std::array<KiwaDialogManager::Place, 8> KiwaDialogManager::places{{
    {&KiwaDialogManager::mentorDialogLeft, {-1500, 0, 0}, {-370, 0, 0}},
    {&KiwaDialogManager::mentorDialogRight, {1500, 0, 0}, {370, 0, 0}},
    {&KiwaDialogManager::judgeDialogLeft, {-1500, 0, 0}, {-370, 0, 0}},
    {&KiwaDialogManager::judgeDialogRight, {1500, 0, 0}, {370, 0, 0}},
    {&KiwaDialogManager::playerDialogLeft, {-1500, 0, 0}, {-370, 0, 0}},
    {&KiwaDialogManager::playerDialogRight, {1500, 0, 0}, {370, 0, 0}},
    {&KiwaDialogManager::introDialogLeft, {-1500, 0, 0}, {-220, 370, 0}},
    {&KiwaDialogManager::introDialogRight, {1500, 0, 0}, {230, 350, 0}},
}};

static Object& Words(const Ref<Object>& dialog) { return *dialog->Child("TxtParent"); }

Ref<KiwaDialogManager> KiwaDialogManager::Instance() { return *instance; }

bool KiwaDialogManager::Hurry() {
    const bool waits = *instance && (*instance)->timeCount > Time::Now();
    if (waits) (*instance)->timeCount = 0;
    return waits;
}

void KiwaDialogManager::OnRegister() {
    GameView::OnRegister();
    if (*instance) {
        Object::Destroy(this);
        return;
    }
    *instance = this;
    Prepare();
}

void KiwaDialogManager::Prepare() {
    for (const Place& place : places) {
        const Ref<Object> dialog = this->*place.dialog;
        dialog->SetPosition(place.hidden);
        Words(dialog).SetScale(0);
        for (const char* part : {"HandTip", "Image_Button"}) Words(dialog).Child(part)->SetActive(false);
    }
    StopRoutines();
}

void KiwaDialogManager::SetTxtContent(Ref<Object> pDialogUI, const std::string& pContent) { pDialogUI->GetBelow<Text>(true)->text = pContent; }
void KiwaDialogManager::EnableOkButton(Ref<Object> pDialogUI, bool pEnable) { Words(pDialogUI).Child("Image_Button")->SetActive(pEnable); }

Routine KiwaDialogManager::Slide(Ref<Object> dialog, bool in, bool sound) {
    if (sound) soundManager->PlaySound({"pop"});
    for (const Place& place : places)
        if (this->*place.dialog == dialog) Tween::MoveLocal(dialog, in ? place.shown : place.hidden, 0.3f);
    co_await Seconds{0.3f};
}

Routine KiwaDialogManager::Pop(Ref<Object> dialog, bool up) {
    Tween::Scale(&Words(dialog), up ? 1 : 0, 0.3f).With(up ? Ease::OutBack : Ease::InBack);
    if (up) soundManager->PlaySound({"burst"});
    co_await Seconds{0.3f};
}

void KiwaDialogManager::OnOk() {
    timeCount = 0;
    clicked_ = true;
}

void KiwaDialogManager::OnTap(FingerGesture) {
    timeCount = 0;
    soundManager->PlaySound(CustomSoundMapping::Map().CommonButtonClick);
}

Routine KiwaDialogManager::Wait(Ref<Object> dialog, float seconds, bool showTip) {
    timeCount = Time::Now() + seconds;
    co_await Pop(dialog, true);
    const Ref<Object> hand = Words(dialog).Child("HandTip");
    const Ref<Button> button = Words(dialog).Child("Image_Button")->Get<Button>();
    clicked_ = false;
    button->clicked.Add<&KiwaDialogManager::OnOk>(this);
    KiwaSignals::UpEventSignal.Add<&KiwaDialogManager::OnTap>(this);
    while (timeCount > Time::Now()) {
        if (showTip && timeCount < Time::Now() + 4) hand->SetActive(true);
        co_await EndOfFrame{};
    }
    button->clicked.Remove<&KiwaDialogManager::OnOk>(this);
    KiwaSignals::UpEventSignal.Remove<&KiwaDialogManager::OnTap>(this);
    hand->SetActive(false);
    const bool clicked = clicked_;
    co_await Pop(dialog, false);
    buttonClickedSignal.Dispatch(clicked);
}

Routine KiwaDialogManager::Say(Ref<Object> dialog, float seconds, bool sound, std::string text, bool showTip) {
    if (!text.empty()) SetTxtContent(dialog, text);
    co_await Slide(dialog, true, sound);
    co_await Wait(dialog, seconds, showTip);
    co_await Slide(dialog, false, sound);
}

}  // namespace framework
