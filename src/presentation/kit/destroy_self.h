// Lets a button, a clip or a timer take an object down.
#pragma once

#include "core/framework.h"
#include "presentation/views/game_view.h"

namespace framework {

class DestroySelf : public Component {
public:
    static void Describe(auto& type) { METHODS(type, KillPopup); }
    void KillPopup() { object->Destroy(); }
};

// Ends after some time, with its sound.
class AutoDestroySelfTool : public GameView {
public:
    float lifeTime = 1;
    static void Describe(auto& type) { FIELDS(type, lifeTime); }
    void OnUpdate() override;

protected:
    void OnRegister() override;

private:
    float end_ = 0;
};

}  // namespace framework
