#include "presentation/modals/shop_view.h"

#include "core/context/main_context.h"
#include "presentation/modals/app_modal_handle.h"
#include "presentation/sounds/sound_mapping.h"

namespace framework {

namespace {
const Registered<ShopView, ExampleShopButtonView> registered;
constexpr CurrenciesType Coins = CurrenciesType::soft;

class ExampleShopButtonCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug("ExampleShopButtonCommand", "Execute");
        modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/ExampleShopModal"), true, false);
    }

private:
    Inject<IModalityManager> modalityManager{this};
};

const CommandGroup commands{[](MainContext& context) { context.On<ExampleRequestOpenShopSignal>().Run<ExampleShopButtonCommand>(); }};

}  // namespace

void ShopView::OnRegister() {
    BaseModalView::OnRegister();
    const auto row = Template::Load("GamePopups/ShopItem");
    for (const ItemConfigData& item : itemConfigModel->GetAllItems())
        if (item.itemType != ItemType::PackCost && item.costs.size() == 1 && item.costs.front() == GameElementData::CreateCurrency(Coins, 0))
            Add(item, *row);
    Refresh();
}

void ShopView::Add(const ItemConfigData& item, const Template& row) {
    const Ref<Object> made = row.Make(items.Get());
    made->FindBelow("Name")->Get<Text>()->text = item.name;
    made->FindBelow("Price")->Get<Text>()->text = std::to_string(item.costs.front().value);
    const Ref<Button> buy = made->GetBelow<Button>();
    buy->clicked.Add(this, [this, id = item.id] {
        storeManager->BuyItem(id, CurrencyType::AutoDetect);
        Refresh();
    });
    rows_.push_back({item, made->FindBelow("Owned"), buy});
}

void ShopView::Refresh() {
    purse->text = std::to_string(currencyStateModel->GetCurrencyAmount(Coins));
    for (const Row& row : rows_) {
        row.owned->SetActive(inventoryStateModel->HasItem(row.item.id));
        row.buy->interactable = currencyStateModel->SufficientCurrency(row.item.costs);
    }
}

void OpenShopCommand::Execute() {
    CoreLogger::LogDebug("OpenShopCommand", "Execute");
    modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/ShopModal"), true, false);
}

void ExampleShopButtonView::OnClick() {
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    openShopSignal->Dispatch();
}

}  // namespace framework
