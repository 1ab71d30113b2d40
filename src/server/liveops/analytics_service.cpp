#include "server/liveops/analytics_service.h"

#include "core/context/main_context.h"
#include "core/runtime/rx_prefs.h"
#include "engine/time.h"
#include "platform/ravix/ravix.h"
#include "server/connection/connection_handler.h"
#include "server/connection/player_info.h"

namespace framework {

namespace {
const Registered<IAnalyticsService, AnalyticsService> registered;
const BindingGroup binding{[](MainContext& context) {
    context.Share<AnalyticsService>();
    context.Singleton<HerixAnalyticsProvider, IHerixAnalyticsProvider>().Shared();
}};

}  // namespace

void AnalyticsService::LogEvent(int64_t, const std::string& name, const Parameters& parameters, bool timed) {
    RavixAnalytics::LogEvent(RavixAnalytics::Firebase, name, parameters, timed, false);
}
void AnalyticsService::EndLogEvent(const std::string& name, const Parameters& parameters) { RavixAnalytics::EndLogEvent(name, parameters); }

// For the game server

static void Put(JsonWriter& to, std::string_view key, const auto& value) {
    to.Key(key);
    if constexpr (std::is_same_v<std::decay_t<decltype(value)>, int>) to.Value(int64_t{value});
    else if constexpr (std::is_same_v<std::decay_t<decltype(value)>, bool>) to.Value(value);
    else to.Value(std::string_view(value));
}

JsonWriter HerixAnalyticsProvider::Begin() {
    JsonWriter report;
    report.BeginObject();
    Put(report, "playerId", RXPrefs::GetValue("playerId", "0"));
    for (const char* info : {"createdDate", "configVersion"}) Put(report, info, gameDB->LoadSyncInfo(info));
    Put(report, "platform", "Android");
    return report;
}

void HerixAnalyticsProvider::Send(HerixAnalyticsEventType type, JsonWriter& report) {
    report.EndObject();
    Routines::Start(connectionHandler->SendAnalyticsReport(type, report.Take()));
}

void HerixAnalyticsProvider::LevelReport(const std::string& levelConfigId, bool won, bool firstTime, bool firstWin, int score) {
    const std::optional<int> level = StringExtensions::ToInt(levelConfigId);
    if (!level) return;
    JsonWriter report = Begin();
    Put(report, "level", *level);
    Put(report, "win", won);
    Put(report, "firstTime", firstTime);
    Put(report, "firstWin", firstWin);
    Put(report, "score", score);
    Send(HerixAnalyticsEventType::LevelReport, report);
}

void HerixAnalyticsProvider::ReviveReport(const std::string& levelConfigId, bool rvAvailable, bool lifeAvailable, bool videoUsed, bool lifeUsed,
                                          bool iapBuy, int reviveCounter, int popupType) {
    const std::optional<int> level = StringExtensions::ToInt(levelConfigId);
    if (!level) return;
    JsonWriter report = Begin();
    Put(report, "level", *level);
    Put(report, "videoAvailable", rvAvailable);
    Put(report, "lifeAvailable", lifeAvailable);
    Put(report, "videoUsed", videoUsed);
    Put(report, "lifeUsed", lifeUsed && !iapBuy);
    Put(report, "nothingUsed", !lifeUsed && !iapBuy && !videoUsed);
    Put(report, "iapBuy", iapBuy);
    Put(report, "ReviveCounter", reviveCounter);
    Put(report, "popupType", popupType);
    Send(HerixAnalyticsEventType::ReviveReport, report);
}

void HerixAnalyticsProvider::CinemaReport(const std::string& seriesId, const std::string& episodeId, const std::string& actionType, int duration,
                                          const std::string& completedStatus) {
    JsonWriter report = Begin();
    Put(report, "seriesId", seriesId);
    Put(report, "episodeId", episodeId);
    Put(report, "actionType", actionType);
    Put(report, "duration", duration);
    Put(report, "completedStatus", completedStatus);
    Send(HerixAnalyticsEventType::CinemaReport, report);
}

void HerixAnalyticsProvider::CustomReport(const std::string& endPoint, const std::string& data) {
    Routines::Start(connectionHandler->SendAnalyticsReport(HerixAnalyticsEventType::CustomReport, data, endPoint));
}

// With the time that was played

int AnalyticsEvents::GamePlayMinutes() { return std::min(static_cast<int>(Time::Real() / 60), MaxReportMinutes); }

void AnalyticsEvents::ReportGenericEvent(const std::string& name, const IAnalyticsService::Parameters& additional) {
    IAnalyticsService::Parameters parameters = additional;
    parameters["game_time"] = int64_t{GamePlayMinutes()};
    analyticsService->LogEvent(1, name, parameters, false);
    if (additional.empty()) return;
    for (const auto& [key, value] : parameters) {
        const std::string text = std::visit([](const auto& plain) { return fmt::format("{}", plain); }, value);
        Log::Info("{}", StringLoggingExtensions::Colored(key + " :: " + text, Colors::green));
    }
}

}  // namespace framework
