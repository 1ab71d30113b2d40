// A move in the row below the dancers. A tap shows it and puts it into the dance; a finger that goes up carries its picture to a
// slot, one that goes sideways pulls the row along. A new player gets the first move only, until she has seen it danced.
#pragma once

#include "engine/image.h"
#include "engine/scroll_view.h"
#include "game/core/game_data.h"
#include "game/core/game_record.h"
#include "game/dance/dance_design_state.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"

namespace game {

class DesignDanceSkillItemView : public GameView {
public:
    int targetAnimIndex = 0;
    bool isAdvanced = false;
    bool useScale = true;
    Vector3 targetScale{1.1f}, offSetPos{0};  // of the picture while it is carried
    Ref<Object> targetMoveObj, targetDragParent;
    Ref<Image> selectEffectObj;  // drains while the move is danced
    float dragAngel = 45;        // steeper than this, the finger carries the picture
    Ref<Object> imageShield;

    static void Describe(auto& type) {
        FIELDS(type, targetAnimIndex, isAdvanced, useScale, targetScale, offSetPos, targetMoveObj, targetDragParent, selectEffectObj, dragAngel,
               imageShield);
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
    enum class DragDirection { None, Horizontal, Vertical };
    void onShowSkillItemTip(int move);
    void onShowSkillTipByDis(Ref<Object> point);
    void ProcessSkillButtonClickEvent(int selected);
    void SetButtonEnable(bool enable);
    Routine Drain();
    void PutIntoDance();
    bool CanDrag() const { return isEnable_ && !isGuide_; }
    void ScrollBy(float pixels);
    DanceDesignState::Picture Picture() const;

    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameMainController> mainController{this};

    Ref<Object> tipHand_, home_;
    Ref<ScrollView> row_;
    Vector3 scale_{1};
    DragDirection direction_ = DragDirection::None;
    bool dragged_ = false, drains_ = false, isEnable_ = true, isGuide_ = false;
    Vector2 dragStart_{0};
    float dragTime_ = 0;
};

}  // namespace game
