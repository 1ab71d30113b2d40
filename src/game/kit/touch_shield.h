// Keeps all fingers off while something changes on the screen.
#pragma once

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

}  // namespace game
