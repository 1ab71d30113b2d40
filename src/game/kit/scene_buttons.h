// Buttons that lead from place to place.
//
//     {"name": "Gym", "Image": {...}, "GameLoadLevelButtonView": {"targetSceneId": "Gym", "AudioType": "BuildingButtonClick"}}
#pragma once

#include "engine/image.h"
#include "game/core/scene_ids.h"
#include "game/kit/load_level.h"
#include "presentation/kit/id_buttons.h"
#include "presentation/views/back_key_view.h"

namespace game {

enum class ButtonLayerType { None = 1, UI = 2, Popup = 4, All = 6 };
// The buttons of a layer do nothing; `None` lets all work again.
struct ForbidButtonUITouchSignal : Signal<ButtonLayerType> {};

class GameLoadLevelButtonView : public BackKeyView {
public:
    GameSceneID targetSceneId = GameSceneID::None;
    bool handleBackButton = false, handleButtonClick = true;
    std::string AudioType = "Common";                         // or "BuildingButtonClick", "BubbleClick"
    std::function<void(GameSceneID, Object&)> OnButtonClick;  // just before the player goes
    ButtonLayerType type = ButtonLayerType::None;
    bool useAnimation = true, allowTouch = true;

    static void Describe(auto& type) {
        FIELDS(type, targetSceneId, AudioType, handleBackButton, type, handleButtonClick, useAnimation, allowTouch);
        METHODS(type, OnButtonClicked);
    }
    void OnPointerDown(PointerEvent&) override {
        if (allowTouch && useAnimation) touchDownAnimSignal->Dispatch(object);
    }
    void OnPointerUp(PointerEvent&) override {
        if (allowTouch && useAnimation) touchUpAnimSignal->Dispatch(object);
    }
    void OnPointerClick(PointerEvent&) override {
        if (Enabled() && handleButtonClick) OnButtonClicked();
    }
    void OnButtonClicked();
    bool HandleBackButtonPress() override;

protected:
    void AddListeners() override;
    virtual void Go() { loadLevelSignal->Dispatch(targetSceneId); }
    Inject<SoundManager> soundManager{this};

private:
    void ForbidTouchSingleCallBack(ButtonLayerType layer);

    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<ForbidButtonUITouchSignal> forbidTouchSignal{this};
    Inject<GameUITouchDownAnimationSignal> touchDownAnimSignal{this};
    Inject<GameUITouchUpAnimationSignal> touchUpAnimSignal{this};
};

// For testers: all stars that the next show needs. Players never see it.
class GameUnlockShowView : public GameView {
public:
    void OnStart() override;
    void OnPointerClick(PointerEvent&) override;

private:
    Inject<GameRecordStateModel> recordStateModel{this};
};

}  // namespace game

NAMES(game::ButtonLayerType, None, UI, Popup, All)
