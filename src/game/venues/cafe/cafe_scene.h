// The café: she stands behind her table and is hungry. What the player drags to her mouth she eats, and pays with coins. After
// five dishes she dances for joy; when the bar is full she has had enough.
//
// What she does is told by her animator: code sets a wish and waits until its state has come and gone.
#pragma once

#include "engine/particles.h"
#include "game/dancers/character_visit.h"
#include "game/kit/scene_buttons.h"
#include "game/venues/cafe/dish.h"
#include "game/venues/value_bar.h"

namespace game {

class GameRestaurantSceneManager : public GameView {
public:
    std::shared_ptr<Controller> targetAnimatorController;
    Ref<GameLoadLevelButtonView> NextButton, BubbleObj;
    std::shared_ptr<Sprite> photoSprite;
    Ref<Object> Dishes;                  // as far apart as the screen is wide
    std::vector<Ref<Particles>> Hearts;  // beside her face, when it is good
    Ref<Object> shown;                   // the hand that brings her a dish, to show how

    static void Describe(auto& type) {
        FIELDS(type, targetAnimatorController, NextButton, BubbleObj, photoSprite, Dishes, Hearts, shown);
        METHODS(type, ChangeNextSceneId);
    }
    // The next button was pressed: from now on it leads where the scene says.
    void ChangeNextSceneId();
    void OnStart() override;
    void OnUpdate() override;
    int Eaten() const { return itemCompleteCount_; }

protected:
    void OnRegister() override;
    void OnUnRegister() override;

private:
    Routine InitCharacter();
    void PlayAni(GameRestaurantItemId item);
    Routine Eat(Ref<GameRestaurantDragItemView> dish);
    Routine Celebrate();
    Routine Idle();
    void StopIdle();
    bool IsFull() const;
    void OnHeld(GameRestaurantItemId, bool held) { isHeld_ = held; }
    bool IsServed() const { return isHeld_ || (shown && shown->Scale().x > 0); }
    void OnBarFull(GameSceneID);
    void OnReward();
    int Award() const;
    std::string VoiceNow() const;

    Inject<RestaurantPlayAniSignal> mRestaurantPlayAniSignal{this};
    Inject<IsRestaurantCanDragSignal> mIsCanDragSignal{this};
    Inject<RestaurantTipSignal> mRestaurantTipSignal{this};
    Inject<GiftGoldMoveFinishSignal> giftGoldMoveFinishSignal{this};
    Inject<GameRequestGiftSignal> gameRequestGiftSignal{this};
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> gameRecord{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<SoundManager> soundManager{this};

    std::optional<CharacterVisit> visit_;
    Ref<Animator> animator_;
    AssetPointer cutlery_;       // in her fists while she waits for a dish
    std::string begun_, voice_;  // the state whose beginning was heard, and how
    size_t said_ = 0;
    int itemCompleteCount_ = 0;
    bool isPlaying_ = false, isHeld_ = false;
};

}  // namespace game
