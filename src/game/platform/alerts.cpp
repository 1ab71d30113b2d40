#include "engine/button.h"
#include "engine/device.h"
#include "engine/engine.h"
#include "engine/template.h"
#include "engine/text.h"
#include "game/platform/plugin_manager.h"
#include "platform/phone/authorization_binding.h"
#include "presentation/kit/alert_content.h"
#include "presentation/localization/game_localization.h"
#include "presentation/modals/app_modal_handle.h"

namespace game {

Routine GamePluginManager::ShowWatchRvConfirmPopup(std::function<void(bool, bool)> action, bool isTestMode, std::string content) {
    bool shouldReward = false;
    const std::shared_ptr<Template> popup = isTestMode ? Template::Load("UITemplates/DebugWatchRvPopup") : nullptr;
    if (popup) {
        const Ref<Object> shown = popup->Make();
        if (!content.empty()) shown->FindBelow("TextTitle")->Get<Text>()->text = content;
        bool pressed = false;
        for (const bool yes : {true, false})
            shown->FindBelow(yes ? "Image_Yes" : "Image_No")->GetBelow<Button>()->clicked.Add(this, [&pressed, &shouldReward, yes] {
                pressed = true;
                shouldReward = yes;
            });
        while (!pressed && shown) co_await EndOfFrame{};
    }
    action(isTestMode, shouldReward);
}

Routine GamePluginManager::ShowAlert(std::string title, std::string message, std::string buttonOne, std::string buttonTwo,
                                     std::function<void(bool)> endAction) {
    struct Waiting : Tracked {
        bool pressed = false, first = false;
    } waiting;
    namebuttonSignal->Add(&waiting, [&waiting](const std::string& name) {
        waiting.first = name == "ShowAlertViewOne";
        waiting.pressed = true;
    });
    const auto handle = std::make_shared<AppModalHandle>("UITemplates/ShowAlertViewUITemplate", IModalMaskType::NonMasked);
    modalityManager->Add(handle, true, false);
    const Ref<AppModalView> view = handle->View();
    if (view) view->object->Get<GameUIAlertViewContentAdjuster>()->UpdateContent(title, message, buttonOne, buttonTwo);
    while (!waiting.pressed && view) co_await EndOfFrame{};  // whoever closes it otherwise has not agreed
    endAction(waiting.first);
}

// What the phone guards. Reading and writing of photos are one thing to ask for.
static int PermissionFlag(const std::string& permission) {
    if (permission == AndroidAuthorizationBinding::Camera) return 1;
    return permission == AndroidAuthorizationBinding::ReadStorage || permission == AndroidAuthorizationBinding::WriteStorage ? 2 : 0;
}

Routine GamePluginManager::RequestPremission(std::string permission, std::string rationale, std::function<void(bool)> endAction) {
    Log::Info("RequestPremission: [{}] {}", permission, rationale);
    const int flag = PermissionFlag(permission);
    const Ref<AndroidAuthorizationBinding> phone = AndroidAuthorizationBinding::Instance();
    if (!flag || !phone) co_return endAction(false);
    if (phone->CheckSelfPermission(permission)) co_return endAction(true);
    if (!question_.expired()) co_return endAction(false);  // she is being asked
    const auto question = std::make_shared<bool>();
    question_ = question;

    const bool mayExplain = phone->ShouldShowRequestPermissionRationale(permission);
    const bool refusedForGood = !mayExplain && recordStateModel->Data().permissionRequestFlag & flag;
    if (mayExplain || refusedForGood) {
        const std::string title = GameLocalization::Get("txt_prompt_title_info");
        const std::string yes = GameLocalization::Get(refusedForGood ? "txt_permission_open_settings" : "txt_prompt_button_ok");
        const std::string no = refusedForGood ? GameLocalization::Get("txt_prompt_button_cancel") : "";
        bool first = false;
        const std::function<void(bool)> answered = [&first](bool firstButton) { first = firstButton; };
        co_await ShowAlert(title, rationale, yes, no, answered);
        if (refusedForGood && !first) co_return endAction(false);
    }
    if (refusedForGood) {
        Log::Info("RequestPremission: OpenAppSettings start");
        OpenAppSettings();
        co_await EndOfFrame{};
        co_await EndOfFrame{};
        Log::Info("RequestPremission: OpenAppSettings end");
    }
    recordStateModel->Set(&GameRecordData::permissionRequestFlag, recordStateModel->Data().permissionRequestFlag | flag);
    co_await AskPhone(permission, endAction);
}

Routine GamePluginManager::AskPhone(std::string permission, std::function<void(bool)> endAction) {
    Log::Info("RequestPremission: request start");
    struct Answer : Tracked {
        bool come = false, granted = false;
    } answer;
    if (Device::Platform() == "Android") {
        const Ref<AndroidAuthorizationBinding> phone = AndroidAuthorizationBinding::Instance();
        phone->requestPermissionsResultEvent.Add(&answer, [&answer, &permission](const PermissionsResult& result) {
            answer.granted = result.Of(permission).value_or(answer.granted);
            answer.come = true;
        });
        phone->RequestPermissions({permission}, 100);
        while (!answer.come) co_await EndOfFrame{};
    } else {
        co_await Seconds{1};
        answer.granted = Random::Float() < 0.5f;
    }
    Log::Info("RequestPremission: request end -> granted: {}", answer.granted);
    endAction(answer.granted);
}

void GamePluginManager::OpenAppSettings() {
    const auto package = Android::CurrentActivity()->Call<std::string>("getPackageName");
    Android::StartActivity(Android::Class("android.provider.Settings")->Call<std::string>("ACTION_APPLICATION_DETAILS_SETTINGS"),
                           "package:" + package);
}

}  // namespace game
