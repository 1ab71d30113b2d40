// Who may touch the screen: nobody while something changes there, or only one finger.
#pragma once

#include "engine/touch.h"
#include "game/kit/main_controller.h"

namespace game {

// Nothing can be touched as long as it lives.
class TouchShield {
public:
    explicit TouchShield(Ref<GameMainController> controller) : controller_(controller) { controller_->SetTouchEnable(false); }
    TouchShield(const TouchShield&) = delete;
    ~TouchShield() {
        if (controller_) controller_->SetTouchEnable(true);
    }

private:
    Ref<GameMainController> controller_;
};

// One finger or many, as long as it lives.
class FingerLimit {
public:
    explicit FingerLimit(bool many) : former_(Touches::MultiTouch()) { Touches::SetMultiTouch(many); }
    FingerLimit(const FingerLimit&) = delete;
    ~FingerLimit() { Touches::SetMultiTouch(former_); }

private:
    bool former_;
};

}  // namespace game
