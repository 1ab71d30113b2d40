// Short names of the venues, and a view for home buttons that tells how often they lead home.
#pragma once

#include "game/platform/plugin_manager.h"

namespace game {

class GameSceneIDExtensions {
public:
    static std::string_view GetSceneName(GameSceneID id);  // "null" for what is no venue
    static GameSceneID GetSceneID(std::string_view name);
};

class HomeButtonFlurry : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, SendFlurryData); }
    void OnPointerClick(PointerEvent&) override { SendFlurryData(); }
    void SendFlurryData();

private:
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
};

}  // namespace game
