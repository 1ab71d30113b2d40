// The player's energy: play costs some, and one unit comes back after each fixed time, by the server's clock. Nothing runs in
// the background: what is due is given when somebody asks how long it takes.
#pragma once

#include "core/runtime/server_time.h"
#include "data/models/currency_state.h"
#include "data/models/general_parameters.h"
#include "data/models/small_states.h"

namespace framework {

struct EnergyChargeCompleteSignal : Signal<> {};
struct EnergyConsumedCompleteSignal : Signal<> {};

class EnergySystemService : public Injectable, public Tracked {
public:
    void OnInjected() override { AdjustForShiftInServerTime(); }

    int MaxEnergy() const { return generalParameterConfigModel->GetInt("EnergySystemMaxCharge", 0); }
    int EnergyAmount();  // a new player begins with all of it
    bool IsEnergyEmpty() { return EnergyAmount() == 0; }
    bool IsEnergyFull() { return EnergyAmount() == MaxEnergy(); }
    bool IsEnergyPartial() { return !IsEnergyEmpty() && !IsEnergyFull(); }

    void ConsumeEnergy(int energyToConsume);  // all or nothing
    void ChargeEnergy(int energyToCharge, bool allowOvercharge);
    // Until the next unit, as "4:05" unless told otherwise.
    using Stringifier = std::function<std::string(int seconds)>;
    std::string TimeLeftUntilNextCharge(const Stringifier& timeLeftStringifer = {});

private:
    int MaxCooldownTimer() const;  // seconds
    int64_t CalcTimeSinceLastCharge() const;
    void AdjustForShiftInServerTime();

    Inject<CurrencyStateModel> currencyStateModel{this};
    Inject<EnergyStateModel> energyStateModel{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel{this};
    Inject<ServerTime> serverTime{this};
    Inject<EnergyChargeCompleteSignal> energyChargeCompleteSignal{this};
    Inject<EnergyConsumedCompleteSignal> energyConsumedCompleteSignal{this};
};

}  // namespace framework
