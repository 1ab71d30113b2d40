#include "kernel/commands/element_commands.h"

#include "kernel/commands/start_commands.h"
#include "kernel/context/main_context.h"
#include "kernel/signals/device_signals.h"
#include "presentation/modals/app_modal_handle.h"
#include "presentation/sounds/sound_mapping.h"
#include "server/liveops/reward_service.h"

namespace framework {

namespace {

const Registered<ExampleShopButtonView> exampleShopButtonView;

// Opens a box that the player owns. The box is used up when something was in it.
class CollectMysteryBoxCommand : public GameCommand {
public:
    void Execute() override {
        Say("Execute");
        const std::string& programme = mysteryBoxItem->itemTypeKey;
        if (!Validate(programme)) return;
        const auto ids = ICollectionExtensions::Select(rewardItemConfigModel->GetRewards(programme), [](const auto& item) { return item.id; });
        const RewardData result = rewardService->CollectRandomReward(programme, ids, true);
        if (!result.rewardItemId.empty()) inventoryStateModel->DecreaseQuantity(mysteryBoxItem->id, 1);
        mysteryBoxOpenedSignal->Dispatch({result.rewards, result.rewardItemId});
    }

private:
    bool Validate(const std::string& programme) const {
        const auto reward = rewardConfigModel->GetById(programme);
        const auto refuse = [this](const std::string& why) {
            Log::Error("{}: {}", Tag(), why);
            return false;
        };
        if (mysteryBoxItem->itemType != ItemType::Reward) return refuse("CollectMysteryBox - input item is not of reward type : " + mysteryBoxItem->id);
        if (!reward) return refuse("Cannot find reward with id : " + programme);
        if (reward->rewardType != RewardType::MysteryBox)
            return refuse("Attempted to collect mystery box using a reward of a different type. Reward Id: " + programme);
        if (inventoryStateModel->GetQuantity(mysteryBoxItem->id) < 1) return refuse("The player has no box : " + mysteryBoxItem->id);
        return true;
    }

    Payload<ItemConfigData> mysteryBoxItem{this};
    Inject<RewardService> rewardService{this};
    Inject<RewardConfigModel> rewardConfigModel{this};
    Inject<RewardItemConfigModel> rewardItemConfigModel{this};
    Inject<InventoryStateModel> inventoryStateModel{this};
    Inject<MysteryBoxOpenedSignal> mysteryBoxOpenedSignal{this};
};

class ExampleShopButtonCommand : public Command {
public:
    void Execute() override {
        CoreLogger::LogDebug("ExampleShopButtonCommand", "Execute");
        modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/ExampleShopModal"), true, false);
    }

private:
    Inject<IModalityManager> modalityManager{this};
};

const BindingGroup boxes{"BindMysteryBox", [](MainContext& context) {
    context.Singleton<OpenMysteryBoxSignal>().Shared();
    context.On<OpenMysteryBoxSignal>().Run<CollectMysteryBoxCommand>();
    context.Singleton<MysteryBoxOpenedSignal>().Shared();
}};
const BindingGroup services{"BindServices", [](MainContext& context) {
    context.Singleton<NotificationClickedSignal>().Shared();
    context.Singleton<NotificationsReceivedSignal>().Shared();
}};
const BindingGroup items{"BindModelEvents", [](MainContext& context) { context.Singleton<UpdateItemsSignal>().Shared(); }};
const BindingGroup examples{"BindExamples", [](MainContext& context) { context.On<ExampleRequestOpenShopSignal>().Run<ExampleShopButtonCommand>(); }};
const BindingGroup closing{"Closing", [](MainContext& context) { 
    context.Singleton<VibrationSignal>().Shared();
    context.Singleton<InnerPopUpHideHudElementsSignal>().Shared();
}};

}  // namespace

void OpenShopCommand::Execute() {
    CoreLogger::LogDebug("OpenShopCommand", "Execute");
    modalityManager->Add(std::make_shared<AppModalHandle>("GamePopups/ShopModal"), true, false);
}

void ExampleShopButtonView::OnClick() {
    soundManager->PlaySound(SoundMapping::Map().GeneralButtonClick);
    openShopSignal->Dispatch();
}

}  // namespace framework
