#include "game/dance/show/show_popups.h"
#include "game/dance/stage/dance_troupe.h"
#include "game/dancers/in_hand.h"
#include "game/dancers/living_face.h"

namespace game {

// The cup that she who leads holds up, as long as it is there: one of those that the show has won. Without any it stays away.
class WinnersCup : public GameView {
public:
    Ref<DanceTroupe> troupe;
    Ref<Object> rays;  // on the wall: from wherever one looks, they burst out behind the cup
    static void Describe(auto& type) { FIELDS(type, troupe, rays); }

    void OnEnabled() override {
        const GameRecordData& player = recordStateModel->Data();
        const int total = gameData->styleScore + gameData->fitnessScore + gameData->danceScore;
        const Ref<SpriteRenderer> picture = object->Get<SpriteRenderer>();
        picture->sprite = nullptr;
        const Ref<GameCharacterController> she = troupe ? troupe->Dancer(0) : nullptr;
        const bool won = she && ShowFinalScorePopup::CupsFor(total, player.showCompleteTimes) > 0;
        object->Child("Glow")->SetActive(won);
        if (!won) return;
        picture->sprite = Sprite::Load(fmt::format("UI/cup-{}", player.League()));
        object->Get<InHand>()->Take(*she->mCharacterTrans, "R");
        ShowPompoms(false);
        she->selfAnimator->Play("prize");
    }
    void OnLateUpdate() override {
        if (!object->Get<SpriteRenderer>()->sprite) return;
        const Ref<Camera> camera = Camera::Main();
        const Vector3 eye = camera->object->WorldPosition(), cup = object->WorldPosition();
        rays->SetWorldPosition(glm::mix(eye, cup, (rays->WorldPosition().z - eye.z) / (cup.z - eye.z)));
        Show(Vector2(camera->ToScreen(cup)));
    }
    void OnDisabled() override {
        Show(std::nullopt);
        ShowPompoms(true);
    }

private:
    // Who hugs has her hands free.
    void ShowPompoms(bool show) const {
        for (int i = 0; troupe && i < DanceTroupe::Size; ++i)
            if (const Ref<GameCharacterController> who = troupe->Dancer(i)) who->ShowPompoms(show);
    }
    // Her friends can't take their eyes off it, however far they turn. She who leads only glances at it, and laughs at whoever plays.
    void Show(std::optional<Vector2> place) const {
        for (int i = 0; troupe && i < DanceTroupe::Size; ++i) {
            const Ref<GameCharacterController> who = troupe->Dancer(i);
            if (!who) continue;
            LivingFace& face = *who->mCharacterTrans->Get<LivingFace>();
            (i == 0 ? face.glances : face.regards) = place;
            face.talks = i > 0 && place;
        }
    }

    Inject<GameData> gameData{this};
    Inject<GameRecordStateModel> recordStateModel{this};
};

static const Registered<WinnersCup> registered;

}  // namespace game
