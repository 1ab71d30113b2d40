// The shower head beside her: dragged over her face it rinses off foam and masks, and leaves her skin wet.
#pragma once

#include "engine/animator.h"
#include "engine/particles.h"
#include "engine/rays.h"
#include "engine/sound.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/role_data.h"
#include "game/venues/care_state.h"
#include "game/venues/spa/spa_setup.h"
#include "presentation/sounds/sound_manager.h"

namespace game {

class GameSpaNozzleItemView : public GameView {
public:
    float offSet = 0.011f;  // before the camera, while it is held
    Ref<Particles> waterParticle;
    std::shared_ptr<Texture> eraseMask, cleanserEraseCanvasMask, maskEraseCanvasMask;
    static void Describe(auto& type) { FIELDS(type, offSet, waterParticle, eraseMask, cleanserEraseCanvasMask, maskEraseCanvasMask); }

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    void OnPlateChanged(bool show, AssetCategoryType category);
    void OnCategoryOver(AssetCategoryType category);
    void OnMoved(Ref<Object> what, Vector3 finger);
    void Begin();
    void End();
    void FillPoints();
    void SetUpRinse();
    void Spray(Vector2 at);
    void Rinse(Vector2 spot);
    void WetSkin();
    void SetWet(float alpha);
    bool IsOver() const { return std::ranges::find(careState->listSpaOverCategory, curCategoryType_) != careState->listSpaOverCategory.end(); }
    void Play(std::string_view state) const;

    Inject<RoleData> roles{this};
    Inject<CareState> careState{this};
    Inject<GameMakeupController> makeupController{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<SpaCleanMainPaintSignal> cleanSignal{this};

    AssetCategoryType curCategoryType_ = AssetCategoryType::None;  // what is washed off
    Vector2 lastPoint_{0};
    std::shared_ptr<Material> waterMat_;
    bool isCategoryFinished_ = false;
};

}  // namespace game
