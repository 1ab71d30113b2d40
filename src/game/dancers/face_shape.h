// Gives a dancer the face, the skin and the figure that the player designed: shapes of the meshes that she wears, and colours
// of their materials.
#pragma once

#include "game/core/game_data.h"
#include "game/dancers/dressed_character.h"
#include "game/dancers/role_data.h"

namespace game {

class GameMorphController : public GameView {
public:
    int maxFatLevel = 5;
    float minFatValue = 0, maxFatValue = 100;

    static void Describe(auto& type) { FIELDS(type, maxFatLevel, minFatValue, maxFatValue); }
    void SetMorphValue(DesignFaceStep step, int index);

protected:
    void AddListeners() override;

private:
    Inject<RoleData> roles{this};
    void ShapeAll(Ref<Object> body);
    void ShapeOne(Ref<Object> body, DesignFaceStep step, int index);
    void ShapeNewItem(Ref<Object> body, AssetCategoryType category);

    AssetPointer Worn(AssetCategoryType category) const;
    void OneOfSix(AssetCategoryType category, int first, int index) const;
    void SetFat(int level) const;

    Inject<GameData> gameData{this};
};

}  // namespace game
