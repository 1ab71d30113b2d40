// What a finger drags across the screen.
#pragma once

#include "engine/events.h"
#include "engine/image.h"
#include "engine/template.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace framework {

// While it is dragged, its own picture lets the finger through to what lies below.
class KiwaUIDragView : public GameView {
public:
    enum class ButtonStatus { None, Press, DragStart, Drag };
    Vector3 toScale{1}, recordScale{1}, toAngle{0}, recordAngle{0}, offsetPos{0}, rayPos{0};
    Ref<Object> moveParent, recordParent, shiedlTrans;
    float checkLimitLenght = 0.5f;
    Ref<Object> finishedImage;
    std::shared_ptr<Template> finishedParticle;
    bool isFinished = false;

    static void Describe(auto& type) {
        FIELDS(type, toScale, toAngle, offsetPos, rayPos, moveParent, shiedlTrans, checkLimitLenght, finishedImage, finishedParticle);
    }
    ButtonStatus Status() const { return buttonStatus_; }
    // As if the finger had let go.
    void StopButtonWork();
    void ShowFinishedEffect();

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override { Note(event, ButtonStatus::DragStart); }
    void OnDrag(PointerEvent& event) override { Note(event, ButtonStatus::Drag); }
    void OnDragEnd(PointerEvent& event) override { Note(event, ButtonStatus::None); }

protected:
    void OnRegister() override;

    Inject<SoundManager> soundManager{this};
    PointerEvent lastEvent_;

private:
    void Note(PointerEvent& event, ButtonStatus status);
    void LetTouches(bool touches);
    ButtonStatus buttonStatus_ = ButtonStatus::None;
};

}  // namespace framework
