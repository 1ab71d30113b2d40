#include "data/models/load_bindings.h"

#include "core/logging/core_logger.h"
#include "platform/ads/banners.h"
#include "platform/ads/locations.h"
#include "platform/ads/videos.h"
#include "platform/phone/app_info.h"
#include "platform/phone/notifications.h"
#include "platform/phone/sharing.h"
#include "platform/ravix/publisher_services.h"
#include "platform/ravix/rate_us_service.h"
#include "platform/social/social_services.h"

namespace framework {

template <class Service, class Null>
static void LoadNullProvider(Context& context) {
    if (context.Has<Service>()) return;
    Log::Info("LoadBindingsCommand - no provider for {} loaded from herix_config json bindings, loading null provider {}", NameOf<Service>(),
              NameOf<Null>());
    // Null is the class that does the work and Service the interface it is registered for, in the
    // reverse order of this function's own template arguments.
    context.Singleton<Null, Service>().Shared();
}

void LoadBindingsCommand::Execute() {
    CoreLogger::LogDebug("LoadBindingsCommand", "Execute");
    Context& context = *context_;
    for (const BindingData& binding : herixConfigModel_->GetBindings()) {
        try {
            // The row is wrapped in brackets to make a JSON list of one. Passing the rows one at a
            // time keeps an exception in one from stopping the rest.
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

}  // namespace framework
