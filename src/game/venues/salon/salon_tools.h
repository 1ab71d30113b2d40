// The tools of the hair salon. A finger carries each over her hair, where it works from frame to frame: foam grows, water washes it
// away, warm air dries the drops, colour soaks in, a comb makes a new style. Let go, it lies down where it lay.
//
// What a tool has done the salon hears by signals. What some of them must know of each other stands in texts of the scene.
#pragma once

#include "engine/particles.h"
#include "game/core/game_data.h"
#include "game/dancers/character_factory.h"
#include "game/dancers/hair_data.h"

namespace game {

class SalonTool : public GameView {
public:
    void OnPointerDown(PointerEvent& event) override;

protected:
    void OnRegister() override;
    virtual Ref<Object> Carried() const { return object; }
    void Follow(const PointerEvent& event);
    // She stands still as long as it works on her.
    void StandStill(bool still) { KiwaSignals::HairSalonPlayIdleAniSignal.Dispatch(!still); }
    void HideHand() { gameData->hideFeedTipHandSignal.Dispatch(1); }
    // Laid down too early: a hand shows where there is still something to do.
    void ShowWayTo(const Object& place);

    Inject<GameData> gameData{this};
    Inject<SoundManager> soundManager{this};
    Vector3 initPosition_{0};
    bool isCanDrag_ = true;
};

// One that is carried itself, tilted and a little larger.
class SalonBottle : public SalonTool {
public:
    static void Describe(auto&) {}

protected:
    static constexpr float Held = 1.2f;
    void Lift(Vector3 angles = {0, 0, 30});
    void PutBack(Vector3 angles = {0, 0, 0});
    void Enlarge(float scale) { object->SetScale({scale, scale, object->Scale().z}); }
};

// Where a tool meets her hair: one field for most styles, a larger one for long hair.
struct HairFields {
    Ref<Object> mCollider, CompleteCollier;

protected:
    void ShowField(bool show) const;
    void ChooseField() const;
    bool IsHair(Vector3 place) const;
};

}  // namespace game
