// Her own room: the player chooses her face, the colour of her eyes and her name. Everything is on her at once and stays.
#pragma once

#include "engine/animator.h"
#include "engine/gestures.h"
#include "engine/grid_layout.h"
#include "engine/text.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/character_visit.h"
#include "game/dancers/face_shape.h"
#include "game/dancers/role_data.h"
#include "game/kit/scene_manager_base.h"
#include "game/venues/home/face_design.h"

namespace game {

class GameHomeSceneManager : public GameSceneManagerBase {
public:
    std::shared_ptr<Controller> targetAnimController;
    Ref<Text> characterNameText;
    Ref<Object> designFaceTip;  // over the choices, until one is pressed
    std::shared_ptr<Template> effectParticleTemplate;
    Ref<Object> categoryGrideTrans;  // the tabs; "CategoryGrideParent" if none is named
    Ref<GridLayout> itemGrideTrans;  // the choices

    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, targetAnimController, characterNameText, designFaceTip, effectParticleTemplate, categoryGrideTrans, itemGrideTrans);
    }
    void OnUpdate() override;

protected:
    void OnRegister() override;
    void AddListeners() override;
    void PlayEnd(GameSceneID next) override;
    void OnButtonClickByName(const std::string& name) override;

private:
    Routine InitCharacter();
    void InitHomeCategotiesUI();
    void OnFaceCategorySelected(const FaceDesignCategory& category);
    void FillWithMakeup(AssetCategoryType category);
    void ProcessItemSelectEvent(DesignFaceStep step, const std::string& id, int index);
    void ProcessItemSkinOther(DesignFaceStep step, const std::string& id, int index);
    void ProcessDesignFaceUIItemPressEvent(const std::string& id);
    void ProcessDragGesture(DragGesture drag);
    void CharacterNameChangeEvent();
    void OnItemWorn(const AssetPointer&);
    void ShowNextButton();
    void EndHomeScene();

    Inject<InitUICategoryItemButtonSignal> initCategoryItemsSignal{this};
    Inject<RoleData> roles{this};
    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<GamePlayerDressController> dressController{this};

    std::shared_ptr<FaceDesignData> faceDesignData_;
    std::optional<CharacterVisit> visit_;
    Ref<GameCharacterController> she_;
    Ref<GameMorphController> morphController_;
    float currentTime_ = 0;  // she stays quiet until then
    bool isUITouched_ = false, nextButtonEnable_ = false, isEndHomeScene_ = false;
};

}  // namespace game
