// A little game in the salon: a spray finds out who lives in her hair. Four taps, and they are gone.
#pragma once

#include "game/venues/salon/salon_tools.h"
#include "presentation/views/back_key_view.h"

namespace game {

class GameSalonCloseBugPanelView : public BackKeyView {
public:
    static void Describe(auto&) {}
    void OnPointerClick(PointerEvent&) override { KiwaSignals::HairSalonCloseBactrtiaPanleSignal.Dispatch(); }
    bool HandleBackButtonPress() override;

protected:
    void AddListeners() override { SubscribeToBackButtonEvent(); }
};

}  // namespace game
