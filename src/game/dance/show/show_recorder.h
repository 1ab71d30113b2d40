// Writes down a performance while it runs, so that it can be staged again: who danced in what, the scenery, the moves, the
// effects and cheers by their ticks, and a picture.
#pragma once

#include "game/core/scene_categories.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/dancers/role_data.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"

namespace game {

class ShowRecorder : public GameView {
public:
    Ref<Object> tipEffect;                // blinks while it records
    Ref<Object> environmentModelsParent;  // of the scenery
    static void Describe(auto& type) { FIELDS(type, tipEffect, environmentModelsParent); }
    void Begin(DanceTroupe& troupe);
    void SaveRecordData();  // once for a performance

private:
    void RecordClothData(const DanceTroupe& troupe);
    void RecordSceneModelsData();
    void RecordCharacterAnims();
    void RecordMakeupData();
    Routine StartRecordTime();
    static std::vector<int> PlanCheers(int moves);
    void TakePicture();
    RecordVideoData& Record() { return *showState->curRecordVideoData; }

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<SceneCategories> categories{this};
    Inject<RoleData> roles{this};
    Inject<DanceDesignState> design{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameMainController> mainController{this};
    RoutineHandle clock_;
    Ref<DanceTroupe> troupe_;
    bool saved_ = true;
    int curShowVideoIndex_ = 0;  // of the next one in this visit
};

}  // namespace game
