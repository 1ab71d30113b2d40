// A view that answers the phone's back key from the moment when it subscribes.
#pragma once

#include "platform/phone/back_button.h"
#include "presentation/views/game_view.h"

namespace framework {

class BackKeyView : public GameView, public IBackButtonListener {
public:
    void SubscribeToBackButtonEvent() override { backButtonService->AddListener(this); }
    void UnSubscribeFromBackButtonEvent() override {
        if (backButtonService) backButtonService->RemoveListener(this);
    }

private:
    Inject<IBackButtonService> backButtonService{this};
};

}  // namespace framework
