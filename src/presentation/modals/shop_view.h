// The shop: everything that costs coins, to be bought with a tap. A sign stands on what the player has.
#pragma once

#include "data/store/store_manager.h"
#include "engine/button.h"
#include "engine/template.h"
#include "engine/text.h"
#include "presentation/modals/app_modal_view.h"

namespace framework {

class ShopView : public BaseModalView {
public:
    Ref<Object> items;  // the rows' parent
    Ref<Text> purse;
    static void Describe(auto& type) { type.template Base<BaseModalView>().Field("items", &ShopView::items).Field("purse", &ShopView::purse); }

protected:
    void OnRegister() override;
    BaseContext* FindContext() override;

private:
    void Add(const ItemConfigData& item, const Template& row);
    void Refresh();
    struct Row {
        ItemConfigData item;
        Ref<Object> owned;
        Ref<Button> buy;
    };
    std::vector<Row> rows_;

    Inject<ItemConfigModel> itemConfigModel{this};
    Inject<InventoryStateModel> inventoryStateModel{this};
    Inject<CurrencyStateModel> currencyStateModel{this};
    Inject<IStoreManager> storeManager{this};
};

}  // namespace framework
