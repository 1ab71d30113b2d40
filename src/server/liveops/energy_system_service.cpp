#include "server/liveops/energy_system_service.h"

#include <limits>

#include "core/context/main_context.h"
#include "core/runtime/rx_prefs.h"

namespace framework {

namespace {

const BindingGroup binding{
    [](MainContext& context) { context.Share<EnergyChargeCompleteSignal, EnergyConsumedCompleteSignal, EnergySystemService>(); }};

constexpr int64_t Year = 31'536'000;
constexpr int FiveMinutes = 300;

void Say(const std::string& text) { Log::Info("{}: {}", StringLoggingExtensions::Colored("EnergySystemService", Colors::green), text); }

}  // namespace

int EnergySystemService::MaxCooldownTimer() const {
    return StringExtensions::ToInt(generalParameterConfigModel->GetString("EnergySystemRechargeTime", "300")).value_or(FiveMinutes);
}

int64_t EnergySystemService::CalcTimeSinceLastCharge() const {
    return (serverTime->GetLocalTime() - ServerTime::ToLocal(energyStateModel->LastChargeTime())).count();
}

int EnergySystemService::EnergyAmount() {
    if (!currencyStateModel->GetCurrency(CurrenciesType::energy)) {
        currencyStateModel->IncreaseCurrency(CurrenciesType::energy, MaxEnergy());
        energyChargeCompleteSignal->Dispatch();
    }
    return currencyStateModel->GetCurrencyAmount(CurrenciesType::energy);
}

void EnergySystemService::ConsumeEnergy(int energyToConsume) {
    if (currencyStateModel->GetCurrencyAmount(CurrenciesType::energy) < energyToConsume) return;
    currencyStateModel->DecreaseCurrency(CurrenciesType::energy, energyToConsume);
    Say(fmt::format("Consuming energy by {}", energyToConsume));
    energyConsumedCompleteSignal->Dispatch();
}

void EnergySystemService::ChargeEnergy(int energyToCharge, bool allowOvercharge) {
    if (IsEnergyFull()) return Say("Energy full - skipping charge");
    const int missing = MaxEnergy() - currencyStateModel->GetCurrencyAmount(CurrenciesType::energy);
    const int charge = std::max(0, allowOvercharge ? energyToCharge : std::min(energyToCharge, missing));
    energyStateModel->SetLastChargeTime(serverTime->GetLocalTime().ToString());
    if (!RXPrefs::HasKey("firstTimer")) {
        RXPrefs::SetValue("firstTimer", 1);
        return Say("First time run - skipping charge");
    }
    Say(fmt::format("Charging energy by {}", charge));
    currencyStateModel->IncreaseCurrency(CurrenciesType::energy, charge);
    energyChargeCompleteSignal->Dispatch();
}

std::string EnergySystemService::TimeLeftUntilNextCharge(const Stringifier& timeLeftStringifer) {
    AdjustForShiftInServerTime();
    const int period = MaxCooldownTimer();
    int64_t elapsed = CalcTimeSinceLastCharge();
    if (elapsed < 0) {  // the clock went back
        Say(fmt::format("TimeLeftUntilNextCharge - possible time manipulation, time since last charge : {}", elapsed % 60));
        energyStateModel->SetLastChargeTime(serverTime->GetLocalTime().ToString());
        elapsed = 0;
    }
    if (elapsed > period && !IsEnergyFull()) {
        ChargeEnergy(static_cast<int>(period == 0 ? 0 : std::min<int64_t>(elapsed / period, std::numeric_limits<int>::max())), false);
        elapsed = CalcTimeSinceLastCharge();
    }
    int64_t left = period - elapsed;
    if (left < 0) {
        Say(fmt::format("TimeLeftUntilNextCharge ERROR : {}", elapsed % 60));
        left = FiveMinutes;
    }
    if (timeLeftStringifer) return timeLeftStringifer(static_cast<int>(left));
    return fmt::format("{}:{:02}", left / 60, left % 60);
}

// After a jump of the clock by more than a year only the time up to the last pause of the game counts.
void EnergySystemService::AdjustForShiftInServerTime() {
    if (CalcTimeSinceLastCharge() <= Year) return;
    Say("AdjustForShiftInServerTime - shift in time since last charge");
    const std::string lastCharge = energyStateModel->LastChargeTime();
    const DateTime before = ServerTime::GetPersistedServerTime();
    const std::chrono::seconds difference = before - ServerTime::ToLocal(lastCharge);
    if (difference.count() <= 0) return;
    Say("Restting last charge time due to shift in server time");
    energyStateModel->SetLastChargeTime((serverTime->GetLocalTime() + -difference).ToString());
    Say(fmt::format(
        "Adjusted for shift in server time - lastCharge:{0}, serverTimeWhenLastWentToBackground:{1} difference:{2} setting last charge time to: {3}",
        lastCharge, before.ToString(), difference.count(), energyStateModel->LastChargeTime()));
}

}  // namespace framework
