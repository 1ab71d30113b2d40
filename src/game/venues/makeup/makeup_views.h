// The other buttons of the make-up venue: its tabs, the sponge that wipes make-up off, and what is worn instead of painted.
#pragma once

#include "game/core/game_data.h"
#include "game/core/scene_categories.h"
#include "game/dancers/makeup_controller.h"
#include "game/venues/dressup/dressup_views.h"

namespace game {

// The last thing in every list: dragged onto her face it wipes off what the list's products have painted.
class GameMakeupClearItemView : public GameView {
public:
    Ref<Object> curToolRayPos1, oldParent;  // its wet corner, and where it lies at rest
    static void Describe(auto& type) {
        FIELDS(type, curToolRayPos1, oldParent);
        METHODS(type, RemovePaintingImage);
    }
    void SetCurrentType(AssetCategoryType category) { assetCategoryTypeNew_ = category; }
    void RemovePaintingImage();

    void OnPointerDown(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;

private:
    void TryClear(Vector2 point);
    void PutBack();

    Inject<GameData> gameData{this};
    Inject<SceneCategories> categories{this};
    Inject<GameMakeupController> makeupController{this};
    Inject<GamePlayerDressController> dressController{this};

    AssetCategoryType assetCategoryTypeNew_ = AssetCategoryType::None;
    bool clearFinished_ = false;
    Ref<Object> dragParent_;
};

}  // namespace game
