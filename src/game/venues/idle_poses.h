// The poses that she takes while nobody asks anything of her.
#pragma once

#include "engine/animator.h"
#include "engine/time.h"

namespace game {

using namespace engine;

// Every venue's state machine has some.
void TakePose(Animator& she, int pose);

// Now and then, while she stands there, one of so many: one chance in a few, none twice.
class IdlePoses {
public:
    IdlePoses(int oneOf, int poses) : oneOf_(oneOf), poses_(poses) {}
    void Try(Animator& she);
    // She does something that is worth seeing whole.
    void Wait(float seconds) { next_ = Time::Now() + seconds; }

private:
    int oneOf_, poses_;
    std::vector<bool> left_;
    float next_ = 0;
};

}  // namespace game
