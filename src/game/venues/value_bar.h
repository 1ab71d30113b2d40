// A second kind of score bar, for venues whose coins report to the game's own context: it counts up one by one, what it shows
// lasts for the whole run, and a full one asks for the venue's star.
#pragma once

#include <deque>

#include "engine/clipplayer.h"
#include "engine/events.h"
#include "engine/image.h"
#include "engine/text.h"
#include "game/core/scene_ids.h"
#include "game/kit/gift.h"
#include "game/kit/main_controller.h"
#include "game/platform/plugin_manager.h"

namespace game {

struct GoldMoveFinishSignal : Signal<int> {};           // a coin of this worth has arrived
struct ProgressBarScoreSignal : Signal<int> {};         // the bar's value after each coin
struct GameRequestGiftSignal : Signal<GameSceneID> {};  // this venue's bar is full

class GameAddValueView : public GameView {
public:
    static constexpr int maxValue = 100;
    Ref<ClipPlayer> starAnima;
    Ref<Image> BarImage;
    GameSceneID sceneId = GameSceneID::None;  // whose value it shows
    Ref<Text> scoreText;
    Ref<Object> Effect;  // of a full bar

    static void Describe(auto& type) { FIELDS(type, starAnima, BarImage, sceneId, scoreText, Effect); }
    void AddValue(int value);
    // Drags that begin on the bar are not meant for the scene.
    void OnDragBegin(PointerEvent&) override {}
    void OnDrag(PointerEvent&) override {}
    void OnDragEnd(PointerEvent&) override {}

protected:
    void OnRegister() override;
    void AddListeners() override { mGoldMoveFinishSignal->Add<&GameAddValueView::AddValue>(this); }

private:
    Routine Count();
    Routine CountUp(int more);
    Routine ShowEffect();
    void Show(float value);
    void Full();

    Inject<GameData> gameData{this};
    Inject<GoldMoveFinishSignal> mGoldMoveFinishSignal{this};
    Inject<GameRequestGiftSignal> gameRequestGiftSignal{this};
    Inject<GameRecordStateModel> gameRecordStateModel{this};
    Inject<GiftGoldMoveFinishSignal> giftGoldMoveFinishSignal{this};
    Inject<GamePluginManager> pluginManager{this};
    Inject<GameMainController> mainController{this};
    Inject<ProgressBarScoreSignal> progressbarScore{this};

    std::deque<int> scoreList_;
    bool isAddValue_ = false;
};

// Answers a full bar with the star's pop-up, once.
class GameShowGift : public GameView {
public:
    void OnStart() override;
    void OnUpdate() override;  // testers press W
    void ShowGift(GameSceneID scene);

protected:
    void AddListeners() override { gameRequestGiftSignal->Add<&GameShowGift::ShowGift>(this); }

private:
    Inject<GameRequestGiftSignal> gameRequestGiftSignal{this};
    Inject<GameData> gameData{this};
    Inject<GameMainController> mainController{this};
};

}  // namespace game
