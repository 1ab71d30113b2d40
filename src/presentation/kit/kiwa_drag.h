// Things that a finger drags across the screen, and small helpers of the interface kit.
#pragma once

#include <any>

#include "engine/events.h"
#include "engine/image.h"
#include "engine/scroll_view.h"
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
        type.Field("toScale", &KiwaUIDragView::toScale).Field("toAngle", &KiwaUIDragView::toAngle).Field("offsetPos", &KiwaUIDragView::offsetPos);
        type.Field("rayPos", &KiwaUIDragView::rayPos).Field("moveParent", &KiwaUIDragView::moveParent);
        type.Field("shiedlTrans", &KiwaUIDragView::shiedlTrans).Field("checkLimitLenght", &KiwaUIDragView::checkLimitLenght);
        type.Field("finishedImage", &KiwaUIDragView::finishedImage).Field("finishedParticle", &KiwaUIDragView::finishedParticle);
    }
    ButtonStatus Status() const { return buttonStatus_; }
    // As if the finger had let go.
    void StopButtonWork();
    // Both parts are optional: the particle comes with a sound and is made under the same parent
    // as this object, and the image grows from the zero scale that OnRegister gave it.
    void ShowFinishedEffect();

    // An override in a subclass has to call this one, or the status, the stored event and the
    // touches are not updated.
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    // DragStart lasts only until the first OnDrag, which replaces it with Drag.
    void OnDragBegin(PointerEvent& event) override { Note(event, ButtonStatus::DragStart); }
    void OnDrag(PointerEvent& event) override { Note(event, ButtonStatus::Drag); }
    // Only the status ends here; the picture stays untouchable until OnPointerUp runs.
    void OnDragEnd(PointerEvent& event) override { Note(event, ButtonStatus::None); }

protected:
    void OnRegister() override;
    Ref<Camera> UiCamera() const { return object->GetAbove<Camera>(); }

    Inject<SoundManager> soundManager{this};
    // Copy of the latest event, kept past its handler so that StopButtonWork can replay it without
    // a finger.
    PointerEvent lastEvent_;

private:
    void Note(PointerEvent& event, ButtonStatus status);
    void LetTouches(bool touches);
    ButtonStatus buttonStatus_ = ButtonStatus::None;
};

// Springs a list sideways to where an item wants it.
class KiwaUIGrideSpring : public Component {
public:
    float workTime = 1;
    static void Describe(auto& type) { type.Field("workTime", &KiwaUIGrideSpring::workTime); }
    // The goal is the position at the time of the call minus delta: from 0.7 with delta 0.2 the
    // list goes to 0.5. A second call while moving replaces the goal, measured from where the list
    // then is. Without a scroll view above, nothing happens.
    void SetSpringData(float delta);
    void StopSpring() { isSpring_ = false; }
    void OnStart() override;
    void OnUpdate() override;

private:
    bool isSpring_ = false;
    float targetDir_ = 0;
    // Looked up in OnStart; a null one makes SetSpringData and OnUpdate return at once.
    Ref<ScrollView> scroll_;
};

// Says at which corner of the screen an element belongs.
class KiwaUIAnchor : public Component {
public:
    // Numbered from 1 row by row, so MiddleLeft is 4 and BottomRight is 9; zero names no place.
    enum class UIAnchorPos { TopLeft = 1, Top, TopRight, MiddleLeft, Middle, MiddleRight, BottomLeft, Bottom, BottomRight };
    UIAnchorPos anchorPos = UIAnchorPos::Middle;
    static void Describe(auto& type) { type.Field("anchorPos", &KiwaUIAnchor::anchorPos); }
};

// Hands pointer events to whoever wrote a function here.
class UIEventListener : public Component {
public:
    using Callback = std::function<void(PointerEvent&)>;
    // Each holds one function: assigning another replaces the former, and an empty one is skipped.
    Callback onClick, onEnter, onExit, onSelect, onUpdateSelect, onDeSelect, onDragStart, onDrag, onDragEnd, onDrop, onScroll, onMove;
    // Gets both ends of a press: true when the pointer goes down, false when it is lifted.
    std::function<void(PointerEvent&, bool)> onPress;
    std::any parameter;

    // Repeated calls for one object give the same listener, so callbacks set earlier remain.
    static Ref<UIEventListener> Get(Object& object) { return object.GetOrAdd<UIEventListener>(); }

    void OnPointerClick(PointerEvent& event) override { Tell(onClick, event); }
    void OnPointerDown(PointerEvent& event) override { if (onPress) onPress(event, true); }
    void OnPointerUp(PointerEvent& event) override { if (onPress) onPress(event, false); }
    void OnPointerEnter(PointerEvent& event) override { Tell(onEnter, event); }
    void OnPointerExit(PointerEvent& event) override { Tell(onExit, event); }
    void OnSelected(PointerEvent& event) override { Tell(onSelect, event); }
    void OnSelectedUpdate(PointerEvent& event) override { Tell(onUpdateSelect, event); }
    void OnDeselected(PointerEvent& event) override { Tell(onDeSelect, event); }
    void OnDragBegin(PointerEvent& event) override { Tell(onDragStart, event); }
    void OnDrag(PointerEvent& event) override { Tell(onDrag, event); }
    void OnDragEnd(PointerEvent& event) override { Tell(onDragEnd, event); }
    void OnDrop(PointerEvent& event) override { Tell(onDrop, event); }
    void OnScroll(PointerEvent& event) override { Tell(onScroll, event); }
    void OnMove(PointerEvent& event) override { Tell(onMove, event); }

private:
    // Calling an empty std::function throws, so unset callbacks are tested first.
    static void Tell(const Callback& callback, PointerEvent& event) { if (callback) callback(event); }
};

}  // namespace framework
