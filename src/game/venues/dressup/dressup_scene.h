// The dress-up venue: she stands before a fitting booth, beside a row of tabs and a list of clothes.
//
// A finger on her turns her or moves her up and down, two fingers come nearer. Every piece that she wears for the first time
// in a visit brings coins; a full bar gives a star. What the visit changed about her is undone when it ends.
#pragma once

#include "engine/animator.h"
#include "engine/particles.h"
#include "game/core/scene_categories.h"
#include "game/dancers/character_visit.h"
#include "game/dancers/larger_in_hand.h"
#include "game/kit/scene_manager_base.h"
#include "game/venues/dressup/dressup_views.h"
#include "game/venues/dressup/item_pool.h"
#include "game/venues/idle_poses.h"
#include "game/venues/shelf.h"
#include "game/venues/value_bar.h"

namespace game {

class GameDressupSceneManager : public GameSceneManagerBase {
public:
    std::shared_ptr<Controller> targetAnimatorController;
    Ref<Object> mirrorModel, mirrorParent;  // what stands behind her goes with her, and back to its place
    Ref<PoolManager> poolManager;
    Ref<Object> BackMapButton;  // not before the guide is over
    Ref<Object> roateRoleTip;   // says that she can be turned; gone with the first turn
    Ref<Object> itemGrideTrans;
    Ref<Particles> joy;               // behind her, at whatever she puts on
    std::vector<Ref<Object>> lights;  // of the booth, for who has dressed
    float closeness = 1;              // how far the camera follows the tabs to what they dress; less keeps her face in sight
    float rise = 1;                   // and how far she goes up for them; less keeps her hair below the bar
    float back = 0;                   // how far she and her room step back, which leaves some floor before her feet

    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, targetAnimatorController, mirrorModel, mirrorParent, poolManager, BackMapButton, roateRoleTip, itemGrideTrans, joy, lights,
               closeness, rise, back);
    }
    void OnStart() override;
    void OnUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void AddListeners() override;
    void PlayEnd(GameSceneID next) override;
    bool ProcessBackkeyEvent() override;
    void NextButton() override;

private:
    Routine InitCharacter();
    Routine BeProud();
    void PlaceCharacter();
    void FadeBooth();
    void EnterFirstTime();
    void Restore();

    // Tabs and clothes
    void OnCategorySelected(const KiwaUICategoryData& category) { StartList(category); }
    void StartList(const KiwaUICategoryData& category);
    Routine FillList(KiwaUICategoryData category);
    void AddItem(const KiwaAssetsHolder& item);
    void FetchAhead();
    void LookAtCategory(const KiwaUICategoryData& category);

    // Her poses
    void ShowOff();
    void PlayDressAnimByType(AssetCategoryType category);
    void PlayRandomDressAnim();
    bool HoldsSomething() const;
    bool HoldsPompoms() const;
    void ChooseMood();
    void PlayAnim(const std::string& state);

    // Fingers
    void OnDragged(DragGesture drag);
    void BeginDrag(const DragGesture& drag);
    void MoveCharacter(Vector2 finger);
    void OnPinched(PinchGesture pinch);
    void ResetCamera(GameSceneID scene);

    // The hand that shows what to tap
    void ShowItemTip();
    void OnItemSelected(const AssetPointer&) { needShowTip_ = false; }

    Inject<GameRequestGiftSignal> gameRequestGiftSignal{this};
    Inject<SceneCategories> categories{this};
    Inject<InitUICategoryButtonSignal> initCategoryButtonSignal{this};
    Inject<InitUICategoryItemButtonSignal> initCategoryItemsSignal{this};
    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<GamePlayerDressController> dressController{this};

    static constexpr GameSceneID mSceneId = GameSceneID::Dress;
    Ref<Camera> mainCamera_;
    Ref<Object> bgTextureTrans_;
    std::optional<CharacterVisit> visit_;
    Ref<GameCharacterController> she_;  // as long as the scene is hers
    std::optional<LargerInHand> held_;
    float mood_ = 0;  // how she stands there

    enum class Drag { Nothing, Turns, Moves } drag_ = Drag::Nothing;
    Grip grip_;
    float yLimitUp_ = 0, yLimitDown_ = 0;
    bool canZoom_ = false, useTouchGesture_ = false, isResetCam_ = false;
    IdlePoses poses_{6, 5};
    float handDue_ = 0;
    bool needShowTip_ = false, isStarFull_ = false;
    Wardrobe wardrobe_;  // what the other tabs show first, and what she says to it
};

}  // namespace game
