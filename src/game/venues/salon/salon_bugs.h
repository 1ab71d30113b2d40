// A little game in the salon: a spray finds out who lives in her hair. Four taps, and they are gone.
#pragma once

#include "game/venues/salon/salon_tools.h"
#include "presentation/kit/button_signals.h"
#include "presentation/views/back_key_view.h"

namespace game {

class GameSalonCloseBugPanelView : public BackKeyView {
public:
    bool _useAnimation = true;
    static void Describe(auto& type) { FIELDS(type, _useAnimation); }
    void OnPointerDown(PointerEvent&) override;
    void OnPointerUp(PointerEvent&) override;
    void OnPointerClick(PointerEvent&) override { KiwaSignals::HairSalonCloseBactrtiaPanleSignal.Dispatch(); }
    bool HandleBackButtonPress() override;

protected:
    void AddListeners() override { SubscribeToBackButtonEvent(); }

private:
    Inject<GameUITouchDownAnimationSignal> downSignal{this};
    Inject<GameUITouchUpAnimationSignal> upSignal{this};
};

}  // namespace game
