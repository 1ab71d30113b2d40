// The eight slots of the dance that is being designed, and the two buttons beside them: watch it, take it. A move comes into a
// slot by a tap in the row below or by dragging; dragged onto another slot the two swap, dragged away it is gone.
#pragma once

#include "engine/image.h"
#include "engine/scroll_view.h"
#include "engine/template.h"
#include "game/core/dance_step.h"
#include "game/core/game_data.h"
#include "game/dance/dance_design_state.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"

namespace game {

class DesignDanceManagerView : public GameView {
public:
    Ref<Object> danceListParent, skillListParent;  // the slots above, the row of moves below
    Ref<Object> front;                             // of the stage: a whole dance hangs there
    Ref<ScrollView> skillListScrollRect;
    Ref<Object> designDancePreviewButtonGo, designDanceCompleteButtonGo;  // their first child is seen while they work, the second while they are off
    Ref<Object> effectParent;                                             // where moves fly
    std::shared_ptr<Template> particleEffect;                             // when a button begins to work
    float showPosY = 306, hidePosY = 450;
    std::function<void(bool)> onMovesShown;  // or that they make room for the team

    static void Describe(auto& type) {
        FIELDS(type, danceListParent, skillListParent, front, skillListScrollRect, effectParent, designDancePreviewButtonGo, particleEffect,
               designDanceCompleteButtonGo, showPosY, hidePosY);
    }
    void OnStart() override;

    // A hand taps on the button until something happens.
    void ShowDesignDanceButtonTip(const Ref<Object>& button);
    void HideDesignDanceButtonTip();
    void LightDone(bool lit);
    // What lies at the lower edge goes while a window is there.
    void ClearFront(bool clear);

protected:
    void AddListeners() override;
    void OnUnRegister() override;

private:
    void PlaceFilm();
    void SizeSlots(float size);
    void PlaceButtons();
    void ProcessDanceStepEvent(DanceStep step);
    void CheckDesignDanceOverEvent();
    void LightNextSlot();
    void ProcessInitDanceListItemData(const DesignDanceEffectData& data) { StartRoutine(Fly(data)); }
    void ProcessNameButtonClick(const std::string& name);
    void ShowMoves(bool show);
    void EnableDesignDanceButton(const Ref<Object>& button, bool enabled, bool tipSelf);
    Routine Fly(DesignDanceEffectData data);
    Routine ShowDragTip();

    Inject<ProcessDanceStepSignal> danceStepSignal{this};
    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    Ref<Object> pointedAt_;
    bool movesShown_ = true;
};

class DesignDanceListItemView : public GameView {
public:
    int targetIndex = 0;                         // its slot
    Ref<Object> tipEffectObj, selectEffectObj;   // marks of the chosen slot, and of one with a move
    std::vector<std::shared_ptr<Sprite>> discs;  // below each move the colour that it has in the row, and from the first one again
    Ref<Object> deleteButton, targetDragParent, imageShield;
    Vector3 offsetPos{0};  // of the dragged picture, from the finger

    static void Describe(auto& type) {
        FIELDS(type, targetIndex, tipEffectObj, selectEffectObj, discs, deleteButton, targetDragParent, imageShield, offsetPos);
    }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    bool HasMove() const { return move_ >= 0; }
    bool CanDrag() const { return HasMove() && design->curDanceStep == DanceStep::DesignDance; }
    void Init();
    void InitItemEvent(int slot, DanceDesignState::Picture picture, int move, bool advanced);
    void ProcessDanceListItemSelectByIndexEvent(int selected);
    void ProcessDanceListItemChangeEvent(int slot, DanceDesignState::Picture picture);
    void ProcessDanceStepEvent(DanceStep step);
    void Show(DanceDesignState::Picture picture);
    void Mark(bool filled, bool chosen);
    void MarkChosen(bool chosen);
    void MarkAsChosen() { Mark(HasMove(), HasMove() && design->curDanceListIndex == targetIndex); }

    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    Inject<ProcessDanceStepSignal> processDanceStepSignal{this};
    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};

    int move_ = DanceDesignState::Empty;
    Ref<Image> image_;
    Ref<Object> home_;
    Vector3 homePosition_{0};
    Vector2 dragStart_{0};
    bool dragged_ = false;
};

class DesignDanceListItemRemoveView : public GameView {
public:
    int targetIndex = 0;
    static void Describe(auto& type) { FIELDS(type, targetIndex); }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override { object->SetScale(1); }
    void OnPointerClick(PointerEvent& event) override;

private:
    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
};

}  // namespace game
