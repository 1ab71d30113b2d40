// The phone in her hand on the hub: it grows when she takes it out and is gone when she has put it away. Goes with the states of
// its animator, see Controllers/Phone.
#include "engine/animator.h"

namespace game {

using namespace engine;

class GameMainScenePhoneControl : public StateHook {
public:
    void OnEnter(Animator& animator, std::string_view) override {
        Object& hand = *animator.object->Parent();
        hand.SetPosition({0, 0, 0});
        hand.SetAngles({0, 0, 0});
    }
    void OnUpdate(Animator& animator, std::string_view state) override {
        Object& hand = *animator.object->Parent();
        if (state == "com_standby_in" && animator.NormalizedTime() > 0.2f && hand.Scale() == Vector3(0)) hand.SetScale(1);
        if (state == "com_standby_out" && animator.NormalizedTime() > 0.5f && hand.Scale() == Vector3(1)) hand.SetScale(0);
    }
};

static const StateHook::Known<GameMainScenePhoneControl> gameMainScenePhoneControl;

}  // namespace game
