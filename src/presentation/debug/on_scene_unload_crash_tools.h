// Leaves a mark for reports of crashes when its scene closes.
#pragma once

#include "platform/ads/publishing.h"
#include "presentation/views/game_view.h"

namespace framework {

class OnSceneUnloadCrashTools : public GameView {
public:
    void OnRegister() override;
    void OnDestroyed() override;

private:
    Inject<ICrashTools> crashTools{this};
    std::string scene_;
};

}  // namespace framework
