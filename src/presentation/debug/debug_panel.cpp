#include "presentation/debug/debug_panel.h"

#include "core/util/encoding.h"
#include "engine/device.h"
#include "engine/template.h"
#include "presentation/debug/test_suite_view.h"
#include "presentation/debug/test_suites.h"
#include "server/connection/player_info.h"

namespace framework {

namespace {
const Registered<DebugPanel, DebugButton, HerixDemo> registered;

constexpr size_t MostLog = 15000, KeptLog = 14000;

template <class Suite>
std::shared_ptr<TestSuite> Make() {
    return std::make_shared<Suite>();
}
constexpr std::pair<std::string_view, std::shared_ptr<TestSuite> (*)()> suites[] = {
    {"Requests", Make<RequestsTestSuite>},     {"Events", Make<EventsTestSuite>}, {"Energy", Make<EnergyTestSuite>}, {"Teams", Make<TeamsTestSuite>},
    {"Publishing", Make<PublishingTestSuite>}, {"Social", Make<SocialTestSuite>}, {"Store", Make<StoreTestSuite>}};

std::string MyEscapeURL(std::string_view text) {
    std::string escaped = Url::Escape(text);
    for (size_t at; (at = escaped.find('+')) != std::string::npos;) escaped.replace(at, 1, "%20");
    return escaped;
}

}  // namespace

void DebugPanel::OnRegister() {
    MainView::OnRegister();
    RefreshUI();
    if (playerIdToSwitch) playerIdToSwitch->ended.Add<&DebugPanel::OnSubmitNewPlayerId>(this);
}

void DebugPanel::RefreshUI() {
    if (serverAddress) serverAddress->text = "Server:" + configurationService->GetServerUrl();
    if (fakeNoNetworkToggle) fakeNoNetworkToggle->SetQuietly(networkCheck->IsFakingNoConnection());
}

void DebugPanel::OnUpdate() {
    if (localTime) localTime->text = serverTime->GetLocalTime().ToString();
    if (playerId) playerId->text = PlayerInfoService::PlayerId();
    const Ref<Text> shown = detailsView && detailsView->Active() ? detailsView->GetBelow<Text>() : nullptr;
    if (!shown || shown->text == logData_) return;
    shown->text = logData_;
    shown->object->SetSize({shown->object->Size().x, shown->SetSize().y});
    if (scrollRect && !scrollRect->IsDragged()) scrollRect->SetVerticalPosition(0);  // the newest line
}

void DebugPanel::OnSkipTime(const std::string& name) {
    constexpr std::pair<std::string_view, int> spans[] = {{"Day", 86400}, {"Hour", 3600}, {"Minute", 60}};
    for (const auto& [span, seconds] : spans)
        if (span == name) serverTime->SkipTimeForDebug += std::chrono::seconds(seconds);
}

void DebugPanel::ToggleFakeNoConnection() {
    networkCheck->SetFakeNoConnection(!networkCheck->IsFakingNoConnection());
    RefreshUI();
}

// The log

void DebugPanel::OnTestLogging() {
    if (!debugPanelLogger_) debugPanelLogger_ = std::make_unique<DebugPanelLogger>();
    const bool show = !detailsView->ActiveSelf();
    detailsView->SetActive(show);
    if (show) listener_ = debugPanelLogger_->OnLogEvent.Add([panel = Ref<DebugPanel>(this)](const std::string& line) { panel->UpdateLogView(line); });
    else debugPanelLogger_->OnLogEvent.Remove(listener_);
}

void DebugPanel::UpdateLogView(const std::string& line) {
    if (logData_.size() > MostLog) logData_.resize(KeptLog);
    logData_ += line + "\n";
}

void DebugPanel::ClearLog() { logData_.clear(); }

void DebugPanel::ReportLog() {
    const std::string address = generalParameterConfigModel->GetString("HerixAdminEmail", "support@glamvine.example");
    const std::string body = fmt::format(
        "Please Enter your message here \n\n\n\n________\n\n Please Do Not Modify This\n\nModel: {}\n\nOS: {}\n\nDevice log: "
        "\n\n------------------{}\n\n------------------",
        Device::Model(), Device::SystemName(), logData_);
    Log::Info("DebugPanel: Email sent to {} with {} letters of the log", address, logData_.size());
    Device::OpenUrl("mailto:" + address + "?subject=" + MyEscapeURL("Glamvine - Device log") + "&body=" + MyEscapeURL(body));
}

void DebugPanel::TransparencyToggle() {
    transparent_ = !transparent_;
    for (const Ref<Button>& button : {ClearLogBttn, SendEmailBttn})
        if (button) button->interactable = !transparent_;
    if (debugViewBackground) {
        debugViewBackground->touches = !transparent_;
        debugViewBackground->color.a = transparent_ ? 0 : 1;
    }
}

void DebugPanel::ToggleAdditionalDebugPanel() {
    if (AdditionalDebugPanel) AdditionalDebugPanel->SetActive(!AdditionalDebugPanel->ActiveSelf());
}

// Trials

void DebugPanel::OnTest(const std::string& name) {
    for (const auto& [known, make] : suites) {
        if (known != name) continue;
        const std::shared_ptr<TestSuite> suite = make();
        injector->Fill(*suite);
        LoadModal(suite, "Debug/TestSuites/DebugTestSuite");
    }
}

void DebugPanel::LoadModal(const std::shared_ptr<TestSuite>& suite, const char* templatePath) {
    const auto pattern = Template::Load(templatePath);
    if (!pattern) return Log::Error("DebugPanel: there is no {}", templatePath);
    const Ref<Object> made = pattern->Make(object->Parent());
    if (const auto receiver = made->Get<IModalDataReceiver<std::shared_ptr<TestSuite>>>()) receiver->SetData(suite);
    if (const auto view = made->Get<TestSuiteView>()) view->LoadTestCaseViews();
    const Ref<AppModalView> modal = made->Get<AppModalView>();
    modal->CloseCompleteEvent.Add([made] { made->Destroy(); });
    modal->Open();
}

// The button

void DebugButton::OnRegister() {
    MainView::OnRegister();
    const auto own = Template::Load("Debug/GameDebugCanvas");
    if (!own) return;
    gameDebugView_ = own->Make();
    gameDebugView_->KeepAcrossLevels();
    gameDebugView_->SetActive(false);
    Log::Info("Loaded game debug canvas...");
}

void DebugButton::ToggleOnClick() {
    if (!gameDebugView_) return debugPanel->SetActive(!debugPanel->ActiveSelf());
    const bool panelWasShown = debugPanel->ActiveSelf(), gameWasShown = gameDebugView_->ActiveSelf();
    debugPanel->SetActive(gameWasShown);
    gameDebugView_->SetActive(!gameWasShown && !panelWasShown);
}

}  // namespace framework
