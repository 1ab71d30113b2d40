// The scenery of a stage: one place for each kind, with the piece that stands there now. What is chosen in the design of the
// stage takes the place of the old one, in a sweep. A piece is a template `Show/NAME`, chosen by the card of that name in
// `UITemplates/Show_Items_...`; the name says which kind of thing it replaces (`Light_scene_05`).
#pragma once

#include "engine/renderer.h"
#include "game/core/game_data.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "presentation/music/music_manager.h"
#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

// Lets a piece of scenery come or go.
class ShowModelFadeView : public Component {
public:
    Ref<Object> effectObj;  // sparks that run along with the sweep
    Vector3 initParticlePos{0}, targetParticlePos{0};
    bool isForwardDirection = true;

    static void Describe(auto& type) { FIELDS(type, effectObj, initParticlePos, targetParticlePos, isForwardDirection); }
    void Open();
    void Close();
    void PlayParticle();

    void OnCreated() override;
    void OnUpdate() override;

private:
    void Sweep(bool revert, float from, float to);
    std::vector<std::shared_ptr<Material>> mats_;
};

class DesignStageModelView : public GameView {
public:
    DanceStep targetDanceStep = DanceStep::DesignStage;
    std::string selfCategoryName;  // part of the names of all its pieces
    Ref<Object> targetModelObj;    // what stands there; its first child if none is named

    static void Describe(auto& type) { FIELDS(type, targetDanceStep, selfCategoryName, targetModelObj); }
    void ProcessItemSelectEvent(DanceStep step, const std::string& name);

protected:
    void OnRegister() override;
    void AddListeners() override { gameData->curDanceItemSelectSignal.Add<&DesignStageModelView::ProcessItemSelectEvent>(this); }

private:
    void Retire(const Ref<Object>& former);
    void ProcessFadingFinished();
    void TakeMusic(const std::string& name);

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<DanceDesignState> design{this};
    Inject<MusicManager> musicManager{this};
};

}  // namespace game
