// Eight speech bubbles that slide in from the sides: one left and one right for the mentor, the judge, the player and the
// intro. A bubble stays until its time is up, a finger taps anywhere or its button is pressed; the back key may
// `Hurry` it.
//
//     co_await dialogs->ShowAutoCloseDialogAfterMove(dialogs->judgeDialogLeft, 8, "Bravo!", true);
//
// What was started goes on when whoever started it is gone.
#pragma once

#include <array>

#include "engine/gestures.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

class KiwaDialogManager : public GameView {
public:
    Ref<Object> mentorDialogLeft, mentorDialogRight, judgeDialogLeft, judgeDialogRight, playerDialogLeft, playerDialogRight, introDialogLeft,
        introDialogRight;
    Signal<bool> buttonClickedSignal;  // a bubble has closed; true: by its button
    float timeCount = 0;               // game time at which the open ones close

    static void Describe(auto& type) {
        FIELDS(type, mentorDialogLeft, mentorDialogRight, judgeDialogLeft, judgeDialogRight, playerDialogLeft, playerDialogRight, introDialogLeft,
               introDialogRight);
    }
    static Ref<KiwaDialogManager> Instance();
    static bool Hurry();  // a bubble that waits closes now; false if there is none

    void SetTxtContent(Ref<Object> pDialogUI, const std::string& pContent);
    void EnableOkButton(Ref<Object> pDialogUI, bool pEnable);

    RoutineHandle ShowDialogByMove(Ref<Object> pDialogUI, bool pPlaySound = true) { return StartRoutine(Slide(pDialogUI, true, pPlaySound)); }
    RoutineHandle HideDialogByMove(Ref<Object> pDialogUI, bool pPlaySound = true) { return StartRoutine(Slide(pDialogUI, false, pPlaySound)); }
    RoutineHandle ShowDialogTxtByScale(Ref<Object> pDialogUI) { return StartRoutine(Pop(pDialogUI, true)); }
    RoutineHandle HideDialogTxtByScale(Ref<Object> pDialogUI) { return StartRoutine(Pop(pDialogUI, false)); }
    RoutineHandle ShowAutoCloseDialog(Ref<Object> pDialogUI, float pTime, bool pShowTip) { return StartRoutine(Wait(pDialogUI, pTime, pShowTip)); }
    RoutineHandle ShowAutoCloseDialogAfterMove(Ref<Object> pDialogUI, float pTime, const std::string& pText, bool pShowTip) {
        return ShowAutoCloseDialogAfterMove(pDialogUI, pTime, true, pText, pShowTip);
    }
    RoutineHandle ShowAutoCloseDialogAfterMove(Ref<Object> pDialogUI, float pTime, bool pHeadSound, const std::string& pText, bool pShowTip) {
        return StartRoutine(Say(pDialogUI, pTime, pHeadSound, pText, pShowTip));
    }

protected:
    void OnRegister() override;

private:
    struct Place {
        Ref<Object> KiwaDialogManager::*dialog;
        Vector3 hidden, shown;
    };
    static const std::array<Place, 8> places;
    void Prepare();
    Routine Slide(Ref<Object> dialog, bool in, bool sound);
    Routine Pop(Ref<Object> dialog, bool up);
    Routine Wait(Ref<Object> dialog, float seconds, bool showTip);
    Routine Say(Ref<Object> dialog, float seconds, bool sound, std::string text, bool showTip);
    void OnOk();
    void OnTap(FingerGesture finger);

    Inject<SoundManager> soundManager{this};
    bool clicked_ = false;
};

}  // namespace framework
