#include "data/models/currency_state.h"

namespace framework {

int CurrencyStateModel::Amount(std::string_view key) const {
    const GameElementData* const entry = FirstWith(data_.currencies, &GameElementData::key, key);
    return entry ? entry->value : 0;
}

std::optional<GameElementData> CurrencyStateModel::GetCurrency(CurrenciesType key) const {
    return CopyOf(FirstWith(data_.currencies, &GameElementData::key, NameOf(key)));
}

bool CurrencyStateModel::IncreaseCurrency(const GameElementData& amount) {
    currencyIncreasingSignal_->Dispatch(amount);
    GameElementListExtensions::Increase(data_.currencies, amount);
    updateCurrencySignal_->Dispatch(data_);
    return Save();
}

bool CurrencyStateModel::IncreaseCurrency(const GameElements& amounts) {
    for (const GameElementData& amount : amounts) IncreaseCurrency(amount);
    return Save();
}

bool CurrencyStateModel::SufficientCurrency(const GameElementData& amount) const {
    const GameElementData* const entry = FirstWith(data_.currencies, &GameElementData::key, amount.key);
    if (!entry) insufficientCurrencySignal_->Dispatch(data_);
    return entry && entry->value >= amount.value;
}

bool CurrencyStateModel::SufficientCurrency(const GameElements& amounts) const {
    // A price may name the same currency twice.
    GameElements sums;
    for (const GameElementData& amount : amounts) {
        GameElementData* sum = FirstWith(sums, &GameElementData::key, amount.key);
        if (sum) sum->value += amount.value;
        else sum = &sums.emplace_back(amount);
        if (!SufficientCurrency(*sum)) return false;
    }
    return true;
}

bool CurrencyStateModel::DecreaseCurrency(const GameElementData& amount) {
    if (SufficientCurrency(amount)) {
        currencyDecreasingSignal_->Dispatch(amount);
        if (GameElementData* const entry = FirstWith(data_.currencies, &GameElementData::key, amount.key)) *entry -= amount;
        updateCurrencySignal_->Dispatch(data_);
    }
    return Save();
}

bool CurrencyStateModel::DecreaseCurrency(const GameElements& amounts) {
    for (const GameElementData& amount : amounts) DecreaseCurrency(amount);
    return Save();
}

}  // namespace framework
