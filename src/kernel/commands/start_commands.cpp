#include "kernel/commands/start_commands.h"

#include "core/runtime/rx_prefs.h"
#include "data/models/herix_config.h"
#include "engine/device.h"
#include "engine/template.h"
#include "kernel/commands/scene_events.h"
#include "kernel/commands/social_commands.h"
#include "kernel/context/context_root.h"
#include "kernel/null/null_services.h"
#include "kernel/settings/herix_settings.h"
#include "platform/services/configuration_service.h"
#include "server/liveops/social_sync.h"

namespace framework {

static ContextRoot& Root() { return *GameApplication::Instance()->GetModuleContainer().Get<ContextRoot>(); }

// Bindings

template <class Service, class Null>
static void LoadNullProvider(Context& context) {
    if (context.Has<Service>()) return;
    Log::Info("LoadBindingsCommand - no provider for {} loaded from herix_config json bindings, loading null provider {}", NameOf<Service>(),
              NameOf<Null>());
    context.Singleton<Null, Service>().Shared();
}

void LoadBindingsCommand::Execute() {
    CoreLogger::LogDebug("LoadBindingsCommand", "Execute");
    Context& context = *Root().GetMainContext();
    for (const BindingData& binding : context.Get<HerixConfigModel>()->GetBindings()) {
        try {
            context.BindFromJson("[" + ToJson(binding) + "]");
            Log::Info("BindingLoading - Successfully binded: {}", binding.ToString());
        } catch (const std::exception& error) {
            // Whatever is wrong with one row, the others and the stand-ins follow.
            Log::Warning("BindingLoading - did not load binding: {}", binding.ToString());
            Log::Warning("{}", error.what());
        }
    }
    LoadNullProvider<ILocationManager, NullLocations>(context);
    LoadNullProvider<IQuilmCoreInitializer, NullQuilmCoreInitializer>(context);
    LoadNullProvider<IQuilmCoreServices, NullQuilmCoreServices>(context);
    LoadNullProvider<ISocialNetworkService, NullSocialNetworkProvider>(context);
    LoadNullProvider<ISocialService, NullSocialProvider>(context);
    LoadNullProvider<IRewardedAds, NullRewardedAds>(context);
    LoadNullProvider<IBannerAds, NullBannerAds>(context);
    LoadNullProvider<IRateUsService, NullRateUsService>(context);
    LoadNullProvider<IAppInfo, NullAppInfoService>(context);
    LoadNullProvider<IShareService, NullShareServiceProvider>(context);
    LoadNullProvider<INotificationService, NullNotificationService>(context);
    LoadNullProvider<IAnalyticsService, NullAnalyticsProvider>(context);
    LoadNullProvider<ICrashTools, NullQuilmCrashTools>(context);
}

void SetupQuilmCommand::Execute() {
    Say("Execute");
    Hold();
    quilmCoreInitializer_->Init().Then([this] { Release(); });
}

// The rest of the start

std::vector<StartWaits::Wait>& StartWaits::All() {
    static std::vector<Wait> all;
    return all;
}
StartWaits::StartWaits(Wait wait) { All().push_back(wait); }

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
    Context& context = *Root().GetMainContext();
    Try("debug canvas", [&] { InstantiateDebug(); });
    Try("back button", [&] { InitBackButtonService(); });
    // These begin to listen by being made.
    Try("scene events", [&] { context.Get<SceneManagerEvents>(); });
    Try("social events", [&] { context.Get<SocialServiceEvents>(); });
    Try("social sync", [&] { context.Get<SocialSync>(); });
    Try("notifications", [&] { context.Get<INotificationService>()->Initialize(); });
    Hold();
    const auto waiting = std::make_shared<size_t>(StartWaits::All().size() + 1);
    const auto done = [this, waiting] {
        if (--*waiting == 0) EndInitSequence();
    };
    for (const StartWaits::Wait wait : StartWaits::All()) {
        Promise<> wanted = Promise<>::Done();
        Try("start", [&] { wanted = wait(context); });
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
    BackButtonService* const service = Root().GetGameRoot()->object->Add<BackButtonService>();
    Context& context = *Root().GetMainContext();
    service->SetCoreServices(context.Get<IQuilmCoreServices>());
    context.Value<IBackButtonService>(service).Shared();
    GameApplication::Instance()->SetBackButtonService(*service);  // scene controllers ask the application
}

void InitCommand::EndInitSequence() {
    Try("social network", [] { Root().GetMainContext()->Get<ISocialNetworkService>()->Init(); });
    Log::Info("InitCommand: Herix Initialisation is done");
    Root().GetMainContext()->Get<InitDoneSignal>()->Dispatch();
    Release();
}

void InitDoneCommand::Execute() { GameApplication::Instance()->ContextServicesInitDone = true; }

}  // namespace framework
