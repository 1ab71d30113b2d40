/*
 * Turns a CollectGameElementsSignal into changes of the player's state. The command goes through
 * the payload in order and books each element with the progress, currency or inventory model. The
 * groups at the end tie the command to the signal, so a sender only has to dispatch.
 */
#include "data/store/collect_game_elements.h"

#include "core/context/game_command.h"
#include "core/context/main_context.h"
#include "data/models/currency_state.h"
#include "data/models/inventory_state.h"
#include "data/models/progress_state.h"

namespace framework {

namespace {

class CollectGameElementsCommand : public GameCommand {
public:
    void Execute() override {
        Say("Execute");
        for (const GameElementData& element : *gameElements_) {
            Say(StringLoggingExtensions::Colored("Collecting game element :", Colors::green) + " " + element.ToString());
            Collect(element);
        }
    }

private:
    void Collect(const GameElementData& element) {
        // The order of the tests matters: State and Currency are settled by type, and only what is
        // left is looked up as an item by its key. A key without a config entry still reaches the
        // inventory.
        if (element.type == GameElementType::State) progressStateModel_->IncreaseProgress(element);
        else if (element.type == GameElementType::Currency) currencyStateModel_->IncreaseCurrency(element);
        else if (const auto item = itemConfigModel_->GetItem(element.key); item && item->itemType == ItemType::Currency)
            currencyStateModel_->IncreaseCurrency(ItemConfigModel::ToGameElement(*item));  // a purse is opened at once
        else inventoryStateModel_->IncreaseQuantity(element);
    }

    Payload<GameElements> gameElements_{this};
    Inject<InventoryStateModel> inventoryStateModel_{this};
    Inject<CurrencyStateModel> currencyStateModel_{this};
    Inject<ProgressStateModel> progressStateModel_{this};
    Inject<ItemConfigModel> itemConfigModel_{this};
};

const BindingGroup signals{[](MainContext& context) { context.Share<CollectGameElementsSignal>(); }};
const CommandGroup commands{[](MainContext& context) { context.On<CollectGameElementsSignal>().Run<CollectGameElementsCommand>(); }};

}  // namespace

}  // namespace framework
