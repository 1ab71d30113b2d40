// The photo studio: she poses before a picture, and the player takes a photo of her.
//
// One finger moves her, or draws the next picture in when it is beside her; two fingers turn her and bring her nearer. Behind her is
// a picture of the game, one of the player's own, or what the device's camera sees (`photo_backgrounds.h`). Nothing is earned here.
//
// What the main camera draws is in her photos, here and at the magazine: the canvas behind her and the frame, and never a button.
#pragma once

#include "engine/animator.h"
#include "engine/particles.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/character_visit.h"
#include "game/kit/scene_manager_base.h"
#include "game/kit/touch_shield.h"
#include "game/venues/idle_poses.h"
#include "game/venues/photo/album.h"
#include "game/venues/photo/photo_state.h"

namespace game {

class GamePhotoSceneManager : public GameSceneManagerBase {
public:
    std::shared_ptr<Controller> targetAnimController;
    std::vector<Ref<Particles>> photoParticleEffects;
    // Say what fingers can do; each is gone for good once she has done it. Their names stand in the player's record.
    Ref<Object> oneFingerDragTip, TwoFingerDragTip, pinchTip, bgTip;
    Ref<Object> buttonShield;  // until all is ready
    // One thing at a time calls her: first the camera, then what she can move, and in the end the camera again.
    Ref<Object> shutterHand, shutterLight;

    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, targetAnimController, photoParticleEffects, oneFingerDragTip, TwoFingerDragTip, pinchTip, bgTip, buttonShield, shutterHand,
               shutterLight);
    }
    void OnStart() override;
    void OnUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;
    void OnButtonClickById(KiwaUIButtonId id) override;

private:
    Routine InitCharacter();

    // Backgrounds
    void InitImages();
    void SetBackground(PhotoBgType type, bool reorder);
    Routine SwitchToCamera();
    Routine TakePhoto();
    void OnPicked(const AssetPointer& picture);
    void RaiseShield();

    // Fingers
    void OnDragged(DragGesture drag);
    void BeginDrag(Vector2 finger);
    void MoveCharacter(Vector2 finger);
    void OnTapped(TapGesture tap);
    void OnSwiped(SwipeGesture swipe);
    void OnDraggedByTwo(DragGesture drag);
    void OnPinched(PinchGesture pinch);
    void FinishTip(const Ref<Object>& tip);
    void ArrangeTips();
    void PlaceTips();

    void PlayEffect();

    Inject<PhotoState> photoState{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<RequestPickImageByAlbumSignal> requestPickImageSignal{this};
    Inject<ResultPickImageByAlbumSignal> resultPickImageSignal{this};

    Ref<Camera> mainCamera_;
    std::optional<FingerLimit> fingers_;
    std::optional<CharacterVisit> visit_;
    Ref<GameCharacterController> she_;
    Ref<SpriteRenderer> shade_;  // below her: paler here, or it would look like a stain on the bright floors
    Ref<Object> switchCameraModeObj_, changeCameraObj_, switchImageModeObj_, pickImageObj_;
    Ref<Object> sets_;  // the pictures beside the one that is seen
    bool isBackCamera_ = true;
    bool canTouchUI_ = false;  // a change of the background is under way: buttons wait
    Ref<Object> shownTip_;
    bool isBeginning_ = true;  // nothing is photographed or moved yet
    IdlePoses poses_{3, 3};
    int lastRandom_ = 0;

    bool isOperateCharacter_ = false, isUITouched_ = false;  // what the finger began on
    Grip grip_;
};

}  // namespace game
