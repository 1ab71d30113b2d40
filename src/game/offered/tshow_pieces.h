// Pieces for pop-ups and scenes around a show that work by themselves wherever a template puts them.
#pragma once

#include "engine/clipplayer.h"
#include "engine/ease.h"
#include "engine/image.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/role_data.h"

namespace game {

// Brings the player's own dancer along for a last look.
class GameTShowFinalPopupsView : public GameView {
public:
    Ref<GameCharacterController> characterController;
    static void Describe(auto&) {}

protected:
    void OnRegister() override;

private:
    Inject<GamePlayerDressController> dressController{this};
};

// One of three faces.
class GameTShowRandomFace : public Component {
public:
    std::vector<std::shared_ptr<Sprite>> sprites;
    static void Describe(auto& type) { FIELDS(type, sprites); }
    void OnStart() override { object->Get<Image>()->sprite = sprites[Random::Int(0, 3)]; }
};

// A speech bubble that grows or slides in, also while the game is paused.
class GameTShowTalkPopupsView : public GameView {
public:
    bool isScale = false, isMove = false;
    Vector3 startScale{0}, endScale{1}, startMove{0}, endMove{0};
    float scaleTime = 1, moveTime = 1;
    Ease scaleType = static_cast<Ease>(35), moveType = Ease::OutBack;  // 35 is no curve and runs evenly
    Ref<Object> mainContest;                                           // what moves: "PopupContent", or all of it

    static void Describe(auto& type) {
        FIELDS(type, isScale, startScale, endScale, scaleTime, scaleType, isMove, startMove, endMove, moveTime, moveType);
    }
    void OnCreated() override;
    void OnStart() override;
};

// A dancer alone on a stage, dressed like the player's own: while A is held, she is asked for all her dances, one after another.
class GameTheatreSceneManager : public Component {
public:
    Ref<ClipPlayer> charaterAnimation;  // at her place; she comes to stand below
    std::vector<std::string> sequence{"02", "07", "10", "11", "12"};
    static void Describe(auto& type) { FIELDS(type, charaterAnimation, sequence); }
    void OnStart() override;
    void OnUpdate() override;

private:
    Routine PlayCharaterAnimation();
};

}  // namespace game
