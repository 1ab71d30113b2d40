// A sign on the screen that stays with a crew on the stage. Every crew may be chosen, so its badges stay hidden.
#pragma once

#include "presentation/sounds/sound_manager.h"
#include "presentation/views/game_view.h"

namespace game {

using namespace framework;

class CrewGroundControl : public GameView {
public:
    Ref<Object> mLockekObj, mGetFreeObj;  // the badges
    Vector2 offset{0};                    // from its crew, in units of the screen
    bool useAnimation = true, allowTouch = true;
    static void Describe(auto& type) { FIELDS(type, mLockekObj, mGetFreeObj, offset, useAnimation, allowTouch); }
    std::function<void()> refeshStateCallBack;  // whoever shows whether the crew may be chosen
    Ref<Object> flowTransform;                  // the crew
    std::string crewName;
    int crewIndex = 0;

    void Init() { InitLoackStatus(); }
    bool IsUnLocked() const { return unlocked_; }

    void OnLateUpdate() override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent&) override { pressed_ = false; }

protected:
    void AddListeners() override;

private:
    void InitLoackStatus();

    Inject<SoundManager> soundManager{this};
    bool unlocked_ = false, pressed_ = false;
};

}  // namespace game
