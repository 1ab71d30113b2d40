#include "game/venues/carry_tip.h"

#include "engine/canvas.h"
#include "engine/time.h"
#include "engine/touch.h"
#include "game/venues/tip_hand.h"

namespace game {

static const Registered<CarryTip> registered;

void CarryTip::OnStart() {
    GameView::OnStart();
    next_ = Time::Now() + 3;
}

bool CarryTip::IsAtGoal(Vector2 finger) const {
    const std::optional<Vector2> place = Canvas::PointOn(*goal, finger);
    return place && glm::length(*place) < 200;
}

void CarryTip::OnUpdate() {
    const int hand = object->Get<FeedTipHandView>()->selfIndex;
    for (const Touch& touch : Touches::Now()) {
        gameData->hideFeedTipHandSignal.Dispatch(hand);
        next_ = Time::Now() + 0.6f;
        if (IsAtGoal(touch.position) && !IsAtGoal(touch.start)) return object->Destroy();
    }
    if (Time::Now() < next_) return;
    // First up, then aside: straight on it would lie on her face.
    const Vector3 from = tool->WorldPosition(), way = goal->ToWorld({0, -below, 0}) - from;
    gameData->showFeedTipHandSignal.Dispatch(hand, false, {from, from + way * Vector3(0.2f, 0.6f, 1), from + way * Vector3(0.55f, 1, 1), from + way});
    next_ = Time::Now() + 8;
}

// Its picture comes out from behind the tool, which goes meanwhile, or takes its place as soon as the hand moves: there is only one.
void CarryTip::OnLateUpdate() {
    const Ref<Object> hand = object->Child("Hand"), ground = object->Parent(), carried = hand->Child("Tool");
    const float way = glm::distance(ground->FromWorld(hand->WorldPosition()), ground->FromWorld(tool->WorldPosition()));
    const float out = object->Scale().x == 0 ? 0 : lifts ? static_cast<float>(way > 2) : glm::smoothstep(70.f, 120.f, way);
    carried->SetScale(out);
    tool->GetOrAdd<CanvasGroup>()->alpha = 1 - out;
    if (!lifts) return;
    const float stood = tool->Size().x * tool->WorldScale().x / (carried->Size().x * ground->WorldScale().x);
    hand->SetScale(glm::mix(stood, 1.f, glm::smoothstep(0.f, 200.f, way)));
}

}  // namespace game
