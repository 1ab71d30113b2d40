// The music for the dance: a list that slides in from the edge, for a moment by itself and later when the player asks for it. It
// works while the game is paused, too.
#pragma once

#include "game/dance/dance_design_state.h"
#include "game/dance/music/music_control.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"

namespace game {

class DanceMusicManagerView : public GameView {
public:
    Ref<GameMusicControl> m_MusicControl;
    Ref<Object> m_MusicItemList, m_MusicPluginItem;  // the last one: songs of the player's own
    float m_MusicItemListShowPosX = 0, m_MusicItemListHidePosX = 154;

    static void Describe(auto& type) {
        FIELDS(type, m_MusicControl, m_MusicItemList, m_MusicPluginItem, m_MusicItemListShowPosX, m_MusicItemListHidePosX);
    }
    void ShowToItemList() { Open(6); }
    void ShowToItemListOnThreeSeconds() { Open(3); }
    void HideItemList();

protected:
    void OnRegister() override;
    void AddListeners() override;

private:
    void ProcessNameButtonClick(const std::string& name);
    void Open(float seconds);
    void HoldMusicList(bool hold);
    void DelayMusicListCloseTime(float seconds) { closeTime_ = Time::ExactUnscaled() + seconds; }
    void MoveObject(float x);
    Routine AutoCloseItem();

    Inject<GameData> gameData{this};
    Inject<DanceDesignState> design{this};
    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    bool open_ = false, held_ = false;
    double closeTime_ = 0;  // real time
};

}  // namespace game
