// How much energy the player has, and when more comes.
#pragma once

#include "engine/text.h"
#include "presentation/views/game_view.h"
#include "server/liveops/energy_system_service.h"

namespace framework {

// Stops all of its routines when disabled, so a countdown that ran in one does not go on while the
// view is off and has to be started again on the next enabling.
class EnergyCounterView : public MainView {
public:
    // Three separate lists, so that an object may stand in more than one.
    std::vector<Ref<Object>> partialEnergyList, fullEnergyList, emptyEnergyList;  // what is shown when
    Ref<Text> energyCounter, timerCounter;

    static void Describe(auto& type) { FIELDS(type, partialEnergyList, fullEnergyList, emptyEnergyList, energyCounter, timerCounter); }
    void Refresh();
    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(); }

protected:
    void AddListeners() override;

private:
    Routine Count();
    Inject<EnergySystemService> energySystemService{this};
    Inject<EnergyChargeCompleteSignal> energyChargeCompleteSignal{this};
    Inject<EnergyConsumedCompleteSignal> energyConsumedCompleteSignal{this};
};

}  // namespace framework
