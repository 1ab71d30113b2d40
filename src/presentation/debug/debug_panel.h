// An overlay for testers: what the game knows of server, time and player, a copy of the log, and switches to skip time, to lose
// the network, to be another player, and to try single services.
#pragma once

#include "core/runtime/configuration_service.h"
#include "data/models/general_parameters.h"
#include "engine/button.h"
#include "engine/input_field.h"
#include "engine/scroll_view.h"
#include "platform/ads/banners.h"
#include "platform/ads/locations.h"
#include "platform/ravix/publisher_services.h"
#include "presentation/debug/debug_panel_logger.h"
#include "presentation/debug/test_suite.h"
#include "presentation/views/game_view.h"
#include "server/liveops/social_sync.h"

namespace framework {

class DebugPanel : public MainView {
public:
    enum class SkipTimeType { Day, Hour, Minute };
    Ref<Text> localTime, serverAddress, playerId;
    Ref<InputField> playerIdToSwitch;
    Ref<Object> detailsView;  // the log, in its first text
    Ref<Toggle> fakeNoNetworkToggle;
    Ref<Image> debugViewBackground;
    Ref<ScrollView> scrollRect;
    Ref<Button> ClearLogBttn, SendEmailBttn;
    Ref<Object> AdditionalDebugPanel;

    static void Describe(auto& type) {
        FIELDS(type, localTime, serverAddress, playerId, playerIdToSwitch, detailsView, fakeNoNetworkToggle, debugViewBackground, scrollRect,
               ClearLogBttn, SendEmailBttn, AdditionalDebugPanel);
        METHODS(type, OnSkipTime, ToggleFakeNoConnection, OnTestLogging, ClearLog, ReportLog, TransparencyToggle, ToggleAdditionalDebugPanel,
                ResetAchievements, RestartApp, OnTest);
    }

    void RefreshUI();
    void OnSubmitNewPlayerId(std::string id) { socialSync->SwitchUser(id); }
    void OnSkipTime(const std::string& name);  // by a "Day", an "Hour" or a "Minute"
    void ToggleFakeNoConnection();
    void OnTestLogging();
    void ClearLog();
    void ReportLog();  // by mail
    void TransparencyToggle();
    void ToggleAdditionalDebugPanel();
    void ResetAchievements() { socialService->ResetAllAchievements(); }
    void RestartApp() { restartSignal->Dispatch(); }
    // Opens the trials of "Requests", "Events", "Energy", "Teams", "Publishing", "Social" or "Store".
    void OnTest(const std::string& suite);

    void OnUpdate() override;

protected:
    void OnRegister() override;

private:
    void LoadModal(const std::shared_ptr<TestSuite>& suite, const char* templatePath);
    void UpdateLogView(const std::string& line);

    Inject<ServerTime> serverTime{this};
    Inject<NetworkCheck> networkCheck{this};
    Inject<ConfigurationService> configurationService{this};
    Inject<GeneralParameterConfigModel> generalParameterConfigModel{this};
    Inject<ISocialService> socialService{this};
    Inject<SocialSync> socialSync{this};
    Inject<Context> injector{this};
    Inject<QuilmRestartAppSignal> restartSignal{this};

    std::string logData_;
    bool transparent_ = false;
    std::unique_ptr<DebugPanelLogger> debugPanelLogger_;
    int listener_ = 0;
};

// Opens the panel, or first the game's own debug view if there is one.
class DebugButton : public MainView {
public:
    Ref<Object> debugPanel;
    static void Describe(auto& type) {
        FIELDS(type, debugPanel);
        METHODS(type, ToggleOnClick);
    }
    void ToggleOnClick();

protected:
    void OnRegister() override;

private:
    Ref<Object> gameDebugView_;
};

// Shows what the publisher has.
class HerixDemo : public MainView {
public:
    static void Describe(auto& type) { METHODS(type, ShowBanners, HideBanners, ShowInterstitial); }
    void ShowBanners() { bannerAds->Show(); }
    void HideBanners() { bannerAds->Hide(); }
    void ShowInterstitial() { requestInterstitialSignal->Dispatch(nullptr); }

private:
    Inject<IBannerAds> bannerAds{this};
    Inject<RequestInterstitialSignal> requestInterstitialSignal{this};
};

}  // namespace framework
