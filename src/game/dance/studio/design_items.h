// What the player picks when she designs a stage: tabs for the kinds of things, and the things themselves. They only say what was
// chosen, by its name, and show it; who has such a thing on the stage changes it.
#pragma once

#include "engine/image.h"
#include "game/core/game_data.h"
#include "game/core/scene_categories.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

class DanceUICategoryView : public GameView {
public:
    std::string selfName;  // its list: the path of a template
    DanceStep targetDanceStep = DanceStep::None;
    std::shared_ptr<Sprite> selectSprite, contentSelectSprite;
    Ref<Image> contentImage;
    bool enableClick = true;

    static void Describe(auto& type) { FIELDS(type, selfName, targetDanceStep, selectSprite, contentImage, contentSelectSprite, enableClick); }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    void OnButtonSelectedEvent(DanceStep step, const std::string& name);
    void CategoryButtonSelectEvent(const KiwaUICategoryData&) { Select(false); }
    void Select(bool select);

    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    Ref<Image> targetImage_;
    std::shared_ptr<Sprite> recordSprite_, contentSprite_;
    bool isSelect_ = false;
};

class DanceUIItemView : public GameView {
public:
    std::string selfName;
    DanceStep targetDanceStep = DanceStep::None;
    Ref<Object> selectBgObj, selectEffectObj;              // shown while it is chosen
    bool enableUnSelect = false, workUnderSelect = false;  // what a click does to the chosen one: take it back, or choose it again
    bool recordSelect = true;                              // it is part of the design
    bool useScale = false;
    Vector3 toScale{1.1f}, recordScale{1};
    bool isDesignStage = false, useClick = true;

    static void Describe(auto& type) {
        FIELDS(type, selfName, targetDanceStep, selectBgObj, selectEffectObj, enableUnSelect, workUnderSelect, recordSelect, useScale, toScale,
               recordScale, isDesignStage, useClick);
    }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void AddListeners() override { gameData->curDanceItemSelectSignal.Add<&DanceUIItemView::OnButtonSelectedEvent>(this); }

private:
    void OnButtonSelectedEvent(DanceStep step, const std::string& name);
    void HoldMusicList(bool hold);
    void Select(bool select);

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    bool isSelect_ = false;
};

}  // namespace game
