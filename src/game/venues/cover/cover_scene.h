// The cover shoot: she is to be on the front of a magazine.
//
// The player chooses a magazine (`cover_popups.h`), takes three photos of her (`cover_shutter.h`) and picks the best one. Meanwhile she
// strikes one pose after the other, and the camera stands nearer at every shot and never quite still.
#pragma once

#include "engine/animator.h"
#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/character_visit.h"
#include "game/dancers/role_data.h"
#include "game/kit/load_level.h"
#include "game/venues/photo/photo_state.h"
#include "kernel/services/modality.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

struct CameraResetSignal : Signal<int> {};         // the camera takes its place for that shot, from 0
struct CoverShootSelectCoverSignal : Signal<> {};  // the magazine is chosen

class GameCoverShootSceneManager : public GameView {
public:
    std::shared_ptr<Controller> mCharacterAnimatorController;

    static void Describe(auto& type) { FIELDS(type, mCharacterAnimatorController); }
    void OnStart() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    void PlaceCharacter();
    void OnLevelShown();
    void ShowHow();
    void Hand(int shot);
    Routine Pose();

    Inject<GamePlayerDressController> dressController{this};
    Inject<IModalityManager> modalityManager{this};
    Inject<GameLoadLevelFinishedSignal> gameLoadLevelFinishedSignal{this};
    Inject<RoleData> roles{this};
    Inject<PhotoState> photoState{this};
    Inject<CameraResetSignal> cameraResetSignal{this};
    Inject<CoverShootSelectCoverSignal> coverShootSelectCoverSignal{this};
    Inject<SoundManager> soundManager{this};
    std::optional<CharacterVisit> visit_;
    AssetPointer pomPoms_, rabbit_;
};

// On the main camera.
class CoverShootCameraAni : public GameView {
public:
    std::vector<Vector3> mCameraPos, mCameraAngel;  // for each shot,
    std::vector<float> views;                       // and how many degrees it sees

    static void Describe(auto& type) { FIELDS(type, mCameraPos, mCameraAngel, views); }
    // It sways. A movement that has begun still comes to its end.
    bool CanShowCameraAni() const { return canShowCameraAni_; }
    void SetCanShowCameraAni(bool sways);

protected:
    void AddListeners() override { cameraResetSignal->Add<&CoverShootCameraAni::Reset>(this); }
    void OnUnRegister() override;

private:
    void Reset(int shot);
    Routine Sway();

    Inject<CameraResetSignal> cameraResetSignal{this};
    bool canShowCameraAni_ = false;
};

}  // namespace game
