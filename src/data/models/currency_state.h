// What the player has of each currency.
#pragma once

#include "data/models/list_extensions.h"
#include "data/models/models.h"

namespace framework {

enum class CurrenciesType { energy, hard, soft };

struct CurrencyStateData {
    GameElements currencies;  // their values are the balances
    static void Describe(auto& type) { FIELDS(type, currencies); }
    static constexpr std::string_view GetStateName() { return "currencyState"; }
};

// Before anything changes
struct CurrencyIncreasingSignal : Signal<const GameElementData&> {};
struct CurrencyDecreasingSignal : Signal<const GameElementData&> {};
struct UpdateCurrencySignal : Signal<const CurrencyStateData&> {};
// A price names a currency of which the player never had anything.
struct InsufficientCurrencySignal : Signal<const CurrencyStateData&> {};

// Each change is saved, and answered with whether it could be; whether there is enough is to be asked first.
class CurrencyStateModel : public StateModel<CurrencyStateData> {
public:
    std::optional<GameElementData> GetCurrency(CurrenciesType key) const;
    int GetIndex(std::string_view key) const { return GameElementListExtensions::GetIndex(data_.currencies, key); }
    int GetCurrencyAmount(CurrenciesType key) const { return Amount(NameOf(key)); }

    bool IncreaseCurrency(const GameElementData& amount);
    bool IncreaseCurrency(CurrenciesType key, int value) { return IncreaseCurrency(GameElementData::CreateCurrency(key, value)); }
    bool IncreaseCurrency(const GameElements& amounts);

    bool SufficientCurrency(const GameElementData& amount) const;
    bool SufficientCurrency(CurrenciesType key, int value) const { return SufficientCurrency(GameElementData::CreateCurrency(key, value)); }
    bool SufficientCurrency(const GameElements& amounts) const;  // for all of them together

    bool DecreaseCurrency(const GameElementData& amount);
    bool DecreaseCurrency(CurrenciesType key, int value) { return DecreaseCurrency(GameElementData::CreateCurrency(key, value)); }
    bool DecreaseCurrency(const GameElements& amounts);  // what there is not enough of is left out

    bool VerifyRestriction(const GameElementData& restriction) const { return Amount(restriction.key) >= restriction.value; }

private:
    int Amount(std::string_view key) const;

    Inject<CurrencyIncreasingSignal> currencyIncreasingSignal_{this};
    Inject<CurrencyDecreasingSignal> currencyDecreasingSignal_{this};
    Inject<UpdateCurrencySignal> updateCurrencySignal_{this};
    Inject<InsufficientCurrencySignal> insufficientCurrencySignal_{this};
};

}  // namespace framework

NAMES(framework::CurrenciesType, energy, hard, soft)
