// Buttons that lead to another place, and pieces beside a button: what the publisher hears, what the back key does.
#pragma once

#include "game/core/game_data.h"
#include "game/core/scene_ids.h"
#include "game/kit/load_level.h"
#include "game/platform/plugin_manager.h"
#include "presentation/views/back_key_view.h"

namespace game {

class GameLoadLevelModelView : public GameView {
public:
    GameSceneID bulidSceneId = GameSceneID::None;
    static void Describe(auto& type) {
        FIELDS(type, bulidSceneId);
        METHODS(type, LoadLevel);
    }
    void LoadLevel();

private:
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<SoundManager> soundManager{this};
};

// Beside a button: the next scene reports this way of entering.
class GameFlurryClickEnterSceneType : public GameView {
public:
    EnteySceneClickType mType = EnteySceneClickType::From_Other;
    bool handleClick = false;
    static void Describe(auto& type) { FIELDS(type, mType, handleClick); }
    void OnPointerClick(PointerEvent& event) override;

private:
    Inject<GameData> gameData{this};
};

class NormalButtonFlurry : public GameView {
public:
    std::string flurryEvent, flurryKey, flurryValue;
    static void Describe(auto& type) {
        FIELDS(type, flurryEvent, flurryKey, flurryValue);
        METHODS(type, OnClick);
    }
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

// Lets the back key press the button on the same object, and tells the publisher as a tap would.
class GameBackButtonHandleView : public BackKeyView {
public:
    bool handleFlurryEvent = true, handleClickEvent = true;
    static void Describe(auto& type) { FIELDS(type, handleFlurryEvent, handleClickEvent); }
    bool HandleBackButtonPress() override;

protected:
    void AddListeners() override { SubscribeToBackButtonEvent(); }
};

// A button that offers something for a film. Who shows the film is the venue's business.
class GameRVButtonControllerView : public GameView {
public:
    Ref<Object> targetLabel;
    bool iSRVReady = false, iSNeedCheck = true;
    static void Describe(auto& type) {
        FIELDS(type, targetLabel);
        METHODS(type, OnClick);
    }
    void OnPointerDown(PointerEvent&) override;
    void OnClick();

private:
    Inject<SoundManager> soundManager{this};
};

// Leads to the studio's other games.
struct ShowOrHideMoreAppsSignal : Signal<bool> {};

class GameMoreAppsControllerView : public GameView {
public:
    Vector3 showPosVec{-61, 50, 0}, toScale{1.1f}, recordScale{1};
    Ref<Object> mTargetTransform;
    bool useScale = true;
    static void Describe(auto& type) { FIELDS(type, showPosVec, toScale, recordScale, mTargetTransform, useScale); }
    void OnStart() override;
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override;

private:
    Inject<SoundManager> soundManager{this};
};

}  // namespace game
