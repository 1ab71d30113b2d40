// Effects of the stage, each on an object with its name: sparks, spotlights and sounds. They come when their name is asked for on
// `GameData::curDanceItemSelectSignal`, by the tap game or by themselves; each is written into the record of the show and brings
// points the first time. A recorded show asks for the same names and only plays them.
// The objects stand in `UITemplates/ShowPlayDanceEffects`; a picture of the same name lies on the rings.
#pragma once

#include "engine/particles.h"
#include "game/core/game_data.h"
#include "game/dance/dance_design_state.h"
#include "game/dance/show_state.h"
#include "game/dancers/character_factory.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

class StageEffectView : public GameView {
public:
    DanceStep targetDanceStep = DanceStep::PlayDance;
    bool isFollowPlayer = false;
    std::string targetFollowName;  // of a bone
    int targetRoleIndex = 0;       // whose
    Vector3 offSetPos{0};          // its height counts from the floor

    static void Describe(auto& type) { FIELDS(type, targetDanceStep, isFollowPlayer, targetFollowName, targetRoleIndex, offSetPos); }

protected:
    void AddListeners() override;
    virtual void ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) = 0;
    virtual void onStopEffectEvent() {}

    bool CanPlay(DanceStep step) const { return design->canPlayDanceEffect && step == targetDanceStep && object->Active(); }
    std::string Category() const { return object->Name().substr(0, object->Name().rfind('_')); }
    void Record(const std::string& name);
    bool FirstUse(const std::string& name);  // and remembers it
    void Score(int points);
    Ref<Object> Dancer(int index) const;  // of this stage, by their places
    void FollowOnFloor(const Object& node);
    void PauseGameSignalEvent(bool pause);

    Inject<GameData> gameData{this};
    Inject<ShowState> showState{this};
    Inject<DanceDesignState> design{this};
    Inject<SoundManager> soundManager{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GamePlayerDressController> dressController{this};
};

class PlayDanceParticleEffectView : public StageEffectView {
public:
    float workTime = 5;
    bool isFollowPos = true;  // else it becomes a child of the bone
    int addScoreNotPlayed = 40, addScorePlayed = 0;
    Ref<Particles> particles;

    static void Describe(auto& type) {
        type.template Base<StageEffectView>();
        FIELDS(type, workTime, isFollowPos, addScoreNotPlayed, addScorePlayed, particles);
    }
    void StartPlayEffect();
    void StopPlayEffect();
    bool IsPlaying() const { return isPlaying_; }
    void OnLateUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) override;
    void onStopEffectEvent() override { StopPlayEffect(); }

private:
    void InitFollowParent();
    Ref<Object> followParent_, recordParent_;
    bool isPlaying_ = false;
    RoutineHandle end_;
};

class PlayDanceShadowEffectView : public StageEffectView {
public:
    static void Describe(auto& type) { type.template Base<StageEffectView>(); }
    void OnLateUpdate() override;

protected:
    void OnRegister() override;
    void ProcessDanceItemSelectEvent(DanceStep step, const std::string& name) override;

private:
    Ref<Object> followParent_;
};

}  // namespace game
