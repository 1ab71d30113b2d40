// Before a performance the player chooses a pack of stage effects: big cards drop in, one is taken, the others fly away.
#pragma once

#include "engine/template.h"
#include "game/core/game_data.h"
#include "game/dance/show_state.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"

namespace game {

class SelectEffectPopupView : public GameView {
public:
    std::vector<Ref<Object>> items;  // the cards, in the order of the packs
    Ref<Object> grayPanel, mainPanel, backButton;
    std::shared_ptr<Template> getFreeEffect;  // on the chosen one

    static void Describe(auto& type) {
        FIELDS(type, items, grayPanel, mainPanel, backButton, getFreeEffect);
        METHODS(type, LevelScene);
    }
    void ClosePopup();
    void LevelScene();  // to the hub
    void OnStart() override;

protected:
    void OnRegister() override;
    void AddListeners() override { gameData->CloseSelectPackSignal.Add<&SelectEffectPopupView::ClosePopup>(this); }
    virtual void OnShow();

private:
    Routine ShowApperaAnim();
    Routine closeAnim();
    void Remove();
    float Seconds(float each) const { return static_cast<float>(items.size()) * each + 0.6f; }

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<GameRecordStateModel> recordstateModel{this};
    bool isClose_ = false;
};

class EffectPackItemView : public GameView {
public:
    int packIndex = 0;
    bool enableClick = true, neverLocked = true, useRankLock = false;
    static void Describe(auto& type) { FIELDS(type, packIndex, enableClick, neverLocked, useRankLock); }
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;

private:
    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<SoundManager> soundManager{this};
};

}  // namespace game
