// What lies on the spa's tray. Every tool is lifted, follows the finger, works with its tip on her face and lies down again.
#pragma once

#include "engine/animator.h"
#include "engine/image.h"
#include "engine/particles.h"
#include "engine/rays.h"
#include "engine/sound.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/role_data.h"
#include "game/venues/care_state.h"
#include "game/venues/spa/spa_setup.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

class GameSpaToolView : public GameView {
public:
    AssetCategoryType targetCategoryType = AssetCategoryType::None;  // its step
    std::vector<Ref<Object>> hideObjs;                                // while it is held
    Vector3 changeScale{1}, changeAngle{0};                           // while it is held
    Vector3 toolPosOffSet{0};                                         // from the finger, along its own axes
    Vector3 toolRayPos{0};                                            // its tip
    static void Describe(auto& type) { FIELDS(type, targetCategoryType, hideObjs, changeScale, changeAngle, toolPosOffSet, toolRayPos); }

protected:
    void OnRegister() override;
    void Lift(const PointerEvent& event, float scale = 1);
    void Follow(const PointerEvent& event);
    void PutBack();  // under its place on the tray, and as it lay there
    void ReturnToTray();  // under its place, but as it is

    std::optional<Vector2> OnFace(Vector3 tip) const;  // where a point of the tool touches the face's picture
    bool Over(AssetCategoryType step) const { return std::ranges::find(careState->listSpaOverCategory, step) != careState->listSpaOverCategory.end(); }
    bool Explained() const { return std::ranges::find(careState->listSpaTipCategoryDatas, targetCategoryType) != careState->listSpaTipCategoryDatas.end(); }
    void Play(std::string_view state) const;
    void Pose(int pose) const;  // one of seven
    void PoseAtRandom() const;
    void Sound(bool on) const;  // the tool's own
    void SelectNext() const { KiwaSignals::SpaCategoryButtonSelectByNameSignal.Dispatch(CareState::GetNextSpaCategoryName(targetCategoryType)); }
    const Ref<GameCharacterController>& She() const { return dressController->mCurCharacterController; }

    Inject<CareState> careState{this};
    Inject<GameMakeupController> makeupController{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<SoundManager> soundManager{this};
    Inject<SpaCleanMainPaintSignal> cleanSignal{this};

    Vector3 recordScale_{1}, recordPos_{0}, recordEurAngle_{0};
    Ref<Object> recordParentTrans_;
    Ref<Image> dragParentImage_;
};

// Paints foam and masks, or rubs faults away.
class GameSpaPaintItemView final : public GameSpaToolView {
public:
    std::shared_ptr<Texture> brushMask, canvasMask;
    static void Describe(auto& type) { type.template Base<GameSpaToolView>(); FIELDS(type, brushMask, canvasMask); }
    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    Inject<RoleData> roles{this};
    bool Covers() const { return targetCategoryType == AssetCategoryType::Spa_Cleanser || targetCategoryType == AssetCategoryType::Spa_Mask; }
    bool Pricks() const { return targetCategoryType == AssetCategoryType::Spa_Pimple || targetCategoryType == AssetCategoryType::Spa_PimpleSwab; }
    std::vector<Vector2>& Pimples() const { return targetCategoryType == AssetCategoryType::Spa_Pimple ? careState->listPimeplePos : careState->listPimepleSwabPos; }
    void OnPlateChanged(bool show, AssetCategoryType category);
    void SetUpKit();
    void Rub(std::optional<Vector2> spot);
    void Prick(Vector2 spot, Vector2 finger);
    void TestCoverage(Vector2 spot);
    void Finish();
    void ShowPimpleTip();
    void HideTip(bool done);

    Ref<CapsuleCollider> capsuleCollider_;
    Ref<Particles> singleEffectParticle_;
    std::vector<int> listRemovePimple_;  // places in the list of pimples at the time
    bool isCategoryFinished_ = false;
};

// Works while it is held: the steamer over her face, the perfume anywhere.
class GameSpaDragItemView final : public GameSpaToolView {
public:
    Ref<Image> processBarImage;
    std::shared_ptr<Sprite> changeSprite;  // while it is held, if there is one
    static void Describe(auto& type) { type.template Base<GameSpaToolView>(); FIELDS(type, processBarImage, changeSprite); }
    void OnUpdate() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override { Follow(event); }
    void OnPointerUp(PointerEvent& event) override;

protected:
    void OnRegister() override;

private:
    void SetBar(float value);
    void Complete();

    Ref<Particles> targetParticleEffect_;
    std::shared_ptr<Sprite> recordSprite_;
    bool isCategoryFinished_ = false, justOne_ = false, playAni_ = false, startOperation_ = false;
};

// A slice of cucumber, for one eye.
class GameSpaDropItemView final : public GameSpaToolView {
public:
    static void Describe(auto& type) { type.template Base<GameSpaToolView>(); }
    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent&) override { Play("CloseEyes"); }
    void OnDrag(PointerEvent& event) override { Follow(event); }
    void OnPointerUp(PointerEvent& event) override;

protected:
    void OnRegister() override;

private:
    void OnNozzle(bool sprays);
    void OnPlateChanged(bool show, AssetCategoryType category);
};

// The strip for her nose: it settles, blinks when it has worked, and is peeled off.
class GameSpaDropPaintItemView final : public GameSpaToolView {
public:
    Ref<Image> processBarImage;
    Vector3 targetPutPos{0};
    static void Describe(auto& type) { type.template Base<GameSpaToolView>(); FIELDS(type, processBarImage, targetPutPos); }
    void OnUpdate() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    void OnPlateChanged(bool show, AssetCategoryType category);
    void SetBar(float value);
    Routine Settle();
    Routine Wake();

    Ref<Image> selfImage_;
    bool isCategoryFinished_ = false;
    bool playT_ = false;           // it settles
    bool isTouchBegin_ = false;
    bool startShowEffect_ = false;  // it lies on her nose
    bool stopShowEffect_ = false;   // it is peeled off
};

}  // namespace game
