// The make-up venue: her face before a round lamp, seven tabs, and a list of products whose brushes paint her.
//
// Every product that is used for the first time in a visit brings coins; a full bar gives a star. What was painted stays on her
// until the next visit begins. A finger beside the lists and her face turns her.
#pragma once

#include "engine/particles.h"
#include "engine/scroll_view.h"
#include "game/core/scene_categories.h"
#include "game/dancers/character_visit.h"
#include "game/dancers/wardrobe.h"
#include "game/kit/scene_manager_base.h"
#include "game/kit/touch_shield.h"
#include "game/venues/idle_poses.h"
#include "game/venues/makeup/makeup_setup.h"
#include "game/venues/makeup/makeup_views.h"
#include "game/venues/shelf.h"
#include "game/venues/tool_tips.h"

namespace game {

class GameMakeupSceneManager : public GameSceneManagerBase {
public:
    std::shared_ptr<Controller> targetAnimController;
    std::vector<Ref<Object>> tipTargets;  // places on her face: eyes, cheek, lips, the middle, the other cheek
    Ref<Object> ring;                     // of light, which lies round the next of them
    Ref<Image> brush;                     // in the hand that shows how to paint
    Ref<Particles> glitter;               // which that leaves behind
    Ref<Object> itemsGrideUI;
    std::vector<Ref<Particles>> clearParticle;
    Ref<Particles> joy;  // over a product that is on
    Ref<Object> dang;    // covers the list while it is filled
    static void Describe(auto& type) {
        type.template Base<GameSceneManagerBase>();
        FIELDS(type, targetAnimController, tipTargets, ring, brush, glitter, itemsGrideUI, clearParticle, joy, dang);
    }
    void OnStart() override;
    void OnUpdate() override;
    void OnLateUpdate() override;

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    Routine PrepareCharacter();

    // The list
    void OnCategorySelected(const KiwaUICategoryData& category);
    Routine FillList(KiwaUICategoryData category);
    void MoveOldItemsAway(const Ref<ScrollView>& list);
    void AddClearTool(AssetCategoryType category);

    // Hints
    std::vector<Vector3> HintTargets() const;
    bool PaintsLids() const;
    void OfferLid();
    void ShowIdleHint();
    void LeaveGlitter();
    void WearSample(bool worn);
    void ShowHand(int hand, const Object& from);
    void OnHandFinished(int hand);

    // Fingers and tools
    void OnDragged(DragGesture drag);
    void OnToolTouched(bool touched) { isTouched_ = touched; }
    void OnClearToolDragged(int put);
    void OnCleared(bool hadPaint);
    void OnCategoryOver(AssetCategoryType category, const std::string& product);

    Inject<GameDelayLoadLevelSignal> delayLoadLevelSignal{this};
    Inject<SceneCategories> categories{this};
    Inject<InitUICategoryButtonSignal> initCategoryButtonSignal{this};
    Inject<InitUICategoryItemButtonSignal> initCategoryItemsSignal{this};
    Inject<GamePlayerDressController> dressController{this};

    static constexpr GameSceneID mSceneId = GameSceneID::MakeUp;
    std::optional<CharacterVisit> visit_;
    Ref<GameCharacterController> she_;  // once she is dressed
    std::optional<FingerLimit> fingers_;
    IdlePoses poses_{3, 5};
    Wardrobe wardrobe_;  // what the other tabs show first
    AssetCategoryType curAssetCategory_ = AssetCategoryType::None;
    Ref<Object> clearObj_;
    std::shared_ptr<Material> sample_;  // of what the hint paints on her lids
    float untouched_ = 0;               // seconds without a finger
    bool isUITouched_ = false, isTouched_ = false, isFirst_ = true;
};

}  // namespace game
