// The spa: a girl in a towel with a dusty face, and eight steps that make it clean. Each brings coins once; together they fill
// the bar.
#pragma once

#include "engine/image.h"
#include "game/core/scene_categories.h"
#include "game/dancers/character_visit.h"
#include "game/kit/scene_manager_base.h"
#include "game/kit/touch_shield.h"
#include "game/venues/idle_poses.h"
#include "game/venues/spa/spa_setup.h"
#include "game/venues/spa/spa_state.h"

namespace game {

class GameSpaSceneManager : public GameSceneManagerBase {
public:
    std::shared_ptr<Controller> targetAnimController;
    float nearView = 43;  // the camera's angle while pimples are treated
    std::string categoryOverEffectTemplate;
    Ref<Object> targetCategoryGridObj;  // the column of steps shows its upper or its lower half
    std::shared_ptr<Sprite> bubbleSprite;
    Ref<Image> bubbleImage;
    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, targetAnimController, categoryOverEffectTemplate, targetCategoryGridObj, bubbleSprite, bubbleImage, nearView);
    }
    void OnStart() override;
    void OnUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;
    void NextButton() override;

private:
    Routine PrepareCharacter();
    void ColorHair(GameCharacterController& guest);
    void LookAtStep(bool shown, AssetCategoryType step);
    Routine OfferRest();
    void ScrollTo(AssetCategoryType step);
    void OnCategoryOver(AssetCategoryType category);
    void OnCategorySelected(AssetCategoryType category) { targetCategoryType_ = category; }
    void OnDragged(DragGesture drag);
    void BeginDrag(Vector2 finger);

    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<SceneCategories> categories{this};
    Inject<SpaState> spaState{this};
    Inject<GameSpaSetupSignal> spaSetupSignal{this};
    Inject<GameMakeupController> makeupController{this};
    Inject<GamePlayerDressController> dressController{this};

    std::optional<FingerLimit> fingers_;
    std::optional<GuestVisit> guest_;
    Ref<Animator> characterAnimator_;
    AssetCategoryType targetCategoryType_ = AssetCategoryType::None;  // tapped last
    IdlePoses poses_{3, 7};
    bool holdsStill_ = false;  // where places are marked on her face; else she leans on her duck
    bool isUITouched_ = false, isDragCharacter_ = false;
    Ref<Object> dragHitObj_;
    float farView_ = 43;
};

}  // namespace game
