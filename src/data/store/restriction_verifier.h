// Whether the player fulfils conditions: enough of a currency, of an item, or progress.
#pragma once

#include "data/models/currency_state.h"
#include "data/models/inventory_state.h"
#include "data/models/progress_state.h"

namespace framework {

struct RestrictionsNotMetSignal : Signal<const GameElements&> {};

class RestrictionVerifier : public Injectable {
public:
    // Sends those that are not met, if any.
    bool VerifyRestrictions(const GameElements& restrictions);

private:
    bool Met(const GameElementData& restriction) const;

    Inject<CurrencyStateModel> currencyStateModel_{this};
    Inject<InventoryStateModel> inventoryStateModel_{this};
    Inject<ProgressStateModel> progressStateModel_{this};
    Inject<RestrictionsNotMetSignal> restrictionsNotMetSignal_{this};
};

}  // namespace framework
