#include "game/venues/idle_poses.h"

#include "engine/engine.h"
#include "engine/time.h"

namespace game {

void TakePose(Animator& she, int pose) {
    she.SetFloat("Blend", static_cast<float>(pose));
    she.Play("Blend Tree");
}

void IdlePoses::Try(Animator& she) {
    const float time = she.NormalizedTime();
    if (!she.IsIn("Idle") || Time::Now() <= next_ || time - std::floor(time) >= 0.1f) return;
    next_ = Time::Now() + 2;
    if (left_.empty()) {
        left_.assign(static_cast<size_t>(oneOf_), false);
        left_.back() = true;
    }
    const auto drawn = left_.begin() + Random::Int(0, static_cast<int>(left_.size()));
    const bool poses = *drawn;
    left_.erase(drawn);
    if (!poses) return;
    TakePose(she, Random::Int(0, poses_));
}

}  // namespace game
