// The café: she stands behind her table and is hungry. What the player drags to her mouth she eats, and pays with coins. After
// five dishes she dances for joy; when the bar is full she has had enough.
//
// What she does is told by her animator: code sets a wish and waits until its state has come and gone.
#pragma once

#include "engine/clipplayer.h"
#include "engine/sound.h"
#include "game/dancers/character_factory.h"
#include "game/kit/scene_buttons.h"
#include "game/venues/cafe/cafe_views.h"
#include "game/venues/character_visit.h"

namespace game {

class GameRestaurantSceneManager : public GameView {
public:
    std::vector<Ref<ClipPlayer>> itemAnims, forkAnims;  // the dishes in their order; the forks of cake and salad
    std::shared_ptr<Controller> targetAnimatorController;
    Ref<GameLoadLevelButtonView> NextButton, BubbleObj;
    std::shared_ptr<Sprite> photoSprite;

    static void Describe(auto& type) {
        FIELDS(type, itemAnims, forkAnims, targetAnimatorController, NextButton, BubbleObj, photoSprite);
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
    Routine Eat(GameRestaurantItemId item);
    Routine Celebrate();
    void StartIdle();
    void StopIdle();
    Routine Idle();
    Routine StopLooking();
    bool IsFull() const;
    void OnBarFull(GameSceneID);
    void OnReward();
    int Award() const;
    bool Is(std::string_view state) const { return animator_->IsIn(state); }

    Inject<RestaurantPlayAniSignal> mRestaurantPlayAniSignal{this};
    Inject<IsRestaurantCanDragSignal> mIsCanDragSignal{this};
    Inject<GiftGoldMoveFinishSignal> giftGoldMoveFinishSignal{this};
    Inject<GameRequestGiftSignal> gameRequestGiftSignal{this};
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> gameRecord{this};
    Inject<GamePlayerDressController> dressController{this};
    Inject<SoundManager> soundManager{this};

    Ref<Animator> animator_;
    std::optional<CharacterVisit> visit_;
    Ref<SoundSource> audioSource_;
    std::string spoken_;  // the state whose beginning was heard
    int itemCompleteCount_ = 0;
    bool isPlaying_ = false, isPlaingIdle_ = true;
};

}  // namespace game
