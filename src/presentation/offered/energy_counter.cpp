#include "presentation/offered/energy_counter.h"

namespace framework {

static const Registered<EnergyCounterView> registered;

void EnergyCounterView::AddListeners() {
    energyChargeCompleteSignal->Add<&EnergyCounterView::Refresh>(this);
    energyConsumedCompleteSignal->Add<&EnergyCounterView::Refresh>(this);
}

void EnergyCounterView::OnEnabled() {
    if (!Registered()) return;
    Log::Info("{} - updates its display and restarts its counter", Tag());
    Refresh();
    StartRoutine(Count());
}

Routine EnergyCounterView::Count() {
    while (true) {
        if (timerCounter) timerCounter->text = energySystemService->IsEnergyFull() ? "Full" : energySystemService->TimeLeftUntilNextCharge();
        co_await Seconds{1};
    }
}

void EnergyCounterView::Refresh() {
    const bool full = energySystemService->IsEnergyFull(), empty = energySystemService->IsEnergyEmpty();
    const auto show = [](const std::vector<Ref<Object>>& list, bool shown) {
        for (const Ref<Object>& one : list)
            if (one) one->SetActive(shown);
    };
    show(emptyEnergyList, empty);
    show(fullEnergyList, full && !empty);
    show(partialEnergyList, !full && !empty);
    if (energyCounter) energyCounter->text = std::to_string(energySystemService->EnergyAmount());
    if (timerCounter && full) timerCounter->text = "Full";
}

}  // namespace framework
