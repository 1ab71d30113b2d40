// What lives on the map of the town and looks after itself: stars that fly to the counter, badges on what is new, pictures that
// run, heads and little films.
#pragma once

#include "engine/animator.h"
#include "engine/clipplayer.h"
#include "engine/image.h"
#include "game/dancers/role_data.h"
#include "game/hub/map/map_scene.h"

namespace game {

// Flies to the counter as soon as its object is shown.
class GameMapStarMove : public GameView {
public:
    Ref<Object> targetPos;
    GameSceneID sceneId = GameSceneID::None;
    static void Describe(auto& type) { FIELDS(type, targetPos, sceneId); }
    void OnStart() override;

private:
    Routine FlyStar();
    Inject<MapStarFlyFinishSignal> starFinish{this};
    Inject<SoundManager> soundManager{this};
};

// A house of the town on its plot: a part of the screen's width, how far above its middle, and how high the house is. A tablet has another one.
class MapHouse : public GameView {
public:
    Vector3 plot{0.5f, 0, 200}, onNarrow{0.5f, 0, 150};
    static void Describe(auto& type) { FIELDS(type, plot, onNarrow); }
    void OnStart() override;
    void ChangePlaces(MapHouse& other);
    static float RoomOn(const Canvas& canvas);  // how large all that stands in the town can be, from 0.8 to 1

private:
    void Stand();
};

// "New" on a button, until the player has been there: the flag of the record with that name.
class MapNewButtonControl : public GameView {
public:
    std::string TargetKey;
    Ref<Object> TargetObj, TargetHandObj;
    static void Describe(auto& type) { FIELDS(type, TargetKey, TargetObj, TargetHandObj); }
    void OnPointerClick(PointerEvent& event) override;

protected:
    void OnRegister() override;
    void AddListeners() override { gameData->updateNewFlagUISignal.Add<&MapNewButtonControl::UpdateUIStatus>(this); }

private:
    void UpdateUIStatus();
    Inject<GameRecordStateModel> recordStateModel{this};
    Inject<GameData> gameData{this};
};

// The badge itself; it breathes.
class MapNewButton : public GameView {
public:
    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(); }

private:
    Routine NewBtnAni();
};

// The daily gift is announced elsewhere: its countdown is out of sight.
class MapDailyTimer : public GameView {
public:
    std::vector<Ref<Object>> trans;
    static void Describe(auto& type) { FIELDS(type, trans); }
    void OnStart() override;

private:
    Inject<GameMainController> mainCtrl{this};
};

// Pictures on things that run upwards, on two things in turns, or sideways. `speed` is the seconds of one round.
class MapHauteUVAnimation : public Component {
public:
    Ref<Renderer> MeshFirst, MeshSecond;
    float speed = 3, offsetY = 0;
    bool isPlayMeshFirst = true;
    static void Describe(auto& type) { FIELDS(type, MeshFirst, MeshSecond, speed); }
    void OnUpdate() override;
};

class MapSpaUVAnimation : public Component {
public:
    Ref<Renderer> spaMeshRenderer;
    float speed = -5, offsetX = 0;
    static void Describe(auto& type) { FIELDS(type, spaMeshRenderer, speed); }
    void OnUpdate() override;
};

struct RoleHeadData {
    GameCharacterTypes roleType = GameCharacterTypes::None;
    std::shared_ptr<Sprite> sprite;
    static void Describe(auto& type) { FIELDS(type, roleType, sprite); }
};

// The head of the role that is played.
class GameMapCharacterChooseView : public GameView {
public:
    std::vector<RoleHeadData> roleDatas;
    static void Describe(auto& type) { FIELDS(type, roleDatas); }
    void OnStart() override;

private:
    Inject<RoleData> roles{this};
};

// A little film of numbered pictures.
class GameMapSpriteChangeView : public GameView {
public:
    std::string mPrefix;
    int initIndex = 0, maxIndex = 0, framesPerSecond = 0;
    bool mSnap = true;    // as large as each picture
    Ref<ClipPlayer> ani;  // plays once, so many seconds after the first change
    float time = 0;
    static void Describe(auto& type) { FIELDS(type, mPrefix, initIndex, maxIndex, framesPerSecond, mSnap, ani, time); }
    void OnEnabled() override { ResetList(); }
    void OnUpdate() override;

private:
    void ResetList();
    Routine PlayAnimation();

    std::vector<std::shared_ptr<Sprite>> pictures_;
    float passed_ = 0;
    size_t current_ = 0;
    bool started_ = false;
};

}  // namespace game
