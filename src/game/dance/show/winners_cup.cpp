#include "engine/animator.h"
#include "game/dance/show/show_popups.h"
#include "game/dance/stage/dance_troupe.h"

namespace game {

// The cup that she who leads holds up, as long as it is there: one of those that the show has won. Without any it stays away.
class WinnersCup : public GameView {
public:
    Ref<DanceTroupe> troupe;
    static void Describe(auto& type) { FIELDS(type, troupe); }

    void OnEnabled() override {
        const GameRecordData& player = recordStateModel->Data();
        const int total = gameData->styleScore + gameData->fitnessScore + gameData->danceScore;
        const Ref<SpriteRenderer> picture = object->Get<SpriteRenderer>();
        picture->sprite = nullptr;
        const Ref<GameCharacterController> she = troupe ? troupe->Dancer(0) : nullptr;
        if (!she || ShowFinalScorePopup::CupsFor(total, player.showCompleteTimes) == 0) return;
        picture->sprite = Sprite::Load(fmt::format("UI/cup-{}", player.League()));
        hand_ = she->mCharacterTrans->FindBelow("Bip001 L Fingers");
        she->ShowPompoms(false);
        she->selfAnimator->Play("prize");
    }
    void OnDisabled() override {
        if (const Ref<GameCharacterController> she = hand_ && troupe ? troupe->Dancer(0) : nullptr) she->ShowPompoms(true);
        hand_ = nullptr;
    }
    void OnLateUpdate() override {
        constexpr Vector3 Stem{0, 0.075f, 0.03f};  // her fist is round it
        if (hand_) object->SetWorldPosition(hand_->WorldPosition() + object->Rotation() * Stem);
    }

private:
    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
    Ref<Object> hand_;
};

static const Registered<WinnersCup> registered;

}  // namespace game
