// The base of what drives an activity: music, analytics, buttons, the back key, and what shows when the activity is done.
//
//     class GameSpaSceneManager : public GameSceneManagerBase {
//         void OnButtonClickByName(const std::string& name) override;  // what is not its own goes to the base
//     };
#pragma once

#include "game/core/game_data.h"
#include "game/core/scene_ids.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"
#include "platform/phone/back_button.h"
#include "presentation/kit/kiwa_popup.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/views/back_key_view.h"

namespace game {

class GameSceneManagerBase : public BackKeyView {
public:
    GameSceneID backSceneId = GameSceneID::MainScene, nextSceneId = GameSceneID::MainScene, bubbleSceneId = GameSceneID::MainScene;
    Ref<Object> nextButton, bubble;  // hidden until the activity is done
    Ref<Object> uiParentTrans;       // where pop-ups of the scene's own are put

    static void Describe(auto& type) { FIELDS(type, backSceneId, nextSceneId, bubbleSceneId, nextButton, bubble, uiParentTrans); }

    // Behind a closed curtain nobody hears it: an impatient second press is not meant for the scene that comes.
    bool HandleBackButtonPress() override { return !mainController->SceneTranstionFinished() || ProcessBackkeyEvent(); }

    void OnStart() override;
    void OnPaused(bool paused) override { ProcessAppPauseEvent(paused); }
    void OnFocused(bool focused) override { ProcessAppFocusEvent(focused); }
    void OnQuit() override { ProcessAppQuitEvent(); }

protected:
    void OnRegister() override;
    // The scene ends, before it is unloaded.
    virtual void PlayEnd(GameSceneID next);
    virtual void ProcessAppPauseEvent(bool /*pause*/) {}
    virtual void ProcessAppFocusEvent(bool focus);
    virtual void ProcessAppQuitEvent() { ProcessAppFocusEvent(false); }
    virtual void OnButtonClickByName(const std::string& /*name*/) {}
    virtual void OnButtonClickById(KiwaUIButtonId id);
    virtual bool ProcessBackkeyEvent();
    virtual void NextButton();
    virtual Routine ShowBubble();
    Routine StarIsSeen();

    void Go(EnteySceneClickType how, GameSceneID scene);
    Ref<KiwaUIPopupView> CreateUIPopup(std::string_view path);
    virtual bool ProcessGamePause(bool pause);  // false if nothing changes

    Inject<GameData> gameData{this};
    Inject<GameMainController> mainController{this};
    Inject<IModalityManager> modalityManager{this};
    Inject<GameLoadLevelSignal> loadLevelSignal{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    GameSceneID curSceneId = GameSceneID::None;

private:
    Routine RecordEntry();
    void PlayBgMusic();
    Routine ShowNextButton();
};

// A button or a bubble that appears: it springs up with its sparks and goes on breathing.
void SpringUp(const Ref<Object>& object);

}  // namespace game
