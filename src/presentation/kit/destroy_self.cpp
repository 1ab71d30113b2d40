// Lets a button, a clip or a timer take an object down.
#include "engine/time.h"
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
    void OnUpdate() override {
        if (Time::Now() >= end_) object->Destroy();
    }

protected:
    void OnRegister() override {
        GameView::OnRegister();
        end_ = Time::Now() + lifeTime;
    }

private:
    float end_ = 0;
};

static const Registered<DestroySelf, AutoDestroySelfTool> registered;

}  // namespace framework
