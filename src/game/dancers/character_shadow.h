// A soft shadow that stays on the floor below a dancer's hips, however high she jumps, and a small one below each foot, which
// fades when she lifts it.
#pragma once

#include "engine/polished_floor.h"
#include "game/core/game_data.h"
#include "game/dancers/dressed_character.h"

namespace game {

class GamePlayerShadowController : public GameView {
public:
    std::string selfCharacterName;
    std::string shadowTemplate = "ModelTemplates/doll_yinying";
    Vector3 offsetPos{0, 0.001f, 0}, scale{6};
    Ref<Object> shadowTrans, shadowFlowTrans;  // the shadow and the bone that it follows

    void OnLateUpdate() override;
    Color Dye(Color color);  // for a floor on which ink would look dirty; gives the one that it had

protected:
    void OnRegister() override;
    void AddListeners() override {
        initCharacterSignal->Add<&GamePlayerShadowController::InitCharacter>(this);
        gameData->changedClothSignal.Add<&GamePlayerShadowController::OnChangedCloth>(this);
    }

private:
    void InitCharacter(const KiwaCharacterData& data) {
        if (data.targetBoneTrans == object) selfCharacterName = data.targetPersonName;
    }
    void OnChangedCloth() { hasChanged_ = true; }
    Inject<InitCharacterSignal> initCharacterSignal{this};
    Inject<GameData> gameData{this};
    Ref<engine::FloorReflection> mirrored_;
    Ref<SpriteRenderer> below_;  // her hips
    bool hasChanged_ = true;
    struct Step {
        Ref<SpriteRenderer> shadow;
        Ref<Object> toe, knee;  // above it
        Vector3 size;
    };
    std::vector<Step> steps_;
};

}  // namespace game
