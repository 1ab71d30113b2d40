// Lets a button, a clip or a timer take an object down.
#pragma once

#include "core/framework.h"
#include "presentation/views/game_view.h"

namespace framework {

class DestroySelf : public Component {
public:
    static void Describe(auto& type) { type.template Method<&DestroySelf::KillPopup>("KillPopup"); }
    void KillPopup() { object->Destroy(); }
};

// Ends after some time, with its sound.
class AutoDestroySelfTool : public GameView {
public:
    float lifeTime = 1;
    static void Describe(auto& type) { type.Field("lifeTime", &AutoDestroySelfTool::lifeTime); }
    void OnUpdate() override;

protected:
    void OnRegister() override;

private:
    float end_ = 0;
};

}  // namespace framework
