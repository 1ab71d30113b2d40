// The tools on the clinic's trays. Each has a card with its picture; from there a finger carries the tool itself to the patient.
//
// While one is held, the spots that it helps light up (clinic_spots.h). It works where its tip passes over such a spot. Then all
// tools rest until she has answered, and a tick on its card says that it is done.
#pragma once

#include "engine/image.h"
#include "game/core/game_data.h"
#include "game/venues/clinic/clinic_spots.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

class ClinicTool : public GameView {
public:
    GameClinicItemId itemId = GameClinicItemId::None;
    Ref<Image> selfSceneObject;     // its picture on the card
    Ref<Object> TargetSceneObject;  // what the finger carries
    Ref<Object> trigger;            // its tip
    Ref<Object> mCompleteObj;       // the tick
    Vector3 offset{0};              // from the tool to the finger
    Ref<Image> shiledObj;           // keeps other fingers off meanwhile

    static void Describe(auto& type) { FIELDS(type, itemId, selfSceneObject, TargetSceneObject, trigger, mCompleteObj, offset, shiledObj); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnDragBegin(PointerEvent&) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent&) override;
    bool IsDone() const { return clinicState->GetClinicItemState(itemId); }

protected:
    void OnRegister() override;
    void AddListeners() override { mIsCanDragSignal->Add<&ClinicTool::SetIsCanDrag>(this); }

    virtual void Held(bool held) = 0;  // by a finger
    virtual void Work() = 0;           // the tip is somewhere else; not when it has done its part
    virtual float BackSeconds() const { return 0.5f; }

    bool IsOut() const { return !selfSceneObject->Enabled(); }
    void SetDone();
    void PutBack();

    Inject<ClinicState> clinicState{this};
    Inject<SoundManager> soundManager{this};
    Inject<IsClinicCanDragSignal> mIsCanDragSignal{this};
    Inject<ClinicPlayAniSignal> mClinicPlayAniSignal{this};
    Inject<PlayStandLoopSignal> mPlayStandLoopSignal{this};
    Inject<StopPlayStandLoopSignal> mStopPlayStandLoopSignal{this};
    Inject<ClinicTipSignal> mClinicTipSignal{this};
    Vector3 initPosition_{0};
    bool canDrag_ = true;

private:
    void SetIsCanDrag(bool can);
    Routine MoveBack();
    void Tick();
    bool IsUsedUp() const { return itemId == GameClinicItemId::Pill || itemId == GameClinicItemId::Corron; }
};

}  // namespace game
