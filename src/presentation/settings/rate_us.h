// Asks the player what she thinks of the game; whatever she answers is remembered.
#pragma once

#include "data/models/small_states.h"
#include "engine/button.h"
#include "kernel/services/modality.h"
#include "platform/ravix/rate_us_service.h"
#include "presentation/views/game_view.h"

namespace framework {

class RateUsView : public MainView {
public:
    Ref<Toggle> NeverShowToggle;
    static void Describe(auto& type) {
        FIELDS(type, NeverShowToggle);
        METHODS(type, Close, Later, Rate);
    }
    void OnStart() override;
    void Close() { Answer(RateUsDialogResult::Close, Never()); }
    void Later() { Answer(RateUsDialogResult::Later, Never()); }
    void Rate() { Answer(RateUsDialogResult::Rate, true); }

private:
    bool Never() const { return NeverShowToggle && NeverShowToggle->IsOn(); }
    void Answer(RateUsDialogResult result, bool never) { rateUsService->DialogResultEvent(result, never, false); }

    Inject<IRateUsService> rateUsService{this};
    Inject<RateUsStateModel> rateUsModel{this};
};

// For contexts that ask her: no signal of the framework runs it.
class ShowRateUsCommand : public Command {
public:
    void Execute() override;

private:
    Inject<IModalityManager> modalityManager{this};
    Inject<IRateUsService> rateUsService{this};
};

}  // namespace framework
