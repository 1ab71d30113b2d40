/*
 * Switches a row's two objects so that one shows its state, and reports clicks.
 */
#include "presentation/offered/toggle_lists.h"

#include "presentation/offered/button_clicks.h"

namespace framework {

static const Registered<GoToggle, GoToggleViewList, ToggleViewList> registered;

void GoToggle::OnCreated() {
    // Brings both objects in line with the described `isOn`.
    SetOn(isOn_);
    HearClicks(*this, [this] {
        SetOn(!isOn_);
        // Sent after the change, so listeners already see the new state.
        ToggleEvent.Dispatch(*this);
    });
}

void GoToggle::SetOn(bool on) {
    isOn_ = on;
    if (selected) selected->SetActive(on);
    if (unSelected) unSelected->SetActive(!on);
}

}  // namespace framework
