// Keeps her alive while she waits: with the phone in her hand she strikes a pose now and then.
#pragma once

#include "core/framework.h"
#include "engine/animator.h"

namespace game {

using namespace framework;

class RandomControlControl : public Component {
public:
    Ref<Animator> mAnimator;  // hers; by default that of her object
    static void Describe(auto& type) { FIELDS(type, mAnimator); }

    bool CanRandomAnim() const { return poses_; }
    void SetCanRandomAnim(bool can);  // takes out the phone, or puts it away
    void ShowPose();
    void ClickAnim() { currentTime_ = 0; }
    Ref<Animator> PhoneAnim();

    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;

private:
    Routine Playidle();
    void RandomWave();
    void Both(std::string_view set, std::string_view reset);

    Ref<Object> phone_;
    float currentTime_ = 0, randomTime_ = 0;
    bool poses_ = false;
};

}  // namespace game
