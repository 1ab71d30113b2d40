#include "kernel/commands/start_commands.h"

#include "core/runtime/configuration_service.h"
#include "core/runtime/herix_settings.h"
#include "core/runtime/rx_prefs.h"
#include "engine/device.h"
#include "engine/template.h"
#include "kernel/context/context_root.h"
#include "platform/phone/notifications.h"
#include "platform/social/social_services.h"

namespace framework {

namespace {
const BindingGroup signals{[](MainContext& context) { context.Share<InitDoneSignal>(); }};
const CommandGroup ending{[](MainContext& context) { context.On<InitDoneSignal>().Run<InitDoneCommand>(); }};
}  // namespace

void SetupQuilmCommand::Execute() {
    Say("Execute");
    Hold();
    quilmCoreInitializer_->Init().Then([this] { Release(); });
}

std::vector<AtStart::Begin>& AtStart::All() {
    static std::vector<Begin> all;
    return all;
}
AtStart::AtStart(Begin begin) { All().push_back(begin); }

// A step that fails is a line in the log; the others follow, and the game begins.
template <class Work>
static void Try(const char* what, Work work) {
    try {
        work();
    } catch (...) { Log::Exception(what); }
}

void InitCommand::Execute() {
    Say("Execute");
    RXPrefs::SetValue("TimesLaunched", RXPrefs::GetValue("TimesLaunched", 0) + 1);
    Try("debug canvas", [&] { InstantiateDebug(); });
    Try("back button", [&] { InitBackButtonService(); });
    Try("notifications", [&] { context_->Get<INotificationService>()->Initialize(); });
    Hold();
    const auto waiting = std::make_shared<size_t>(AtStart::All().size() + 1);
    const auto done = [this, waiting] {
        if (--*waiting == 0) EndInitSequence();
    };
    for (const AtStart::Begin begin : AtStart::All()) {
        Promise<> wanted = Promise<>::Done();
        Try("start", [&] { wanted = begin(*context_); });
        wanted.Then(done);
    }
    done();
}

// Testers get their panel in development builds, and wherever the game speaks to the development server.
void InitCommand::InstantiateDebug() {
    const ConfigurationService configuration;
    const std::string server = configuration.GetServerUrl();
    const bool equal = server != ConfigurationService::Missing && server == configuration.GetConfigParam("serverDev");
    const bool wanted = equal || (Device::Development() && HerixSettingsData::Instance()._isDebugEnabled);
    if (!wanted) return;
    if (const auto canvas = Template::Load("Debug/DebugCanvas")) canvas->Make()->KeepAcrossLevels();
    else Log::Warning("there is no debug canvas to show");
}

void InitCommand::InitBackButtonService() {
    GameApplication& application = *GameApplication::Instance();
    BackButtonService* const service = application.GetModuleContainer().Get<ContextRoot>()->GetGameRoot()->object->Add<BackButtonService>();
    service->OfferFirst([publisher = context_->Get<IQuilmCoreServices>()] { return publisher->OnBackPressed(); });
    context_->Value<IBackButtonService>(service).Shared();
    application.SetBackButtonService(*service);  // scene controllers ask the application
}

void InitCommand::EndInitSequence() {
    Try("social network", [this] { context_->Get<ISocialNetworkService>()->Init(); });
    Log::Info("InitCommand: Herix Initialisation is done");
    context_->Get<InitDoneSignal>()->Dispatch();
    Release();
}

void InitDoneCommand::Execute() { GameApplication::Instance()->ContextServicesInitDone = true; }

}  // namespace framework
