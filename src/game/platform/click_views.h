// Small pieces on screens that tell the publisher what is pressed and how long the game is played.
#pragma once

#include "game/core/game_data.h"
#include "game/platform/plugin_manager.h"
#include "platform/ravix/publisher_services.h"

namespace game {

// Counts starts of the game, and minutes of play, in the player's record.
class CCBehavior : public GameView {
public:
    static void Describe(auto&) {}
    static Ref<CCBehavior> Instance();
    static int GameDuration();
    static int SessionNumber();                                                     // starts so far, with this one
    static void SetSceneState(const std::string& event, const std::string& scene);  // noted for whoever looks into a crash
    void OnStart() override;

private:
    Routine CountMinutes();
    Inject<GameRecordStateModel> record{this};
};

// On the button of the studio's other games. Only the title page and the map tell.
class MoreAppFlurry : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, OnClick); }
    void OnClick();

private:
    Inject<GamePluginManager> pluginMgr{this};
    Inject<GameData> gameData{this};
};

// On home buttons: tells how often they lead home.
class HomeButtonFlurry : public GameView {
public:
    static void Describe(auto& type) { METHODS(type, SendFlurryData); }
    void OnPointerClick(PointerEvent&) override { SendFlurryData(); }
    void SendFlurryData();

private:
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
};

// Leaves a mark for reports of crashes when its scene closes.
class OnSceneUnloadCrashTools : public GameView {
public:
    void OnDestroyed() override;

protected:
    void OnRegister() override;

private:
    Inject<ICrashTools> crashTools{this};
    std::string scene_;
};

// Where the law wants a choice about advertising, one button leads to it; elsewhere two lead to the papers.
class PrivacySettings : public Component {
public:
    Ref<Object> mTermsOfUse, mPrivacyPolicy, mPrivacySettings;
    static void Describe(auto& type) { FIELDS(type, mTermsOfUse, mPrivacyPolicy, mPrivacySettings); }
    void OnStart() override;
    void UpdateView();
    static bool ShouldShowPrivacySettings();
};

}  // namespace game
