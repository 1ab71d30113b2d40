// Where it hurts: places on the patient that a tool must reach, and what is to be seen while it works.
//
// A spot is a thing of the interface that follows its place on her body. While its tool is held, a ring of bulbs blinks there, and
// a hand shows the way.
#pragma once

#include "engine/image.h"
#include "engine/sound.h"
#include "game/venues/clinic/clinic_signals.h"

namespace game {

class GameClinicSickItemView : public GameView {
public:
    GameClinicItemId itemId = GameClinicItemId::None;  // what helps
    Ref<Object> SpineObj;                              // its place on her; its picture is what is rubbed away
    Ref<Object> circleTrans, ArrowTrans, handTrans;    // the bulbs; an arrow; the hand, which may be somebody else's for a while
    Vector3 ArrowTargetPos{0};
    Ref<Object> itemTrans;  // the tool's card, where the hand begins

    static void Describe(auto& type) { FIELDS(type, itemId, SpineObj, circleTrans, ArrowTrans, handTrans, ArrowTargetPos, itemTrans); }
    void SetTipState(GameClinicItemId tool, bool on);
    void OnLateUpdate() override;

protected:
    void OnRegister() override;
    void AddListeners() override { mClinicTipSignal->Add<&GameClinicSickItemView::SetTipState>(this); }

private:
    static constexpr float time = 0.5f;  // one step of a tip

    Routine StartTip();
    Routine StartArrow();

    Inject<ClinicTipSignal> mClinicTipSignal{this};
    Vector3 arrowInitPos_{0}, handInitPos_{0};
};

}  // namespace game
