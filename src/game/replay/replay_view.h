// What both screens for recorded shows have in common: a stage is opened, its picture is shown, and everything is given back
// afterwards.
#pragma once

#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "game/platform/plugin_manager.h"
#include "game/replay/replay_stage.h"
#include "presentation/kit/kiwa_signals.h"
#include "presentation/views/back_key_view.h"

namespace game {

class ReplayView : public BackKeyView {
public:
    // Groups that are shown and hidden by their scale: what gives way to the show, the cover while its stage is built, and what
    // belongs to it.
    Ref<Object> hideTargetParent, transitionParent, showTargetParent, grayBg, shieldBg;
    Ref<RawImage> videoImage;

    static void Describe(auto& type) { FIELDS(type, hideTargetParent, transitionParent, showTargetParent, grayBg, shieldBg, videoImage); }
    void OnLevelLoaded(int index) override;

protected:
    void AddListeners() override;
    void OnUnRegister() override;
    virtual void OnButtonClick(const std::string& name) = 0;

    static void Show(const Ref<Object>& group, bool show) {
        if (group) group->SetScale(show ? 1 : 0);
    }
    const RecordVideoData& RandomShow();  // of a rival, the same one until it was seen
    void OpenStage(const RecordVideoData& show, const std::string& form);
    void CloseStage();

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<DanceDesignState> design{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameMainController> mainController{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<SoundManager> soundManager{this};
    Inject<GamePlayerDressController> dressController{this};

    Ref<ReplayStage> stage_;
    RoutineHandle playing_;

private:
    SoundPause musicPause_;
    bool staged_ = false;
};

}  // namespace game
