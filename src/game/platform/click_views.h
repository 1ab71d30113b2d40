// Small pieces on screens that tell the publisher what is pressed and how long the game is played.
#pragma once

#include "game/platform/plugin_manager.h"
#include "platform/ravix/publisher_services.h"

namespace game {

// Counts starts of the game, and minutes of play, in the player's record.
class CCBehavior : public GameView {
public:
    static void Describe(auto&) {}
    static Ref<CCBehavior> Instance();
    static int GameDuration();
    static int SessionNumber();  // starts so far, with this one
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

class NormalButtonFlurry : public GameView {
public:
    std::string flurryEvent, flurryKey, flurryValue;
    static void Describe(auto& type) { FIELDS(type, flurryEvent, flurryKey, flurryValue); METHODS(type, OnClick); }
    void OnClick();

private:
    Inject<GamePluginManager> pluginMgr{this};
};

// One event for each pair of a name and a value.
class GameButtonFlurryView : public GameView {
public:
    bool needSceneId = false;  // the scene's name stands before the event's
    std::string eventName;
    std::vector<std::string> parameterNams, parameterValues;
    static void Describe(auto& type) { FIELDS(type, needSceneId, eventName, parameterNams, parameterValues); }
    void OnPointerClick(PointerEvent&) override { SendFlurryData(); }
    void SendFlurryData();

private:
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
