/*
 * Checks conditions against the currency, inventory and progress models and reports the unmet ones
 * together in a single signal.
 */
#include "data/store/restriction_verifier.h"

#include "core/context/main_context.h"

namespace framework {

namespace {

const BindingGroup signals{[](MainContext& context) { context.Share<RestrictionsNotMetSignal>(); }};
const BindingGroup restrictions{[](MainContext& context) { context.Share<RestrictionVerifier>(); }};

}  // namespace

bool RestrictionVerifier::Met(const GameElementData& restriction) const {
    switch (restriction.type) {
        case GameElementType::Currency: return currencyStateModel_->VerifyRestriction(restriction);
        case GameElementType::Item: return inventoryStateModel_->VerifyRestriction(restriction);
        case GameElementType::State: return progressStateModel_->VerifyRestriction(restriction);
    }
    // Reached only by a type outside the three cases, which then counts as met.
    return true;
}

bool RestrictionVerifier::VerifyRestrictions(const GameElements& restrictions) {
    // The loop does not stop at the first failure, so the signal carries them all. An empty list
    // passes without a signal.
    GameElements unmet;
    for (const GameElementData& restriction : restrictions)
        if (!Met(restriction)) unmet.push_back(restriction);
    if (!unmet.empty()) restrictionsNotMetSignal_->Dispatch(unmet);
    return unmet.empty();
}

}  // namespace framework
