#include "presentation/kit/destroy_self.h"

#include "engine/time.h"
#include "presentation/views/game_view.h"

namespace framework {

static const Registered<DestroySelf, AutoDestroySelfTool> registered;

void AutoDestroySelfTool::OnRegister() {
    GameView::OnRegister();
    end_ = Time::Now() + lifeTime;
}

void AutoDestroySelfTool::OnUpdate() {
    if (Time::Now() >= end_) object->Destroy();
}

}  // namespace framework
